namespace KITRA.SceneRevaziZivaz;

using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest.UI.Event;

/// <summary>Asks how to pay for a re-run, and starts it. A refused start leaves the dialog open.</summary>
public sealed class RevaziZivazConfirmModal : ReusableModal
{
    public required RawPicture iconTex;
    public required Text eventNameText;

    /// <summary>Fewer than usual if the event itself comes round sooner.</summary>
    public required Text daysText;
    public required RerunPayment freeButton;
    public required RerunPayment leftButton;
    public required RerunPayment rightButton;

    Rerun rerun = null!;
    RevivalDetail revivalDetail = null!;
    SecondTicker ticker;
    Routine? starting;
    bool hasStarted;

    /// <summary>Ends when the dialog has closed; the action runs then if the re-run has begun.</summary>
    public IEnumerator Open(Rerun offered, RevivalDetail detail, Action endAct)
    {
        rerun = offered;
        revivalDetail = detail;
        hasStarted = false;
        eventNameText.Value = offered.Master.title;
        daysText.Value = LocalizeManager.FormatPlural("LONELY_VAROZ_REPRODUCE_DAY", detail.revival_days);
        AppIconCreator.SetTexture(iconTex, offered.Id, null);
        ShowPayments();
        yield return Run();
        if (hasStarted)
            endAct();
    }

    protected override void OnFrame()
    {
        if (rerun != null && ticker.Tick())
            FirstFreeCount();
    }

    /// <summary>Offers the ways to pay once the free offer has ended under the open dialog.</summary>
    void FirstFreeCount()
    {
        if (freeButton.Node.Active && !hasStarted && rerun.State != RerunState.Free)
            ShowPayments();
    }

    void ShowPayments()
    {
        var isFree = rerun.State == RerunState.Free;
        freeButton.Node.Active = isFree;
        freeButton.payButton.OnTap(() => OpenEvent(0));
        Offer(leftButton, isFree ? null : revivalDetail.CostIn(ItemType.Event));
        Offer(rightButton, isFree ? null : revivalDetail.CostIn(ItemType.RurerEdev));
        rightButton.payButton.SetPrimary(!leftButton.Node.Active);
    }

    void Offer(RerunPayment payment, RevivalDetail.Cost? cost)
    {
        SetActive(payment, cost?.Shortage() <= 0);
        if (cost == null)
            return;
        payment.payButton.Init(ResponseCache.GetMasterItem(cost.item_id)!.title, () => OpenEvent(cost.item_id), false);
        payment.note.Value = LocalizeManager.Format(
            "LONELY_VAROZ_MODAL_NEED",
            cost.need_count,
            cost.need_count - cost.Shortage()
        );
    }

    void OpenEvent(int itemId)
    {
        if (!IsFinished && starting is not { IsRunning: true })
            starting = StartRoutine(RevaziZivazApiManager.RevivalStart(rerun.Entry, itemId, OnStarted));
    }

    void OnStarted()
    {
        hasStarted = true;
        closeAction();
    }
}

/// <summary>One way to pay in the re-run dialog: a button with a note below it.</summary>
public sealed class RerunPayment : UIBase
{
    public required Modal.Button payButton;
    public required Text note;
}
