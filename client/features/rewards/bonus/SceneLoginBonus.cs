namespace KITRA.SceneLoginBonus;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.LoginBonus;
using KITRA.LoginBonus.Loader;
using KITRA.LoginBonus.UI;
using KITRA.Network.Api;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil;
using VemraUtil.Scene;
using static KITRA.SceneHome.UI.HomeUI.CanvasNumber;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The app that opens over home and plays today's stamp cards.</summary>
public sealed class SceneLoginBonus : AppSceneBase
{
    /// <summary>Hands the bonuses from home to the app.</summary>
    public sealed class SceneOption
    {
        public Network.Response.LoginBonus? loginBonusData;

        /// <summary>A card covers the home screen, so that is not drawn.</summary>
        public bool isInActiveHomeUI;

        public void Init()
        {
            loginBonusData = null;
            isInActiveHomeUI = false;
        }
    }

    public static readonly SceneOption option = new();

    /// <summary>The clock hour in which the list was fetched last.</summary>
    static DateTime lastCallInfoGetLogiBonusList;

    public required LoginBonusManager manager;
    public required LoginBonusHeaderViewController header;

    readonly Sequence.SequenceManager steps = new();
    Action? restorePhoneFrame;
    Hold? quiet;

    public LoginBonusManager? Manager => manager;
    public override string LocalizeLabel => "";
    public override SceneId SceneID => SceneId.SceneLogin;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();

    /// <summary>The next request asks the server, even within the hour.</summary>
    public static void ResetLastLoginBonusTime() => lastCallInfoGetLogiBonusList = DateTime.UnixEpoch;

    /// <summary>Asks at most once in a clock hour; otherwise it ends without calling back.</summary>
    public static IEnumerator RequestInfoGetLoginBonusList(
        bool enable_loading,
        Action<InfoGetLoginBonusList.ResponseData?>? callback,
        QueueType queueType
    )
    {
        var now = GameTimer.Now.ToUniversalTime();
        var hour = now.Date.AddHours(now.Hour);
        if (hour - lastCallInfoGetLogiBonusList < TimeSpan.FromHours(1))
            yield break;
        yield return LoginBonusApiManager.InfoGetLogiBonusList(
            enable_loading,
            api => callback?.Invoke(api.Status == Status.Success ? api.response_data : null),
            queueType
        );
        lastCallInfoGetLogiBonusList = hour;
    }

    /// <summary>Opens the app if a reward is waiting.</summary>
    public static IEnumerator PlayLoginBonus(InfoGetLoginBonusList.ResponseData? response)
    {
        if (SceneManager.CurrentSceneId == SceneId.SceneLogin)
            yield break;
        option.Init();
        if (response?.login_bonus is not { IsExist: true } bonuses)
            yield break;
        option.loginBonusData = bonuses;
        EventSystemInstance.Enabled = false;
        AppSceneManager.LoadAppScene(SceneId.SceneLogin, null);
    }

    public override IEnumerator Prepare()
    {
        // After a visit, the bar about the bond would lie over the heading.
        quiet = new Hold(Off.Notices);
        HomeUI.SetActiveCanvas(UPPER_TAB, false);
        restorePhoneFrame = PhoneFrame.Switch();
        Launcher.Enable = false;
        NoticeWidManager.Enable = false;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        LoadingManager.SetSimpleLoading(false);
        header.Show();
        steps.Start(this);
        yield break;
    }

    public void BackHome() => IsReturnHome = true;

    /// <summary>Ignore the back key between two cards: the list is fetched once an hour, so the remaining cards would be missed.</summary>
    public override void SetReturnPrevApp() => BackButtonManager.SetBackAction(SetReturnPrevApp);

    public override IEnumerator Release()
    {
        steps.StopStep();
        manager.Cleanup();
        option.Init();
        ShowHome(true);
        HomeUI.SetActiveCanvas(UPPER_TAB, true);
        DestroySingletons();
        return base.Release();
    }

    protected override void OnLateFrame()
    {
        ShowHome(!option.isInActiveHomeUI);
        header.SetVisible(option.isInActiveHomeUI);
    }

    protected override void OnDestroy()
    {
        steps.StopStep();
        quiet?.Dispose();
        restorePhoneFrame?.Invoke();
        LoginBonusCoroutineManager.StopAllCoroutinesByInstanceIfExist();
        base.OnDestroy();
    }

    static void ShowHome(bool isShown)
    {
        HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.UI, isShown);
        HomeUI.SetActiveCanvas(CHARA, isShown);
        HomeUI.SetActiveCanvas(BG, isShown);
    }

    static void DestroySingletons()
    {
        LoginBonusLoader.Cleanup();
        LoginBonusIconGenerator.DestroySingleton();
        LoginBonusEffectGenerator.DestroySingleton();
        LoginBonusCoroutineManager.DestroySingleton();
    }
}
