namespace KITRA.SceneTitle;

using global::Common.Modal;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using VemraUtil.Scene;

public sealed partial class TitleViewController
{
    /// <summary>What stands between the tap and the game: an update, a closed server, terms to agree to.</summary>
    IEnumerator GameStart()
    {
        if (scene.IsLastMaintance || scene.IsLoginFailed)
        {
            LoadingManager.SetSimpleLoading(true);
            yield return scene.ProcsForLogin();
            LoadingManager.SetSimpleLoading(false);
            IsNeedLanguageSetting = scene.IsTermsOpen;
        }
        if (scene.IsLastAppUpdate)
        {
            yield return NetworkManager.OpenAppUpdateModal();
            yield break;
        }
        if (scene.IsLastMaintance)
        {
            yield return NetworkManager.OpenMaintenanceModal();
            yield break;
        }
        if (scene.IsLoginFailed)
        {
            yield return NetworkManager.OpenModal("NETWORK_00017", "NETWORK_00018", "NETWORK_00019");
            TitleReturn.Begin();
            yield break;
        }
        if (UserManager.IsNeedTermView())
        {
            var agreed = AgreeToTerms();
            yield return agreed;
            if (!agreed.Result<bool>())
                yield break;
        }
        LoadingManager.SetTouchBlock(true);
        // The button is seen to go down before the title goes.
        if (buttonGameStart.Animator is { } motion && motion.Exists())
        {
            var end = Clock.RealTime + 1;
            yield return Wait.Until(() => !motion.Exists() || motion.Current == "Normal 0" || Clock.RealTime > end);
        }
        OnStart?.Invoke();
    }

    /// <summary>Its outcome is true once the player has agreed. The first start asks for the language too.</summary>
    IEnumerator AgreeToTerms()
    {
        using (new DialogSeries())
        {
            if (Make<ModalTermsOfService>(modalTermsOfServicePrefab) is { } terms)
            {
                yield return terms.Open();
                if (terms.IsCancel)
                    yield break;
            }
            if (
                IsNeedLanguageSetting
                && (SettingValue.IsLanguage_ChineseTraditional || SettingValue.IsLanguage_Korean)
                && Make<ModalLanguage>(modalLanguagePrefab) is { } languages
            )
            {
                languages.OnChanged = ResetText;
                yield return Rescue.Need(languages.Open(true, false));
                yield return Wait.While(() => languages.Exists());
            }
        }
        LoadingManager.SetSimpleLoading(true);
        if (scene.IsTermsOpen && ResponseCache.UserLogin is { } login)
        {
            yield return new UserSetConfig
            {
                post_data = { config = [new() { id = (int)ConfigTypeId.TermAgreeFlag, value = 1 }] },
            }.Send(false);
            login.user_config.Set(ConfigTypeId.TermAgreeFlag, 1);
        }
        yield return new UserViewTerm().Send(false);
        yield return Outcome.True;
    }
}
