using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Option;
using KITRA.Option.System;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using VemraUtil.Scene;

namespace KITRA.SceneOption;

/// <summary>The options app: settings, downloads, help and the account.</summary>
public sealed class SceneOption : AppSceneBase
{
    public OptionRoot? root;

    static bool IsPerformance { get; set; }
    public static bool IsReleaseIcon { get; set; }

    public override string LocalizeLabel => "OPTION_TOP_TITLE";
    public override SceneId SceneID => SceneId.SceneOption;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();

    // Stand-in for options: the icon and frame page is not built, so both open the menu.
    public static void OpenIconChange() => AppSceneManager.LoadAppScene(SceneId.SceneOption, null);

    public static void OpenFrameChange() => AppSceneManager.LoadAppScene(SceneId.SceneOption, null);

    /// <summary>Opens the app straight on the duel settings.</summary>
    public static void OpenPerformance()
    {
        IsPerformance = true;
        AppSceneManager.LoadAppScene(SceneId.SceneOption, null);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        root?.Node.Active = false;
    }

    public override IEnumerator Prepare()
    {
        if (root.Exists())
        {
            root.Node.Active = true;
            root.OnHome = SetReturnHome;
            root.OnPrevApp = SetReturnPrevApp;
            root.Prepare();
            if (IsPerformance)
                (root.SetView(ViewKind.System) as SystemViewController)?.OpenPerformance();
        }
        IsPerformance = false;
        IsReleaseIcon = false;
        KITRA.Launcher.Launcher.Enable = true;
        yield break;
    }

    public override IEnumerator InterrputBeforePrepare()
    {
        yield return base.InterrputBeforePrepare();
        root?.Node.Active = false;
    }

    public override IEnumerator Resume()
    {
        yield return base.Resume();
        root?.Node.Active = true;
        IsReleaseIcon = false;
    }

    public override IEnumerator Restore(RestoreSceneStateBase? option)
    {
        yield return base.Restore(option);
        yield return Prepare();
    }
}
