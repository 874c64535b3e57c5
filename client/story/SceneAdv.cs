using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Data;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneTouch.UI;
using KITRA.Util.Still;
using VemraUtil;
using VemraUtil.Scene;
using Bundles = AssetBundles.Manager;

namespace KITRA.SceneAdv;

/// <summary>The story scene: lends its views to one play, then loads the scene that follows.</summary>
public sealed class SceneAdv : SceneBase
{
    public Node? widItemPrefab,
        widBgPrefab,
        snsRoomPrefab,
        bgSwitchPrefab;
    public Node?[] charaAuraPrefabs = [];
    public Adv.BgManager? bgManager;
    public Node? transCharaRoot,
        transDirectionRoot,
        transUIRoot;
    public Adv.MenuManager? menuManager;
    public TouchMessageBoxUI? messageBox;
    public Adv.CharacterManager? charaManager;
    public Adv.Direction.ScreenFilter? screenFilter;
    public Camera? camBg,
        camChara;
    public Adv.TitleView? titleView;
    public FullScreenViewMediaController? movie;
    public StillObjL? moveStill;
    public ImageStillObjL? imageStill;

    Adv.PlaySetting? setting;

    public static Adv.PlaySetting? CurrentSetting { get; set; }

    protected override void OnEnable() => BackButtonManager.SetBackAction(OnBack);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The next story may have been asked for already.
        if (CurrentSetting == setting)
            CurrentSetting = null;
    }

    /// <summary>The key ends no story, which would count as read: it opens the menu, where Skip is.</summary>
    void OnBack()
    {
        // Kept on the stack, below what the menu adds.
        BackButtonManager.SetBackAction(OnBack);
        menuManager?.toggleMenu?.Open();
    }

    protected override IEnumerator? OnFirstFrame() => Run();

    IEnumerator Run()
    {
        using var alone = new Hold(Off.Notices);
        setting = CurrentSetting;
        bgManager?.CloseCurtain(bgSwitchPrefab);
        if (NoticeWidManager.IsOpen)
            yield return NoticeWidManager.Close(false);
        Launcher.Launcher.Enable = false;
        NoticeWidManager.Enable = false;
        SetActive(messageBox, false);
        SetActive(movie, false);
        // The scene loader releases unused assets and collects with each load, so neither is repeated here.
        Bundles.UnloadAssetAll(false);
        yield return GeneralImageManager.ClearCacheAll();
        if (setting == null)
            yield break;

        LendViews(setting);
        yield return Adv.Manager.Play(setting);
        ScenarioSaveDataManager.Clear();
        if (CurrentSetting == setting)
            CurrentSetting = null;
        if (setting.nextScene != SceneId.Invalid)
            SceneManager.LoadAsync(setting.nextScene, false, true);
    }

    void LendViews(Adv.PlaySetting to)
    {
        to.bgManager = bgManager;
        to.transCharaRoot = transCharaRoot;
        to.transDirectionRoot = transDirectionRoot;
        to.transUIRoot = transUIRoot;
        to.menuManager = menuManager;
        to.messageBox = messageBox;
        to.charaManager = charaManager;
        to.screenFilter = screenFilter;
        to.cameraBg = camBg;
        to.cameraChara = camChara;
        to.widItemPrefab = widItemPrefab;
        to.widBgPrefab = widBgPrefab;
        to.charaAuraPrefabs = charaAuraPrefabs;
        to.bgSwitchPrefab = bgSwitchPrefab;
        to.snsRoomPrefab = snsRoomPrefab;
        to.titleView = titleView;
        to.movie = movie;
        to.moveStill = moveStill;
        to.imageStill = imageStill;
    }
}
