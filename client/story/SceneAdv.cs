/*
 * Plays the story described by the static CurrentSetting, starting at the scene's first frame. Run
 * copies that setting into a field, closes the curtain, clears notices and caches, fills the
 * setting with the scene's views, waits for the play and moves on to nextScene. CurrentSetting
 * must therefore be set before the first frame. It may be replaced while a play runs, which is why
 * it is compared with the field before it is cleared.
 */
namespace KITRA.SceneAdv;

using KITRA.App;
using KITRA.Common;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneTouch.UI;
using KITRA.Util.Still;
using VemraUtil;
using VemraUtil.Scene;
using Bundles = AssetBundles.Manager;

/// <summary>The story scene: lends its views to one play, then loads the scene that follows.</summary>
public sealed class SceneAdv : SceneBase
{
    public required Node widItemPrefab,
        widBgPrefab,
        snsRoomPrefab,
        bgSwitchPrefab;
    public Node?[] charaAuraPrefabs = [];
    public required Adv.BgManager bgManager;
    public required Node transCharaRoot,
        transDirectionRoot,
        transUIRoot;
    public required Adv.MenuManager menuManager;
    public required TouchMessageBoxUI messageBox;
    public required Adv.CharacterManager charaManager;
    public required Adv.Direction.ScreenFilter screenFilter;
    public required Camera camBg,
        camChara;
    public required Adv.TitleView titleView;
    public required FullScreenViewMediaController movie;
    public required StillObjL moveStill;
    public ImageStillObjL? imageStill;

    /// <summary>
    /// The setting this scene took when Run began; stays null if no story was asked for.
    /// </summary>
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
        menuManager.toggleMenu.Open();
    }

    protected override IEnumerator? OnFirstFrame() => Run();

    IEnumerator Run()
    {
        // Released when Run ends, whether by the early exit below or after the play.
        using var alone = new Hold(Off.Notices);
        setting = CurrentSetting;
        bgManager.CloseCurtain(bgSwitchPrefab);
        if (NoticeWidManager.IsOpen)
            yield return NoticeWidManager.Close(false);
        Launcher.Launcher.Enable = false;
        NoticeWidManager.Enable = false;
        messageBox.Node.Active = false;
        movie.Node.Active = false;
        // The scene loader releases unused assets and collects with each load, so neither is repeated here.
        Bundles.UnloadAssetAll(false);
        yield return GeneralImageManager.ClearCacheAll();
        if (setting == null)
            yield break;

        // Must come before Play: parts of the story take their views from the setting, as
        // Select.Manager does with menuManager when it is created.
        LendViews(setting);
        var play = Adv.Manager.Play(setting);
        yield return play;
        // A failed play is reported and then goes the way of a finished one: the save data is
        // cleared and the next scene loaded.
        if (play.Failure() != null)
            yield return Rescue.TellOfClosing();
        ScenarioSaveDataManager.Clear();
        // OnDestroy makes the same test for a scene that is left in the middle of a play.
        if (CurrentSetting == setting)
            CurrentSetting = null;
        // With Invalid, Run loads nothing and simply ends.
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
