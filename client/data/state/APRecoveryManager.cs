namespace KITRA.Common;

using KITRA.App;
using KITRA.Network.Api;

/// <summary>Gives the player an AP for each interval of server time until they are full; every answer sets it right.</summary>
public sealed class APRecoveryManager : BehaviourSingleton<APRecoveryManager>
{
    double _recoveryTime;
    DateTime _lastRecoveryTime;
    bool isAllowedRecovery,
        _isReachedMaxAP = true;

    /// <summary>Seconds until the next one.</summary>
    public static double recoveryTime => Instance._recoveryTime;
    public static bool isReachedMaxAp => Instance._isReachedMaxAP;
    public static bool IsRecoverying => recoveryTime > 0 && !isReachedMaxAp;

    static int Ap
    {
        get => ItemDataManager.ApTotalCount;
        set => ItemDataManager.SetTotalCount(ItemType.Ap, value);
    }

    /// <summary>Full AP and the seconds for one. The maximum may have risen since home was last told, as by a new level.</summary>
    static (int Max, int Interval)? Limits =>
        ResponseCache.InfoGetHomeData is { user.list: [{ } me, ..], server_setting.list: { } settings }
            ? (
                UserManager.GetCurrentUser()?.max_ap ?? me.max_ap,
                Array.Find(settings, row => row.id == (int)ServerSettingType.ApRecoverySec)?.value ?? 0
            )
            : null;

    public static void SetServerTimeParameter(ApiResponseBase.ServerTime? serverTime)
    {
        if (serverTime == null || Limits is not var (max, interval))
            return;
        var clock = Instance;
        var now = serverTime.BaseTime;
        var full = serverTime.FullTime;
        if (now >= full)
        {
            if (Ap < max)
                Ap = max;
            clock._isReachedMaxAP = true;
            return;
        }
        // AP do not recover with time.
        if (interval <= 0)
            return;
        var rest = (full - now).TotalSeconds % interval;
        if (rest < 1)
            rest = interval;
        clock._recoveryTime = rest;
        clock._lastRecoveryTime = now.AddSeconds(rest - interval);
        // Around the moment of an AP the game may have counted it already, or not yet.
        var missing = 1 + (int)Math.Round(((full - now).TotalSeconds - rest) / interval);
        Ap = max - missing;
        clock.isAllowedRecovery = true;
        clock._isReachedMaxAP = false;
    }

    protected override void OnFrame()
    {
        if (!isAllowedRecovery || Limits is not var (max, interval) || interval <= 0)
            return;
        _isReachedMaxAP = Ap >= max;
        if (_isReachedMaxAP)
            return;
        var now = GameTimer.Now;
        var elapsed = (now - _lastRecoveryTime).TotalSeconds;
        while (interval <= elapsed)
        {
            var ap = Ap;
            if (ap >= max)
            {
                _isReachedMaxAP = true;
                _recoveryTime = 0;
                _lastRecoveryTime = now;
                return;
            }
            NetworkManager.AddNetworkLog(
                $"Recovery AP {ap} > {ap + 1}. now={now} last={_lastRecoveryTime} total_sec={elapsed} config={interval}"
            );
            _lastRecoveryTime = _lastRecoveryTime.AddSeconds(interval);
            elapsed -= interval;
            Ap = ap + 1;
            // The value was not stored (nobody is logged in): stop, or this would loop forever.
            if (Ap == ap)
                break;
        }
        _recoveryTime = Math.Max(0, interval - elapsed);
    }

    /// <summary>Back after a pause: the server knows best. Without home's data nobody is logged in.</summary>
    protected override void OnResume()
    {
        if (isAllowedRecovery && ResponseCache.InfoGetHomeData != null)
            new UserRecoveryAp().Send(false);
    }
}
