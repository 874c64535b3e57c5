namespace KITRA.SceneOption;

using KITRA.Modal;
using KITRA.Option;
using KITRA.Option.System;
using KITRA.Option.User;
using KITRA.SceneHome;
using KITRA.SceneHome.App;

/// <summary>Where the options open, if not on their menu.</summary>
public enum OptionPage
{
    Icons,
    Frames,
    Performance,
}

public sealed record OptionOpening(OptionPage Page) : AppOpening;

/// <summary>The options app: settings, downloads, help and the account.</summary>
public sealed class SceneOption : AppSceneBase
{
    public required OptionRoot root;

    /// <summary>An icon was unlocked while this app was covered.</summary>
    public static bool IsReleaseIcon { get; set; }

    /// <summary>The app is opening on the frames.</summary>
    public static bool IsFrameChange =>
        AppSceneManager.LatestScene() is SceneOption { Opening: OptionOpening { Page: OptionPage.Frames } };

    public override string LocalizeLabel => "OPTION_TOP_TITLE";
    public override SceneId SceneID => SceneId.SceneOption;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();

    /// <summary>Opens the app straight on the icons.</summary>
    public static void OpenIconChange() => Open(OptionPage.Icons);

    /// <summary>Opens the app straight on the frames.</summary>
    public static void OpenFrameChange() => Open(OptionPage.Frames);

    /// <summary>Opens the app straight on the duel settings.</summary>
    public static void OpenPerformance() => Open(OptionPage.Performance);

    static void Open(OptionPage page) =>
        AppSceneManager.LoadAppScene(SceneId.SceneOption, null, opening: new OptionOpening(page));

    static bool IsHaveCollection(int collectionId) =>
        ResponseCache.UserGetIconList?.icon.list?.Any(icon => icon.id == collectionId && icon.is_get != 0) == true;

    protected override void OnCreate()
    {
        base.OnCreate();
        root.Node.Active = false;
    }

    public override IEnumerator Prepare()
    {
        if (root.Exists())
        {
            root.Node.Active = true;
            root.DialogHost = this;
            root.OnHome = SetReturnHome;
            root.OnPrevApp = SetReturnPrevApp;
            root.Prepare();
            var page = (Opening as OptionOpening)?.Page;
            if (
                page is OptionPage.Icons or OptionPage.Frames
                && root.PushView(ViewKind.UserProfile, true) is UserProfileViewController profile
            )
                yield return profile.OpenIconChange(true, true);
            if (page == OptionPage.Performance)
                (root.SetView(ViewKind.System) as SystemViewController)?.OpenPerformance();
        }
        Opening = new();
        IsReleaseIcon = false;
        KITRA.Launcher.Launcher.Enable = true;
    }

    public override IEnumerator InterrputBeforePrepare()
    {
        yield return base.InterrputBeforePrepare();
        root.Node.Active = false;
    }

    public override IEnumerator Resume()
    {
        ModalHowToGetReward[] routes = root.IsModalIconChangeOpen()
            ?
            [
                .. ModalManager
                    .ObjectList.Where(node => node.Exists())
                    .Select(node => node.Get<ModalHowToGetReward>())
                    .OfType<ModalHowToGetReward>(),
            ]
            : [];
        if (routes.Length > 0)
            yield return IconApi.Fetch(showsOverlay: false);
        foreach (var dialog in routes.Where(dialog => IsHaveCollection(dialog.CollectionId)))
        {
            IsReleaseIcon = true;
            dialog.Node.Destroy();
        }
        yield return base.Resume();
        root.Node.Active = true;
        yield return root.Resume(IsReleaseIcon, bNeedApi: routes.Length == 0);
        IsReleaseIcon = false;
    }

    public override IEnumerator Restore(RestoreSceneStateBase? option)
    {
        Opening = new OptionOpening(OptionPage.Icons);
        return Prepare();
    }
}
