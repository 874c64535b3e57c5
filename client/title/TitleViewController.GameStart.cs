namespace KITRA.SceneTitle;

using System.Collections;
using Engine;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;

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
        if (UserManager.IsNeedTermView())
        {
            LoadingManager.SetSimpleLoading(true);
            if (ResponseCache.UserLogin is { } login && login.user_config.list != null && login.user_config.Get(ConfigTypeId.TermAgreeFlag) == 0)
            {
                yield return new UserSetConfig { post_data = { config = [new() { id = (int)ConfigTypeId.TermAgreeFlag, value = 1 }] } }.Send(false);
                login.user_config.Set(ConfigTypeId.TermAgreeFlag, 1);
            }
            yield return new UserViewTerm().Send(false);
        }
        LoadingManager.SetTouchBlock(true);
        OnStart?.Invoke();
    }
}
