namespace KITRA.LoginBonus;

using KITRA.Common.Loading;
using KITRA.Network.Api;

/// <summary>The two server calls of the login bonuses. The callback gets the call however it ended.</summary>
public static class LoginBonusApiManager
{
    public delegate void InfoGetLoginBonusListCallback(InfoGetLoginBonusList api);

    public delegate void InfoReceiveLoginBonusListCallback(InfoReceiveLoginBonusList api);

    public static IEnumerator InfoGetLogiBonusList(
        bool enable_loading,
        InfoGetLoginBonusListCallback callback,
        QueueType queueType
    ) => Send(new InfoGetLoginBonusList(), enable_loading, queueType, callback.Invoke);

    public static IEnumerator InfoReceiveLoginBonusList(int loginBonusId, InfoReceiveLoginBonusListCallback? callback) =>
        Send(new InfoReceiveLoginBonusList { post_data = { login_bonus_id = loginBonusId } }, true, QueueType.Sync, api =>
            callback?.Invoke(api)
        );

    static IEnumerator Send<T>(T api, bool withOverlay, QueueType queue, Action<T> callback)
        where T : Base
    {
        api.IsDisplayModalIfFailed = true;
        yield return withOverlay ? api.SendCovered(queue) : api.Send(queue);
        callback(api);
    }
}
