namespace KITRA.Debug;

using KITRA.Adv;
using KITRA.Common;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneTouch.UI;
using KITRA.SplashScreen;
using VemraUtil.Scene;
using User = KITRA.Network.Response.User;

/// <summary>An app without a purpose: every part of the framework can be tried on it.</summary>
sealed class TestApp : AppSceneBase
{
    public required TitleBase title;
    public required HeaderCommon header;
    public required Node list;
    public required KITRA.Modal.Button entry;
    public required TouchMessageBoxUI message;

    /// <summary>Tests follow the steps that the app is led through.</summary>
    internal static Action<string>? Told;
    internal bool DestroyOnly
    {
        set => IsDestroyOnly = value;
    }

    public override string LocalizeLabel => "COMMON_HOME";
    public override SceneId SceneID => id;
    SceneId id;

    protected override void OnCreate()
    {
        id = (SceneId)Node.Scene!.Id;
        base.OnCreate();
    }

    IEnumerator Tell(string step)
    {
        Told?.Invoke($"{(SceneID == SceneId.Test_Movie ? "B" : "A")}.{step}");
        yield break;
    }

    public override IEnumerator FirstPrepare() => Tell(nameof(FirstPrepare));

    public override IEnumerator AfterPrepare() => Tell(nameof(AfterPrepare));

    public override IEnumerator Intro() => Tell(nameof(Intro));

    public override IEnumerator Release() => Tell(nameof(Release));

    public override IEnumerator InterrputBeforePrepare() => Tell(nameof(InterrputBeforePrepare));

    public override IEnumerator Interrput() => Tell(nameof(Interrput));

    public override IEnumerator Resume() => Tell(nameof(Resume));

    public override RestoreSceneStateBase RestoreState => new Left { From = title.textTitle?.Value };

    sealed class Left : RestoreSceneStateBase
    {
        public string? From;
    }

    public override IEnumerator Restore(RestoreSceneStateBase? option)
    {
        yield return Prepare();
        yield return Tell($"{nameof(Restore)} {(option as Left)?.From}");
    }

    (string, Func<IEnumerator?>)[] Things =>
        [
            ("Another app", () => Do(OpenAnother)),
            ("Dialogs", () => Do(OpenDialogs)),
            ("Small dialog", () =>
                Do(() => ModalManager.Open1Button(Size.S, "", Text("MOVIE_FAILED_TEXT"), Text("MOVIE_FAILED_BUTTON"), null))
            ),
            ("Large dialog", () =>
                Do(() =>
                    ModalManager.Open2Button(
                        Size.L,
                        Text("MODAL_QUIT_TITLE"),
                        Text("MOVIE_TIMEOUT_TEXT"),
                        Text("MODAL_QUIT_NO"),
                        null,
                        Text("MODAL_QUIT_YES"),
                        null
                    )
                )
            ),
            ("Picture dialog", () =>
                Do(() =>
                    ModalManager.Open2Button(
                        Size.M,
                        Text("MODAL_QUIT_TITLE"),
                        Text("MODAL_QUIT_TEXT"),
                        Text("MODAL_QUIT_NO"),
                        null,
                        Text("MODAL_QUIT_YES"),
                        null,
                        texture: Assets.Sprite("backgrounds/harbour")?.ToTexture()
                    )
                )
            ),
            ("Quit", () => Do(SceneManager.quitAppli)),
            ("Movie skip", () => Do(() => ModalManager.OpenMovieSkipModal(125, null, null))),
            ("Level up", () => Do(LevelUp)),
            ("Toasts", Toasts),
            ("Spinner", () => Load(false)),
            ("Counter", () => Load(true)),
            ("Download", Download),
            ("Speech", Speak),
            ("Gains", () => Do(() => Gain(2500))),
            ("Picture", () => Show(MediaType.Picture, "Photo/alibi_table")),
            ("Movie", () => Show(MediaType.Movie, Path.Combine(App.Places.Content, "movie", "Opening_English.mp4"))),
            ("Long movie", () =>
                Show(MediaType.Movie, Path.Combine(App.Places.Content, "movie", "Opening_English.mp4"), asksToSkip: true)
            ),
            ("Splash", Splash),
            ("Lost movie", () => Show(MediaType.Movie, "")),
        ];

    public override IEnumerator Prepare()
    {
        yield return Tell(nameof(Prepare));
        title.SetTitle(SceneID == SceneId.Test_Movie ? "Another app" : "Test app");
        title.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(SceneID), SetReturnPrevApp, true);
        header.SetHomeButton(SetReturnHome, true, false);
        foreach (var type in new[] { CurrencyType.AP, CurrencyType.Virtual, CurrencyType.Billing })
            header.SetCurrencyVisible(type, true);
        foreach (var (name, action) in Things)
            if (Instantiate(entry, list) is { } button)
            {
                button.Node.Name = name;
                button.Init(
                    name,
                    () =>
                    {
                        if (action() is { } routine)
                            StartRoutine(routine);
                    },
                    false
                );
                SetActive(button, true);
            }
    }

    /// <summary>Out of its button, as home's icons open theirs.</summary>
    void OpenAnother()
    {
        if (list.Find("Another app") is { } button)
            SplashScreenManager.ImagePosWorld = button.Position;
        AppSceneManager.LoadAppScene(
            SceneID == SceneId.Test_Movie ? SceneId.Test_SceneHomeApp : SceneId.Test_Movie,
            SplashScreenManager.TextureType.QUEST
        );
    }

    static IEnumerator? Do(Action action)
    {
        action();
        return null;
    }

    static string Text(string key) => Localize.LocalizeManager.Get(key);

    /// <summary>The first stays below the second until that is answered.</summary>
    static void OpenDialogs()
    {
        var first = ModalManager.Open2Button(
            Size.M,
            "Leave the rehearsal?",
            "Tonight’s steps will not be saved.\nThe troupe will understand. Wendel may not.",
            "Leave",
            null,
            "Keep dancing",
            null
        );
        if (first == null)
            return;
        first.buttonPositive.SetButtonListener(() =>
            ModalManager.Open1Button(Size.S, "", "Wendel is pleased. He will deny it.", "Bow", () => first.bFinished = true)
        );
    }

    static void Gain(int number)
    {
        foreach (var type in (ReadOnlySpan<Network.ItemType>)[Network.ItemType.Virtual, Network.ItemType.RurerEdev])
            ItemDataManager.SetTotalCount(type, ItemDataManager.TotalCountByItemType(type) + number);
    }

    static void LevelUp()
    {
        var before = new User.List
        {
            name = "Stage manager",
            level = 23,
            max_ap = 118,
        };
        var after = new User.List
        {
            name = "Stage manager",
            level = 24,
            max_ap = 120,
        };
        ModalPlayerLvUp.CreatePlayerLvUp(before, ModalManager.Instance.Node)?.Init(before, after, null);
    }

    static IEnumerator Toasts()
    {
        ToastCommonManager.SetToastCommon("Saved. The stage door remembers you.");
        ToastCommonManager.SetToastCommon("<img id=ap> is back: curtain up!");
        yield break;
    }

    static IEnumerator Load(bool withSteps)
    {
        LoadingManager.SetSimpleLoading(true, false, true, withSteps);
        LoadingManager.SetProgressMax(4);
        LoadingManager.SetProgressText(Text("LOADING_TEXT_LOADHOMESCENE"));
        for (var step = 0; step < 4; step++)
        {
            LoadingManager.SetProgressCurrent(step);
            yield return Wait.Seconds(.5f);
        }
        LoadingManager.SetSimpleLoading(false);
    }

    /// <summary>As when an app opens: the panel grows out of the middle.</summary>
    static IEnumerator Splash()
    {
        var done = false;
        SplashScreenManager.FadeInScreen(SplashScreenManager.TextureType.SHOP, () => done = true);
        yield return Wait.Until(() => done);
        yield return Wait.Seconds(1);
        SplashScreenManager.FadeOutScreen(null);
    }

    static IEnumerator Download()
    {
        LoadingManager.VisibleLoadingProgress(true);
        for (float share = 0; share < 1; share += .01f)
        {
            LoadingManager.SetProgress(share);
            yield return null;
        }
        LoadingManager.VisibleLoadingProgress(false);
    }

    IEnumerator Speak()
    {
        message.Node.Active = true;
        message.Initialize();
        message.DrawName = "Wendel";
        message.ResetDrawMessages();
        message.SetFrameType(FrameType.Normal, TouchMessageBoxUI.SpriteKind.Center);
        message.DrawMessage =
            "You put the <b>fog machine</b> on the roof. <shake>On the roof!</shake> The whole harbour has lit its lamps, and three ships have turned round to ask whether we are all right.";
        message.DrawMessage = "We are not. <img id=heart> But thank you.";
        yield return message.FadeInMessageBox(1);
        yield return message.DrawMessageProc(true);
        while (!TouchMessageBoxUI.IsGoNextMessage_Default())
            yield return null;
        yield return message.FadeOutMessageBox(1);
        message.Node.Active = false;
    }

    static IEnumerator Show(MediaType media, string path, bool asksToSkip = false)
    {
        var viewer = Templates.Load<FullScreenViewMediaController>("ui/MediaViewer", ModalManager.Instance.Node);
        if (viewer != null)
            yield return viewer.Open(media, path, "", asksToSkip, false, false, asksToSkip, 0, 0, "", null, "");
    }
}
