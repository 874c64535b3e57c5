namespace KITRA.Common.Header;

using KITRA.Tutorial;
using ItemType = KITRA.Network.ItemType;
using ModalManager = KITRA.Modal.ModalManager;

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
}

/// <summary>The paid currency.</summary>
public sealed class Billing : PaidCounter
{
    protected override ItemType Kind => ItemType.RurerEdev;
}

/// <summary>What gives battles back.</summary>
public sealed class BattleRecovery : PaidCounter
{
    protected override ItemType Kind => ItemType.BattleRecovery;
}

/// <summary>The free currency.</summary>
public sealed class Virtual : FollowingCounter
{
    protected override ItemType Kind => ItemType.Virtual;
}

/// <summary>A counter of what no plus sells: a press explains it instead.</summary>
public abstract class ExplainedCounter : FollowingCounter
{
    protected override void OnCreate()
    {
        base.OnCreate();
        SetBuyListener(() => ModalManager.OpenItemDetail(ItemDataManager.Get(Kind)), false);
    }

    protected override IEnumerator Gain(int before, int now) => NumUpProc(before, now, CountSeconds, CountDelay);
}

/// <summary>The exchange item of the shop.</summary>
public sealed class ChangeItem : ExplainedCounter
{
    protected override ItemType Kind => ItemType.Exchange;
}
