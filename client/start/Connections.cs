namespace KITRA.App;

using System.Runtime.CompilerServices;
using KITRA.Adv;
using KITRA.Common.Loading;
using KITRA.Notice;
using KITRA.SceneBattle;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Util.PushNofitication;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>Where lower folders leave something to upper ones, which they must not know: each such place is filled here.</summary>
static class Connections
{
    [ModuleInitializer]
    internal static void Make()
    {
        AssetBundles.BundleAssets.AddText(ScriptData.Read);
        HomeAppLayoutManager.PictureOf = static app => AppIconCreator.GetTexPath(AppIconCreator.HomeIconToTexType(app), "");
        Hold.Changed += Launcher.Apply;
        Hold.Changed += LoadingManager.Apply;
        Notices.MustWait = static () => SceneManager.CurrentSceneId == SceneId.SceneBattle && BattleSystem.IsInBattle;
        Notices.Raised += NoticeWidManager.AddNotice;
        PushNotificationManager.BeginningOf = static chat => chat.GetDefaultMessage(false, false);
        SceneManager.IsCovered = static () => AppSceneManager.IsCovered;
    }
}
