namespace KITRA.SceneTitle;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Tutorial;
using Sound;
using VemraUtil;
using VemraUtil.Scene;
using Home = KITRA.SceneHome.SceneHome;
using Hub = KITRA.Util.Ad.Event.Manager;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The title: takes the player from nothing to a session, waits for the tap, and leads on into the game.</summary>
public sealed partial class SceneTitle : SceneBase
{
    /// <summary>Steps before the tap: addresses, account, advertisements, login, notifications.</summary>
    const int LoginSteps = 5;
    internal const string Music = "BGM/bgm001";

    public required TitleViewController titleVC;
    bool bGameStart;

    /// <summary>Goes on without a tap once logged in: the command line asked for a scene behind the title.</summary>
    public static bool PassesBy { private get; set; }

    /// <summary>The server is closed, as the last login answer said.</summary>
    public bool IsLastMaintance { get; private set; }

    /// <summary>The server wants a newer game.</summary>
    public bool IsLastAppUpdate { get; private set; }

    /// <summary>The login was refused in some other way: the tap tries again.</summary>
    public bool IsLoginFailed { get; private set; }

    /// <summary>The first loading has ended, or will not run before the tap.</summary>
    public bool IsFinishedProcessForGameStart { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Assets.Preload(Music);
        if (SaveData.Instance.userData.SetDefaultLanguageIfNeed())
            SaveData.Instance.Save();
        IsSetNameNow = false;
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(SceneManager.quitAppli);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        BackButtonManager.DelItemBackAction(SceneManager.quitAppli);
        Assets.Forget("backgrounds/title/");
        Assets.Forget("dancers/");
    }

    protected override IEnumerator? OnFirstFrame() => Rescue.Need(Run());

    IEnumerator Run()
    {
        Manager.StopBGM(0, true);
        SaveData.Instance.userData.ApplySoundSetting();
        SaveData.Instance.userData.ApplyPerformance();
        NoticeWidManager.ResetText();
        Launcher.Enable = false;
        UI.Fade.In(.5f);
        // The harbour shows before anything else is made ready, and moves on between the larger steps.
        yield return null;
        titleVC.Init(AudioClip.Find(Music), this);
        yield return null;
        StartRoutine(Hub.Init());

        LoadingManager.SetSimpleLoading(true, false, true, true);
        LoadingManager.SetProgressMax(LoginSteps);
        LoadingManager.SetProgressCurrent(0);
        yield return Rescue.Need(ProcsForBeforeLogin());
        yield return Rescue.Need(ProcsForLogin());
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetSimpleLoading(false);

        var isTermsOpen = IsTermsOpen;
        coProcessForGameStart = null;
        if (isTermsOpen || !IsLoggedIn)
            IsFinishedProcessForGameStart = true;
        else
        {
            StartLoading();
            StartRoutine(PreloadHome());
        }

        bGameStart = false;
        if (titleVC.Exists())
        {
            titleVC.IsNeedLanguageSetting = isTermsOpen;
            titleVC.OnStart = () => bGameStart = true;
            titleVC.IsEnableButtons = true;
        }
        Renderer.WarmUp();
        yield return Wait.Until(() => bGameStart || (PassesBy && IsLoggedIn));
        PassesBy = false;
        yield return Leave();
    }

    IEnumerator PreloadHome()
    {
        yield return Wait.Until(() => IsFinishedProcessForGameStart);
        if (!bGameStart && !IsInOpeningStory && !TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Start))
            yield return Home.Preload();
    }

    bool IsLoggedIn => !IsLastMaintance && !IsLastAppUpdate && !IsLoginFailed;

    /// <summary>The player has not yet agreed to the terms on the server's books.</summary>
    public bool IsTermsOpen =>
        ResponseCache.UserLogin is not { } login
        || login.user_config.list != null && login.user_config.Get(ConfigTypeId.TermAgreeFlag) == 0;

    /// <summary>Shows what is left of the first loading, then opens the next scene.</summary>
    IEnumerator Leave()
    {
        EventSystemInstance.Enabled = false;
        if (coProcessForGameStart == null)
            StartLoading();
        SceneQuest.SceneQuest.Option.adViewStartTime = GameTimer.Now;
        if (
            !TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Start)
            && TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Adv_1_4)
        )
            SceneManager.StartCoroutineByInstance(OpeningMovieManager.Download());
        LoadingManager.SetSimpleLoading(false);
        titleVC.HideButtons();
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Start))
        {
            // The loading goes on behind the film and the name entry.
            coProcessForGameStart = SceneManager.StartCoroutineByInstance(Finish(coProcessForGameStart));
            yield return UI.Fade.Out(.3f);
            SceneManager.LoadAsync(SceneId.ScenePrologue, false, false);
            yield break;
        }
        LoadingManager.SetProgressMax(Math.Max(1, LoadingSteps - processForGameStartProgressCount));
        LoadingManager.SetProgressCurrent(0);
        yield return LoadingManager.SetScreenCaptureLoading(true);
        LoadingManager.SetProgressText(lastSetProgressText);
        yield return Finish(coProcessForGameStart);
        if (IsInOpeningStory)
            SceneManager.LoadAsync(SceneId.ScenePrologue, false, false);
        else
            Home.PlayHomeScene(true, false, false, 0);
    }

    static bool IsInOpeningStory =>
        new[] { TutorialStep.AdvPrologue, TutorialStep.PushNotification, TutorialStep.Adv1_2, TutorialStep.Adv1_3 }.Any(step =>
            TutorialManager.IsTutorial(TutorialType.Prologue, step)
        );

    IEnumerator ReloadIfChangeLanguage()
    {
        if (titleVC is { IsChangeLangage: true })
            yield return MetaDataManager.Load(false, "");
    }

    IEnumerator Finish(Routine? loading)
    {
        yield return loading;
        yield return ReloadIfChangeLanguage();
    }
}
