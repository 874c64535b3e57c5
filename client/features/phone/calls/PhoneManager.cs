namespace KITRA.Phone;

using KITRA.Adv;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Network.Response;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Tutorial;
using VemraUtil;
using Sounds = Sound.Manager;

/// <summary>Who calls whom.</summary>
public enum PhoneType
{
    Incoming,
    Call,
}

/// <summary>How far a call in the history has been heard.</summary>
public enum CallStatus
{
    New,
    Answered,
    Heard,
}

/// <summary>Rings the call screen and plays the call's script.</summary>
public static class PhoneManager
{
    const string ScreenTemplate = "Phone/Phone_Call_Root";
    const float FadeSeconds = .5f;

    static PhoneCallViewController? phoneVC;

    /// <summary>How a new player's first evening goes on.</summary>
    public static Func<IEnumerator> AfterFirstCall { private get; set; } = null!;

    /// <summary>The call screen in use.</summary>
    public static PhoneCallViewController? VC => phoneVC.Exists() ? phoneVC : null;

    /// <summary>Rings inside a story, which plays the lines and closes the screen. The outcome is whether it was answered.</summary>
    /// <param name="screen">Null makes one below the parent.</param>
    public static IEnumerator StartCallFromAdv(
        PhoneType type,
        int charaNo,
        string charaName,
        Node? parent,
        PhoneCallViewController? screen,
        MenuManager? menu
    ) =>
        _StartCall(
            new(type, charaNo, charaName, "", menu)
            {
                Parent = parent,
                LentScreen = screen,
                BlocksIgnore = true,
            }
        );

    /// <summary>The player calls, on the phone app's own screen.</summary>
    public static IEnumerator StartCallFromPhone(
        int charaNo,
        string execScenarioCode,
        PhoneCallViewController? overwriteVC,
        MenuManager? menu,
        Action? willClose
    )
    {
        var name = ResponseCache.GetMasterCharacterFromNo(charaNo)?.title ?? "";
        return _StartCall(
            new(PhoneType.Call, charaNo, name, execScenarioCode, menu) { LentScreen = overwriteVC, WillClose = willClose }
        );
    }

    /// <param name="bRegisterNotification">An incoming call rings out after a while, and a missed one leaves a notice.</param>
    public static IEnumerator StartCallByPhoneData(
        PhoneType type,
        MasterPhone.List? phoneData,
        Node? parent,
        MenuManager? menu,
        bool bRegisterNotification,
        Action? willClose
    )
    {
        if (
            phoneData == null
            || ResponseCache.GetMasterCharacterFromId(phoneData.character_id) is not { } caller
            || ResponseCache.GetMasterScenario(phoneData.scenario_id) is not { } scenario
        )
            yield break;
        yield return _StartCall(
            new(type, caller.no, caller.title, scenario.scenario_code, menu)
            {
                Parent = parent,
                LeavesNotice = bRegisterNotification,
                CollectionId = phoneData.collection_id,
                WillClose = willClose,
            }
        );
    }

    sealed record CallRequest(PhoneType Type, int CharaNo, string CharaName, string ScenarioCode, MenuManager? Menu)
    {
        public Node? Parent { get; init; }
        public PhoneCallViewController? LentScreen { get; init; }
        public bool BlocksIgnore { get; init; }
        public bool LeavesNotice { get; init; }

        /// <summary>What a notice of it points to.</summary>
        public int CollectionId { get; init; }
        public Action? WillClose { get; init; }
    }

    static IEnumerator _StartCall(CallRequest call)
    {
        var hasScript = call.ScenarioCode != "";
        var download = hasScript
            ? AssetBundles.Manager.DownloadAsset(AssetBundle.Utility.GetScriptAssetBundleName(call.ScenarioCode))
            : null;
        Sounds.PauseBGM(FadeSeconds);
        if (call.LentScreen == null)
            yield return Templates.Prepare(ScreenTemplate);
        if ((call.LentScreen ?? Templates.Load<PhoneCallViewController>(ScreenTemplate, call.Parent)) is not { } screen)
        {
            Sounds.UnPauseBGM(FadeSeconds);
            yield return Outcome.False;
            yield break;
        }

        phoneVC = screen;
        var isTutorial = TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Home1);
        var isAnswered = false;
        call.Menu?.OverwriteEventTrigger(screen.eventTrigger);
        screen.OnAnswer = () => isAnswered = true;
        screen.OnIgnore = () => isAnswered = false;
        screen.WillClose = call.WillClose;
        screen.ScenarioCode = call.ScenarioCode;
        EventSystemInstance.Enabled = true;
        yield return screen.StartCalling(
            call.Type,
            call.CharaNo,
            call.CharaName,
            call.BlocksIgnore || isTutorial,
            call.LeavesNotice
        );
        isAnswered |= isTutorial;

        if (hasScript)
        {
            if (isAnswered)
                yield return Play(call, screen, download, isTutorial);
            yield return End(call, screen, isTutorial);
        }
        if (call.LeavesNotice && !isAnswered)
            NoticeWidManager.AddNotice(ToastType.Phone, call.CollectionId, 0);
        yield return isAnswered ? Outcome.True : Outcome.False;
    }

    static IEnumerator Play(CallRequest call, PhoneCallViewController screen, AssetBundles.Operation? download, bool isTutorial)
    {
        if (isTutorial)
            TutorialManager.RemoveAll();
        Mark(call.ScenarioCode, CallStatus.Answered);
        Adv.Manager.ShowProgress(LocalizeManager.Get("LOADING_TEXT_PHONE_ASSET"), 0, 3);
        yield return download;

        var setting = new PlaySetting
        {
            IsPhone = true,
            scenarioCode = call.ScenarioCode,
            phoneObj = screen,
            menuManager = call.Menu,
        };
        Hold? hungUp = null;
        screen.WillClose = () =>
        {
            hungUp = new Hold(Off.Taps);
            if (!setting.IsPhoneSkip && setting.Player is { IsBrokenOff: false })
                Mark(call.ScenarioCode, CallStatus.Heard);
            call.WillClose?.Invoke();
        };
        try
        {
            // Its script closes the screen some time before the server knows of its end, and a player who hangs up skips that.
            yield return Adv.Manager.Play(setting);
            yield return screen.Close();
        }
        finally
        {
            hungUp?.Dispose();
        }
        if (!isTutorial)
            yield break;
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.PushNotification, true);
        yield return Rescue.NeedItself(AfterFirstCall());
    }

    static IEnumerator End(CallRequest call, PhoneCallViewController screen, bool isTutorial)
    {
        using (new Hold(Off.Taps))
            yield return screen.Close();
        LoadingManager.SetSimpleLoading(false);
        global::UI.Fade.In(FadeSeconds);
        if (!isTutorial)
            Sounds.UnPauseBGM(FadeSeconds);
        if (call.LentScreen == null)
            screen.Node.Destroy();
        phoneVC = null;
    }

    /// <summary>Changes the call's history row in memory; the server learns of the call from the story player.</summary>
    static void Mark(string scenarioCode, CallStatus status)
    {
        if (
            ResponseCache.MetaGetData is not { } master
            || master.GetScenarioByScenarioCode(scenarioCode) is not { } scenario
            || master.GetPhoneByScenarioId(scenario.scenario_id) is not { } phone
        )
            return;
        // Heard in the app before it has rung, it need not ring any more.
        CallCollectionManager.Unlock(phone.collection_id);
        if (
            PhoneDataManager.Phone is not { } state
            || state.history_list?.FirstOrDefault(row => row.id == phone.collection_id) is not { } history
        )
            return;
        history.status = (int)status;
        if (status != CallStatus.Heard)
            return;
        history.is_clear = 1;
        state.list?.SelectMany(caller => caller.phone).FirstOrDefault(row => row.id == history.id)?.is_clear = 1;
    }
}
