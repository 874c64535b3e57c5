namespace KITRA.SceneTitle;

using System.Collections;
using Engine;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Api;

public sealed partial class TitleViewController
{
    /// <summary>What needs the server only tells why, while that is closed or wants a newer game.</summary>
    void OpenIfServed(Func<IEnumerator> open) =>
        StartRoutine(scene.IsLastMaintance ? NetworkManager.OpenMaintenanceModal() : scene.IsLastAppUpdate ? NetworkManager.OpenAppUpdateModal() : open());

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
        if (Make<ModalSupport>(modalSupportPrefab) is not { } menu) yield break;
        menu.AddButton("TITLE_SUPPORT_PERFORMANCE", () => Make<ModalPerformance>(modalPerformancePrefab));
        menu.AddButton("TITLE_SUPPORT_CONTACT_US", () => Browser.Open(ServerSettingManager.GetTextValue(ServerSettingType.ContactUsURL)));
        menu.AddButton("TITLE_SUPPORT_LANGUAGE", () => StartRoutine(OpenLanguage(menu)));
        yield return Run(menu, "TITLE_SUPPORT_CLOSE");
    }

    IEnumerator OpenLanguage(ModalSupport menu)
    {
        if (Make<ModalLanguage>(modalLanguagePrefab) is not { } languages) yield break;
        languages.OnChanged = () =>
        {
            IsChangeLangage = true;
            ResetText();
            menu.ResetText();
        };
        yield return languages.Open(true, true);
    }

    // ---- bringing an account over

    IEnumerator OpenInherit()
    {
        if (Make<ModalSupport>(modalSupportPrefab) is not { } menu) yield break;
        menu.AddButton("TITLE_INHERIT_PASS", OpenModalCode);
        menu.SetInherit();
        yield return Run(menu, "TITLE_INHERIT_CLOSE");
    }

    void OpenModalCode()
    {
        if (Make<ModalCode>(modalCodePrefab) is not { } entry) return;
        entry.OnTakeover = (code, password) => StartRoutine(TakeOver(TakeoverType.TakeoverCode, code, password));
        StartRoutine(entry.Open());
    }

    /// <summary>Asks the server whose code it is; the player confirms before anything changes.</summary>
    IEnumerator TakeOver(TakeoverType type, string code, string password)
    {
        LoadingManager.SetSimpleLoading(true);
        var api = new UserGetTakeoverCodeOther { post_data = { takeover_code = code, takeover_type = (int)type, password = password } };
        yield return api.Send(false);
        LoadingManager.SetSimpleLoading(false);
        if (api.Status != Status.Success) yield break;
        switch ((TakeoverStatus)api.response_data.takeover_status.status)
        {
            case TakeoverStatus.NotFound: Tell("TITLE_INHERIT_INHERITFAILED"); break;
            case TakeoverStatus.MyCode: Tell("TITLE_INHERIT_INHERITMINE"); break;
        }
    }

    static void Tell(string texts) =>
        ModalManager.Open1Button(Size.S, "", LocalizeManager.Get(texts + "_TEXT"), LocalizeManager.Get(texts + "_CLOSE"), null);
}
