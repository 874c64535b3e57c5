namespace KITRA.Common.Header;

/// <summary>The player's action points: countdown to the next one, bonus of subscribers.</summary>
public sealed class AP : FollowingCounter
{
    public required ApCountDown apCountdown;
    public required Text textNumVip;

    protected override ItemType Kind => ItemType.Ap;

    int shownMax;
    Text? gainText;

    static int MaxAp => UserManager.GetCurrentUser()?.max_ap ?? 0;

    public override void SetHaveNum(int haveCount)
    {
        var bonus =
            UserManager.IsVipUser() && ServerSettingManager.Get(ServerSettingType.SubscriptionBonusAp) is { value: > 0 } setting
                ? setting.value
                : 0;
        textNumVip.Node.Active = bonus > 0;
        textNumVip.Value = bonus > 0 ? $"+{bonus}" : "";
        const int most = (int)MaxVisible.AP;
        shownMax = MaxAp;
        textNumHave.Value =
            $"{Math.Clamp(haveCount, 0, most):#,0}<size=18><color=mist>/{Math.Clamp(MaxAp - bonus, 0, most):#,0}</color></size>";
    }

    protected override void ShowTotal()
    {
        base.ShowTotal();
        ShowCountdown();
    }

    protected override void OnLateFrame()
    {
        if (NetworkManager.IsConnecting)
            return;
        ShowCountdown();
        // A new level raises it, also where the count stays.
        if (shownMax != MaxAp)
            Refresh();
    }

    /// <summary>The gain is written where the countdown stands, which gives way to it.</summary>
    public override void Hit(Text? gain)
    {
        base.Hit(gain);
        gainText = gain;
        ShowCountdown();
    }

    void ShowCountdown()
    {
        if (!apCountdown.Exists())
            return;
        var isRecovering = APRecoveryManager.IsRecoverying;
        apCountdown.rootObj.Active = isRecovering && !gainText.Exists();
        apCountdown.SetRecoveryTime(isRecovering ? APRecoveryManager.recoveryTime : -1);
    }

    /// <summary>What comes by waiting is shown at once.</summary>
    protected override IEnumerator Gain(int before, int now) =>
        IsBought || IsHit ? PlayGetAnimation(now - before) : NumUpProc(before, now, 0, 0);

    public override void StartNumUp()
    {
        SetHaveNum(Total(Kind) - getCount);
        base.StartNumUp();
    }

    public override IEnumerator NumUpProc(int oldCount, int nextCount, float changeInterval, float waitTime)
    {
        // Unlike the other counters it also counts up a single point.
        if (waitTime > 0)
            yield return Wait.Seconds(waitTime);
        yield return Count(oldCount, nextCount, changeInterval);
    }
}

/// <summary>Time until the next AP.</summary>
public sealed class ApCountDown : UIBase
{
    public required Node rootObj;
    public required Text textNumCountdown;
    long? shown;

    public new bool IsActive() => rootObj is { Active: true };

    public void SetRecoveryTime(double seconds)
    {
        var time = TimeSpan.FromMilliseconds(seconds > 0 ? Math.Round(seconds * 1000) : 0);
        // Every frame asks, but the text changes once a second.
        var next = seconds > 0 ? (long)time.TotalSeconds : -1;
        if (next == shown)
            return;
        shown = next;
        textNumCountdown.Value =
            next < 0 ? ""
            : time.TotalHours < 1 ? $"{time:mm\\:ss}"
            : $"{time:hh\\:mm\\:ss}";
    }
}
