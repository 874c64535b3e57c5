namespace KITRA.SceneRevaziZivaz;

using KITRA.Common.Loading;
using KITRA.Network.Response;
using KITRA.SceneQuest.UI.Event;
using KITRA.Shop;
using VemraUtil.Scene;
using EventData = KITRA.Data.EventDataManager.EventData;

// The panel's buttons. All of them need the event's detail; after a failed call a tap asks for it again.
public sealed partial class RevaziZivazTabWidUI
{
    public required Modal.Button ruleButton;
    public required Modal.Button rewardButton;
    public required Modal.Button eventGoButton;
    public required Modal.Button eventGoButton_endEvent;
    public required Modal.Button eventOpenButton;
    public required Modal.Button eventOpenButton_endEvent;
    public RerunPrice[] prices = [];

    RewardConfirmModalUI? rewardConfirmModal;
    Routine? action;

    void SetButtonActions()
    {
        Bind(ruleButton, EventRules.CreateEventRule);
        Bind(rewardButton, CreateRewardConfirmModal);
        Bind(eventGoButton, _ => list.GoEvent());
        Bind(eventGoButton_endEvent, _ => list.GoEvent());
        Bind(eventOpenButton, OpenEvent);
        Bind(eventOpenButton_endEvent, OpenEvent);
    }

    void Bind(Modal.Button button, Func<EventData, IEnumerator> run) =>
        button.OnTap(() =>
        {
            if (detail == null || EventDataManager.GetByEventID(Shown!.Id) is not { } data)
                SetEventLoadData();
            else if (action is not { IsRunning: true })
                action = StartRoutine(run(data));
        });

    void ShowButtons()
    {
        SetText(
            rewardButton.Text,
            LocalizeManager.Get(goBoxGachaLayout.Active ? "LONELY_VAROZ_BOXGACHA_LIST" : "LONELY_VAROZ_REWARD_BUTTON")
        );
        eventOpenButton.Node.Active = shownState is RerunState.Free or RerunState.Closed;
        eventGoButton.Node.Active = shownState == RerunState.Running;
        eventOpenButton_endEvent.Node.Active = shownState == RerunState.Ended;
        eventGoButton_endEvent.Node.Active = shownState == RerunState.Ended;
        foreach (var price in prices)
            price.Show(detail, shownState == RerunState.Free);
    }

    IEnumerator CreateRewardConfirmModal(EventData data)
    {
        if (rewardConfirmModal.Exists())
            yield break;
        rewardConfirmModal = RewardConfirmModalUI.Open(
            data,
            RewardConfirmModalUI.TabType.HantReward,
            new()
            {
                SetCovered = list.SetCovered,
                IsRevaziZivaz = true,
                IsRevivalNotOpen = !Shown!.WasOpened,
            }
        );
    }

    IEnumerator OpenEvent(EventData data)
    {
        if (Shown!.State == RerunState.Free || detail!.cost.Any(cost => cost.Shortage() <= 0))
            return list.revaziZivazConfirmModal.Open(Shown, detail!, () => AfterOpening(data));
        var shortage = detail.CostIn(ItemType.RurerEdev)?.Shortage() ?? 0;
        return Detached(ShopShortageController.ShortageProc(shortage, ItemType.RurerEdev, null, null, null));
    }

    // The offer may lead to the shop, which hides this panel and would end its routines.
    static IEnumerator Detached(IEnumerator flow)
    {
        var handle = SceneManager.StartCoroutineByInstance(flow);
        yield return Wait.While(() => handle.IsRunning);
    }

    void AfterOpening(EventData data)
    {
        ShowState();
        list.ChangeOpen(data.EventId);
        if (data.Data?.scenario.scenario_id is > 0 and var story)
        {
            SceneRevaziZivaz.option.selectEventId = data.EventId;
            SceneRevaziZivaz.option.selectYear = SceneRevaziZivaz.year;
            SceneManager.StartCoroutineByInstance(PlayOpening(story));
        }
        else
            SetEventLoadData();
    }

    IEnumerator PlayOpening(int scenarioId)
    {
        yield return LoadingManager.SetScreenCaptureLoading();
        if (Adv.Manager.PlayWithScene(scenarioId, SceneId.SceneRevaziZivaz, true))
            yield break;
        LoadingManager.SetSimpleLoading(false);
        SetEventLoadData();
    }
}

/// <summary>The price on an open button: free, or tickets or gems.</summary>
public sealed class RerunPrice : UIBase
{
    public required Node freeLabel;
    public required Node ticketIcon;
    public required Text ticketNum;
    public required Node separator;
    public required Node gemIcon;
    public required Text gemNum;

    public void Show(RevivalDetail? detail, bool isFree)
    {
        var tickets = isFree ? null : detail?.CostIn(ItemType.Event);
        var gems = isFree ? null : detail?.CostIn(ItemType.RurerEdev);
        freeLabel.Active = isFree;
        separator.Active = tickets != null && gems != null;
        ShowCost(ticketIcon, ticketNum, tickets);
        ShowCost(gemIcon, gemNum, gems);
    }

    static void ShowCost(Node icon, Text number, RevivalDetail.Cost? cost)
    {
        icon.Active = cost != null;
        SetActive(number, cost != null);
        SetText(number, $"{cost?.need_count:#,0}");
    }
}
