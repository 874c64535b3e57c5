namespace KITRA.Common.Header;

using KITRA.Tutorial;
using ItemType = KITRA.Network.ItemType;

/// <summary>A counter whose plus stays away until the first tutorial is over.</summary>
public abstract class PaidCounter : FollowingCounter
{
    static bool IsTutorial => TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit2);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsTutorial)
            base.SetButtonVisible(false);
    }

    public override void SetButtonVisible(bool flag) => base.SetButtonVisible(flag && !IsTutorial);

    protected override void OnEnable()
    {
        base.OnEnable();
        Follows = true;
    }

    public IEnumerator PlayGetRurerEdevAnimation(int getCount) => PlayGetAnimation(getCount);
}

/// <summary>The paid currency.</summary>
public sealed class Billing : PaidCounter
{
    public static bool IsAutoUpdate { get; set; } = true;
    protected override ItemType Kind => ItemType.RurerEdev;
    protected override bool Follows
    {
        get => IsAutoUpdate;
        set => IsAutoUpdate = value;
    }
}

/// <summary>What gives battles back.</summary>
public sealed class BattleRecovery : PaidCounter
{
    public static bool IsAutoUpdate { get; set; } = true;
    protected override ItemType Kind => ItemType.BattleRecovery;
    protected override bool Follows
    {
        get => IsAutoUpdate;
        set => IsAutoUpdate = value;
    }
}

/// <summary>The free currency.</summary>
public sealed class Virtual : FollowingCounter
{
    public static bool IsAutoUpdate { get; set; } = true;
    protected override ItemType Kind => ItemType.Virtual;
    protected override bool Follows
    {
        get => IsAutoUpdate;
        set => IsAutoUpdate = value;
    }
}

/// <summary>The exchange item of the shop.</summary>
public sealed class ChangeItem : FollowingCounter
{
    public static bool IsAutoUpdate { get; set; } = true;
    protected override ItemType Kind => ItemType.Exchange;
    protected override bool Follows
    {
        get => IsAutoUpdate;
        set => IsAutoUpdate = value;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        IsAutoUpdate = true;
    }

    protected override IEnumerator Gain(int before, int now) => NumUpProc(before, now, CountSeconds, CountDelay);
}

/// <summary>Switches the counters' updates on again: a purchase that was cut short leaves them off.</summary>
public static class CounterSwitches
{
    public static void Reset()
    {
        Billing.IsAutoUpdate = true;
        BattleRecovery.IsAutoUpdate = true;
        Virtual.IsAutoUpdate = true;
        ChangeItem.IsAutoUpdate = true;
        AP.IsAutoUpdate = true;
        AP.IsAutoRecovery = true;
    }
}
