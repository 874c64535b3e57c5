namespace KITRA.SceneOption;

using KITRA.Modal;
using KITRA.Option;
using KITRA.Option.System;
using KITRA.Option.User;
using KITRA.SceneHome;
using KITRA.SceneHome.App;

/// <summary>The options app: settings, downloads, help and the account.</summary>
public sealed class SceneOption : AppSceneBase
{
    public required OptionRoot root;

    /// <summary>An icon was unlocked while this app was covered.</summary>
    public static bool IsReleaseIcon { get; set; }
    public static bool IsFrameChange { get; private set; }
    static bool IsIconChange { get; set; }
    static bool IsPerformance { get; set; }

    public override string LocalizeLabel => "OPTION_TOP_TITLE";
    public override SceneId SceneID => SceneId.SceneOption;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();

    /// <summary>Opens the app straight on the icons.</summary>
    public static void OpenIconChange()
    {
        IsIconChange = true;
        AppSceneManager.LoadAppScene(SceneId.SceneOption, null);
    }

    /// <summary>Opens the app straight on the frames.</summary>
    public static void OpenFrameChange()
    {
        IsFrameChange = true;
        AppSceneManager.LoadAppScene(SceneId.SceneOption, null);
    }

    /// <summary>Opens the app straight on the duel settings.</summary>
    public static void OpenPerformance()
    {
        IsPerformance = true;
        AppSceneManager.LoadAppScene(SceneId.SceneOption, null);
    }

    public static void ResetOption()
    {
        IsIconChange = false;
        IsFrameChange = false;
        IsPerformance = false;
        IsReleaseIcon = false;
    }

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
            if ((IsIconChange || IsFrameChange) && root.PushView(ViewKind.UserProfile, true) is UserProfileViewController profile)
                yield return profile.OpenIconChange(true, true);
            if (IsPerformance)
                (root.SetView(ViewKind.System) as SystemViewController)?.OpenPerformance();
        }
        ResetOption();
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
        IsIconChange = true;
        return Prepare();
    }
}
