namespace KITRA.SceneTitle;

using System.Security.Cryptography;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Option.Inherit;
using KITRA.Option.Modal;
using KITRA.Tutorial;
using KITRA.Util.SNS;
using VemraUtil.Scene;

public sealed partial class TitleViewController
{
    /// <summary>Opens what needs the server, or tells that it is under maintenance or wants a newer game.</summary>
    void OpenIfServed(Func<IEnumerator> open) =>
        StartRoutine(
            scene.IsLastMaintance ? NetworkManager.OpenMaintenanceModal()
            : scene.IsLastAppUpdate ? NetworkManager.OpenAppUpdateModal()
            : open()
        );

    /// <summary>Shows a filled menu until the player closes it.</summary>
    static IEnumerator Run(ModalSupport menu, string closeKey)
    {
        var isFinished = false;
        menu.SetOk(closeKey, () => isFinished = true);
        menu.SetCancelBg(() => isFinished = true);
        yield return menu.Open();
        yield return Wait.Until(() => isFinished);
        yield return menu.Close();
    }

    IEnumerator OpenSupport()
    {
        if (Make<ModalSupport>(modalSupportPrefab) is not { } menu)
            yield break;
        menu.AddButton("TITLE_SUPPORT_PERFORMANCE", () => Make<ModalPerformance>(modalPerformancePrefab));
        menu.AddButton("TITLE_SUPPORT_CONTACT_US", () => ModalContact.OpenSupport(SupportAddress));
        menu.AddButton("TITLE_SUPPORT_CACHE_CLEAR", OpenCacheClear);
        if (SettingValue.IsLanguage_ChineseTraditional || SettingValue.IsLanguage_Korean)
            menu.AddButton("TITLE_SUPPORT_LANGUAGE", () => StartRoutine(OpenLanguage(menu)));
        yield return Run(menu, "TITLE_SUPPORT_CLOSE");
    }

    /// <summary>The server names it with the login. Who cannot log in needs it most, and gets the page that lies with the content.</summary>
    static string SupportAddress =>
        ServerSettingManager.GetTextValue(ServerSettingType.ContactUsURL) is { Length: > 0 } named
            ? named
            : $"{ServerConfig.AssetUrl}page/contact.html?lang={Fonts.Language}";

    void OpenCacheClear()
    {
        ModalCacheClear.Open(
            "",
            LocalizeManager.Get("MODAL_CACHECLEAR_TEXT"),
            LocalizeManager.Get("MODAL_CACHECLEAR_CLOSE"),
            LocalizeManager.Get("MODAL_CACHECLEAR_OK"),
            runningUiPrefab,
            false
        );
        ModalCacheClear.IsClearCacheWait = true;
        StartRoutine(WaitProcForGameStart());
    }

    /// <summary>The first loading still writes what would be deleted.</summary>
    IEnumerator WaitProcForGameStart()
    {
        yield return Wait.Until(() => !scene.Exists() || scene.IsFinishedProcessForGameStart);
        ModalCacheClear.IsClearCacheWait = false;
    }

    IEnumerator OpenLanguage(ModalSupport menu)
    {
        if (Make<ModalLanguage>(modalLanguagePrefab) is not { } languages)
            yield break;
        languages.OnChanged = () =>
        {
            IsChangeLangage = true;
            ResetText();
            menu.ResetText();
        };
        yield return languages.Open(true, true);
    }

    /// <summary>The list takes the overlay away once it stands.</summary>
    IEnumerator OpenNews()
    {
        if (modalNotificationListPrefab == "")
            yield break;
        LoadingManager.SetSimpleLoading(true);
        var news = new InfoGetTitleInfo
        {
            post_data = { language_id = (int)SaveData.Language, platform_id = (int)PlatformId.Android },
        };
        yield return news.Send(QueueType.Less);
        // An empty board would say that there is no news.
        var isKnown = news.Status == Status.Success || InfoDataManager.InfoDatas.Count > 0;
        if (!isKnown || Make<ModalNotificationList>(modalNotificationListPrefab) == null)
            LoadingManager.SetSimpleLoading(false);
    }

    // ---- opening movie

    /// <summary>There is something to see once it was downloaded, or once the player has come past it.</summary>
    void SetUpMovie()
    {
        buttonMovie.Node.Active =
            OpeningMovieManager.Exists || !TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Adv_1_4);
        buttonMovie.SetButtonListener(() =>
        {
            if (scene.IsLastAppUpdate)
                StartRoutine(NetworkManager.OpenAppUpdateModal());
            else if (bPlayedBgm && Make<FullScreenViewMediaController>(movieRoot) is { } viewer)
                StartRoutine(
                    viewer.Open(
                        MediaType.Movie,
                        OpeningMovieManager.Url,
                        "",
                        bSkipModalByTap: false,
                        bDestroyByTap: true,
                        bStreaming: false,
                        bOpenModalSkip: false,
                        0,
                        0,
                        "",
                        null,
                        OpeningMovieManager.FilePath
                    )
                );
        });
    }

    // ---- bringing an account over

    IEnumerator OpenInherit()
    {
        var search = Background.Run(() => LocalServer.Running == null ? [] : LocalServer.Backups.FindGivenUp());
        yield return search;
        if (Make<ModalSupport>(modalSupportPrefab) is not { } menu)
            yield break;
        menu.AddButton("TITLE_INHERIT_PASS", OpenModalCode);
        if (SaveData.Language == LanguageId.English && !TransferFiles.AreNeeded)
            menu.AddSnsButton(TakeoverType.Facebook, TakeOverBySocialAccount);
        if (Platform.Account.OtherServers.Count > 0)
            menu.AddButton("TITLE_INHERIT_ADDRESS", AskForOtherAddress);
        foreach (var givenUp in search.Result ?? [])
        {
            var date = TimeText.DayAndTime(givenUp.Time.UtcDateTime);
            menu.AddNamed(LocalizeManager.Format("TITLE_INHERIT_EARLIER", date), () => StartRoutine(ReturnTo(givenUp)));
        }
        menu.SetInherit();
        yield return Run(menu, "TITLE_INHERIT_CLOSE");
    }

    static void AskForOtherAddress()
    {
        SceneTitle.AsksForOtherAddress = true;
        TitleReturn.Begin();
    }

    void TakeOverBySocialAccount() =>
        FacebookManager.Logout(() =>
            FacebookManager.Login(id =>
            {
                if (id != "" && this.Exists())
                    StartRoutine(TakeOver(TakeoverType.Facebook, id, ""));
            })
        );

    void OpenModalCode()
    {
        if (Make<ModalCode>(modalCodePrefab) is not { } entry)
            return;
        entry.OnTakeover = (code, password) =>
            StartRoutine(
                TransferFiles.AreNeeded ? TakeOverByFile(code, password) : TakeOver(TakeoverType.TakeoverCode, code, password)
            );
        StartRoutine(entry.Open());
    }

    /// <summary>Asks the server whose code it is; the player confirms before anything changes.</summary>
    IEnumerator TakeOver(TakeoverType type, string code, string password)
    {
        var api = new UserGetTakeoverCodeOther
        {
            post_data =
            {
                takeover_code = code,
                takeover_type = (int)type,
                password = password,
            },
        };
        yield return api.SendCovered();
        if (api.Status != Status.Success)
            yield break;
        var found = api.response_data.takeover_status;
        switch ((TakeoverStatus)found.status)
        {
            case TakeoverStatus.NotFound when type == TakeoverType.Facebook:
                Refuse("TITLE_INHERIT_NOTLINKED");
                break;
            case TakeoverStatus.NotFound:
                Tell("TITLE_INHERIT_INHERITFAILED");
                break;
            case TakeoverStatus.MyCode:
                Tell("TITLE_INHERIT_INHERITMINE");
                break;
            // Nothing is lost where the terms were never agreed to.
            case TakeoverStatus.OtherCode when scene.IsTermsOpen:
                yield return ModalTakeover.TakeOver(type, code, password, null);
                break;
            case TakeoverStatus.OtherCode when Make<ModalTakeover>(modalTakeoverPrefab) is { } choice:
                choice.Init(found, type, code, password, LeaveOwnProgress);
                yield return choice.Open();
                break;
        }
    }

    /// <summary>This device loses its sign-in to its own progress, so the player gets a code and a password that lead back.</summary>
    static IEnumerator LeaveOwnProgress()
    {
        const string signs = "abcdefghijkmnpqrstuvwxyz23456789";
        const int length = 8;
        var hasPassword = ResponseCache.UserLogin is { takeover.is_password: not 0 };
        var answer = ModalManager.Ask(
            Size.M,
            "",
            hasPassword
                ? LocalizeManager.Format("TITLE_INHERIT_LEAVE_KNOWN", InheritCode.Code)
                : LocalizeManager.Get("TITLE_INHERIT_LEAVE"),
            LocalizeManager.Get("TITLE_INHERIT_MISSMATCH_CANCEL"),
            LocalizeManager.Get("TITLE_INHERIT_LEAVE_OK")
        );
        yield return answer;
        var goesOn = answer.Result<bool>();
        if (goesOn && !hasPassword)
        {
            var password = RandomNumberGenerator.GetString(signs, length);
            var request = new UserUpdateTakeoverPassword { post_data = { password = password } };
            yield return request.SendCovered();
            goesOn = request.Status == Status.Success;
            if (goesOn && Make<ModalInheriting>("Option/Modal_Inheriting") is { } note)
            {
                ResponseCache.UserLogin?.takeover.is_password = 1;
                yield return note.Open(password);
                note.Node.Destroy();
            }
        }
        yield return new Outcome(goesOn);
    }

    static void Tell(string texts) =>
        ModalManager.Open1Button(Size.S, "", LocalizeManager.Get(texts + "_TEXT"), LocalizeManager.Get(texts + "_CLOSE"), null);
}
