namespace KITRA.SceneHome;

using System.Collections;
using Engine;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Notice;
using KITRA.SceneHome.App;
using Sound;
using VemraUtil.Scene;

/// <summary>The room the player comes home to.</summary>
public sealed partial class SceneHome : SceneBase
{
    const string Music = "home";

    /// <summary>The room itself, what the server knows, who waits there, and the counters.</summary>
    const int LoadingSteps = 4;

    public HeaderCommon? header;
    public TitleBase? title;
    public Roommate? roommate;

    /// <summary>Home is on top and waits for the player.</summary>
    public static bool TakesTaps => Scenes.Active.Name == nameof(SceneId.SceneHome) && !HasApps() && !LoadingManager.IsViewSimple;

    /// <summary>Loads home behind the loading overlay, which the room takes away.</summary>
    public static void PlayHomeScene(bool bLockAnim, bool bAddive, bool bActive, int open_event_id)
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_LOADHOMESCENE"));
        LoadingManager.SetProgressMax(LoadingSteps);
        LoadingManager.SetProgressCurrent(0);
        SceneManager.LoadAsync(SceneId.SceneHome, bAddive, bActive);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ZuderirirNoticeManager.Create();
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(SceneManager.quitAppli);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        BackButtonManager.DelItemBackAction(SceneManager.quitAppli);
    }

    protected override IEnumerator? OnFirstFrame() => Enter();

    IEnumerator Enter()
    {
        LoadingManager.AddProgressCount();
        // Reached without the title, the room has nobody to ask.
        if (NetworkManager.PlayerId != 0)
            yield return new InfoGetHomeData().Send(QueueType.Sync);
        LoadingManager.AddProgressCount();
        if (roommate.Exists())
            yield return roommate.Load();
        LoadingManager.AddProgressCount();
        ShowHeader();
        LoadingManager.AddProgressCount();
        LoadingManager.SetSimpleLoading(false);
        Manager.PlayBGM(
            DressupSetManager.GetBgmPathByHomeChara() is { Length: > 0 } chosen ? chosen : Music,
            BgmFadeType.CrossFade,
            1,
            true,
            Music
        );
        if (roommate.Exists())
            roommate.Greet();
        while (true)
        {
            yield return Wait.Until(HasApps);
            yield return Wait.While(HasApps);
            LoadingManager.SetSimpleLoading(false);
            // The way home from an app forgets all that the key would do.
            if (!BackButtonManager.backActions.Contains(SceneManager.quitAppli))
                BackButtonManager.SetBackAction(SceneManager.quitAppli);
        }
    }

    static bool HasApps() => AppSceneManager.IsLoading || AppSceneManager.NumExecuteAppScenes(true) > 0;

    void ShowHeader()
    {
        SetActive(title?.goBackAppRoot, false);
        if (!header.Exists())
            return;
        header.SetHomeVisible(false);
        header.UpdateHeaderInfo();
        foreach (var counter in new[] { CurrencyType.AP, CurrencyType.Billing, CurrencyType.Virtual })
        {
            header.SetCurrencyVisible(counter, true);
            // Until there is a shop, a plus would lead nowhere.
            header.SetCurrencyButtonVisible(counter, false);
        }
    }
}
