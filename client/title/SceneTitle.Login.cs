namespace KITRA.SceneTitle;

using System.Diagnostics;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Tutorial;
using KITRA.Util.PushNofitication;
using VemraUtil.Locale;
using VemraUtil.Pf;
using VemraUtil.Scene;
using Hub = KITRA.Util.Ad.Event.Manager;

public sealed partial class SceneTitle
{
    /// <summary>What the server says of an account that may not play on this device.</summary>
    const int RefusedOnce = 2,
        RefusedForGood = 3;

    IEnumerator ProcsForBeforeLogin() => GetUrl();

    IEnumerator GetUrl()
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_GETURL"));
        // The title moves before the game's own server has started.
        yield return WaitForServer();
        yield return TellOfBrokenFiles();
        yield return new SystemGetUrl().SendUntilGranted(QueueType.Sync);
        LoadingManager.AddProgressCount();
    }

    /// <summary>Logs in; the tap runs it again when the server was closed.</summary>
    public IEnumerator ProcsForLogin()
    {
        IsLastMaintance = false;
        IsLastAppUpdate = false;
        IsLoginFailed = false;
        (string Caption, Func<IEnumerator> Do)[] steps =
        [
            ("CONNECTPF", ConnectPf),
            ("ADWAIT", Hub.WaitInitAndLaunch),
            ("LOGIN", Login),
            ("NOTIFICATION", InitNotification),
        ];
        foreach (var (caption, step) in steps)
        {
            LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_" + caption));
            var watch = Stopwatch.StartNew();
            yield return step();
            LoadingManager.AddProgressCount();
            NetworkManager.AddNetworkLog(step.Method.Name, watch.ElapsedMilliseconds);
            if (!IsLoggedIn)
                yield break;
        }
    }

    void TakeStatus(AppStatus status)
    {
        IsLastMaintance = status == AppStatus.Maintenance;
        IsLastAppUpdate = status == AppStatus.AppUpdate;
    }

    // ---- platform account

    /// <summary>The next login asks for the server's other address, although there is an account under this one.</summary>
    public static bool AsksForOtherAddress { private get; set; }

    IEnumerator ConnectPf()
    {
        var device = ZorPlugin.GetAndroidIdHash();
        if (string.IsNullOrEmpty(device))
            yield return StopWith("TITLE_ANDROIDERROR0", Quit);

        var account = Platform.Account;
        var isExpected = account.HasSignedIn;
        var candidates = account.Candidates;
        if (account.OtherServers is { Count: > 0 } others && (!account.HasSignedIn || AsksForOtherAddress))
        {
            AsksForOtherAddress = false;
            var choice = ModalOtherAddress.Ask(others);
            yield return choice;
            if (choice.Result<string>() is { } other)
            {
                isExpected = true;
                candidates = [.. account.CodesOf(other), .. candidates];
            }
        }

        UserConnectPf api = null!;
        var isKnown = false;
        // A server that was started on the wrong folder for a while gave this device other codes than it knows now.
        foreach (var codes in candidates)
        {
            api = new UserConnectPf { IsSkipMaintenanceAndAppUpdate = true };
            var post = api.post_data;
            post.auth_code = codes.AuthCode;
            post.term_id = codes.TermId;
            post.platform_id = (int)PlatformId.Android;
            post.device_uuid = ZorPlugin.UUID;
            post.android_id = device;
            yield return api.Send(false);
            var answered = api.response_data.pf_user;
            isKnown = answered.auth_code == codes.AuthCode;
            if (isKnown || answered.auth_code == "" || answered.status is RefusedOnce or RefusedForGood)
                break;
        }

        if (api.Status == Status.Success)
        {
            var answer = api.response_data.pf_user;
            if (answer.status == RefusedForGood)
                yield return StopWith("TITLE_ANDROIDERROR2", Quit);
            if (answer.status == RefusedOnce)
                yield return StopWith("TITLE_ANDROIDERROR1", Quit);
            if (!isKnown && answer.auth_code != "")
                yield return TellOfNewAccount(isExpected);
            yield return Keep(answer.auth_code, ZorPlugin.SetAuthCodeRetry, "SetAuthCodeRetry", "TITLE_AUTHCODE_SAVE_FAILED");
            yield return Keep(answer.term_id, ZorPlugin.SetTermIdRetry, "SetTermIdRetry", "TITLE_TERMID_SAVE_FAILED");
        }
        TakeStatus((AppStatus)api.response_data.api_status.api_status);
    }

    /// <summary>Keeps a code of the account; without one in the answer the old one stays, or the player would lose the account.</summary>
    static IEnumerator Keep(string code, Func<string, int> keep, string name, string texts)
    {
        if (string.IsNullOrEmpty(code) || keep(code) is not (not 0 and var error))
            yield break;
        Hub.CrashlyticsLogException(new IOException($"[{name}] save failed. code={error}"));
        yield return StopWith(texts, () => SceneManager.Load(SceneId.SceneRoot, false, false));
    }

    /// <summary>A dialog whose button is the only way on.</summary>
    static IEnumerator StopWith(string texts, Action action)
    {
        yield return WaitFor(
            ModalManager.Open1Button(
                Size.S,
                "",
                LocalizeManager.Get(texts + "_TEXT"),
                LocalizeManager.Get(texts + "_BUTTON"),
                action
            )
        );
        yield return Wait.Until(static () => false);
    }

    static void Quit() => Host.Current?.Quit();

    // ---- session

    IEnumerator Login()
    {
        var api = new UserLogin { IsSkipMaintenanceAndAppUpdate = true };
        var post = api.post_data;
        post.auth_code = ZorPlugin.AuthCode;
        post.term_id = ZorPlugin.TermId;
        post.device_uuid = ZorPlugin.UUID;
        post.platform_id = (int)PlatformId.Android;
        post.country_code = LocaleInfo.GetCountryCode();
        post.timezone = LocaleInfo.GetCurrentTimeZoneString();
        post.tracker_name = Hub.AdjustTrackerName;
        post.now = GameTimer
            .Device.GetLocalNow()
            .ToString("yyyy-MM-dd HH:mm:ss zzz", System.Globalization.CultureInfo.InvariantCulture);
        post.config = [new() { id = (int)ConfigTypeId.Language, value = (int)SaveData.Language }];
        yield return api.Send(false);

        TakeStatus((AppStatus)api.response_data.api_status.api_status);
        IsLoginFailed = api.Status != Status.Success && !IsLastMaintance && !IsLastAppUpdate;
        if (api.response_data.login.is_created != 0)
            Hub.NewUser();
        if (IsLoggedIn)
            TutorialManager.SetTutorialStep(TutorialType.Startup, TutorialStep.StartUp_Title, true);
        titleVC.ResetText();
    }

    /// <summary>A new player is asked for it in the prologue.</summary>
    static IEnumerator InitNotification()
    {
        if (!TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Home1))
            PushNotificationManager.Initialize();
        yield break;
    }
}
