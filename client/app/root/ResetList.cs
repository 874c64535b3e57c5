namespace KITRA.SceneRoot;

using KITRA.Adv.Data;
using KITRA.App;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Notice;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SplashScreen;
using KITRA.Tutorial;
using Launcher = KITRA.Launcher.Launcher;
using Sounds = Sound.Manager;

/// <summary>Every static store and lasting singleton that a new start empties, in order. The root scene runs it, and each test.</summary>
public static partial class ResetList
{
    static readonly Action[] all =
    [
        Language.Apply,
        () => Sounds.StopBGM(0, true),
        Sounds.StopVoice,
        NetworkManager.Reset,
        ResponseCache.Reset,
        SplashScreenManager.DestroySingleton,
        AppSceneManager.DestroySingleton,
        () => NoticeWidManager.Enable = false,
        () => NoticeWidManager.SetEnableNoticeToastImmediate(false, false),
        () => AssetBundles.Manager.IsEnableCrashlyticsLog = false,
        () => AssetBundles.Manager.UnloadAssetAll(false),
        CallName.Clear,
        TutorialManager.Reset,
        CharacterManager.Reset,
        CardDataManager.AllReset,
        CardNoticeManager.Reset,
        ItemDataManager.Reset,
        TeamDataManager.Clear,
        DressupCollectionManager.Reset,
        DressupSetManager.Reset,
        JobDataManager.Reset,
        JobNoticeManager.Reset,
        MovieDataManager.Clear,
        PhoneDataManager.Reset,
        ChatDataManager.Reset,
        ServerSettingManager.Reset,
        .. Offers,
        MetaDataManager.Reset,
        LoadingManager.Reset,
        HomeSystem.Reset,
        CustomDataManager.Reset,
        CounterSwitches.Reset,
        AssetPathManager.Reset,
        ModalManager.RemoveAllModalObjects,
        BackButtonManager.Init,
        () => Launcher.Enable = false,
    ];

    public static void Run()
    {
        foreach (var reset in all)
            try { reset(); }
            catch (Exception e) { Engine.Log.Error($"reset {reset.Method.DeclaringType?.Name}.{reset.Method.Name}", e); }
    }
}
