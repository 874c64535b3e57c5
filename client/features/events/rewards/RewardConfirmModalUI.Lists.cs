/*
 * Builds the rows of the point rewards and the ranking rewards and carries out claims. The point
 * rewards come in pages: nowActiveHantRewardPageNo says which one is shown, and a page change
 * rebuilds text, buttons and rows. A tap on a row or on the button for all ends in Receive, which
 * sends the claims, marks them in the event data, and then plays card scenes, stamps and flying
 * rewards in turn. The row lists mirror what is on screen, and the claim steps find their rows
 * through them.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.CardCutin;
using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using VemraUtil.Tween;
using Analytics = KITRA.Util.Ad.Event.Manager;
using Claim = KITRA.Network.Api.InfoReceiveHuntEventRewardRequest.HuntEventReward;
using PageReward = KITRA.Network.Response.ReleaseEvent.List.Hunt.Reward.PageReward;

// The lists of point rewards and ranking rewards, and claiming.
public sealed partial class RewardConfirmModalUI
{
    const int PeriodOver = 2;
    const float RowSpacing = 8;
    const float StampStepSeconds = .12f;
    const float ScrollSeconds = .25f;

    public required HantRewardInfoUI hantRewardInfoPrefab;
    public required RankingRewardInfoUI rankingRewardInfoPrefab;
    public required ScrollView hantRewardScrollViewRect;
    public required PageView hantRewardPageView;
    public required Modal.Button allReceiptButton;

    /// <summary>
    /// Holds the rows of the shown page only. An empty list also means "not built yet" to
    /// CreateScrollViewContents.
    /// </summary>
    readonly List<HantRewardInfoUI> hantRewardInfoUIs = [];
    readonly List<RankingRewardInfoUI> rankingRewardInfoUIs = [];
    /// <summary>
    /// Counts from 1 and also goes into the tab's title.
    /// </summary>
    int nowActiveHantRewardPageNo;
    /// <summary>
    /// The claim started last; while it runs, CanClaim turns down another.
    /// </summary>
    Routine? receipt;

    /// <summary>
    /// All scroll positions are worked out from this, so it must match the real distance between
    /// rows: each as tall as the prefab, with RowSpacing between them.
    /// </summary>
    float RowStep => hantRewardInfoPrefab.Node.Height + RowSpacing;

    /// <summary>
    /// Indexing entry 0 relies on CanGetAllHantReward being null, not empty, when there is nothing
    /// to claim.
    /// </summary>
    void InitHantRewardPageInfo()
    {
        // The page with something to claim matters more than the one with the next goal.
        nowActiveHantRewardPageNo = eventData.CanGetAllHantReward?[0].page_no ?? eventData.NowPageNo;
        hantRewardPageView.Node.Active = eventData.MaxPageNo > 1;
        hantRewardPageView.OnLeft = OnLeftHantRewardPageButton;
        hantRewardPageView.OnRight = OnRightHantRewardPageButton;
        allReceiptButton.OnTap(OnAllReceiptButton);
    }

    void OnLeftHantRewardPageButton() => OnCommonHantRewardPageButton(nowActiveHantRewardPageNo - 1);

    void OnRightHantRewardPageButton() => OnCommonHantRewardPageButton(nowActiveHantRewardPageNo + 1);

    /// <summary>
    /// Does not check the range itself; SetAllHantRewardPageButton limits the arrows to pages that
    /// exist.
    /// </summary>
    void OnCommonHantRewardPageButton(int page)
    {
        nowActiveHantRewardPageNo = page;
        SetAllText();
        CreateHantRewardContents();
    }

    /// <summary>
    /// With three pages, page 1 offers only the right arrow, page 2 both and page 3 only the left.
    /// </summary>
    void SetAllHantRewardPageButton()
    {
        var page = nowActiveHantRewardPageNo;
        hantRewardPageView.SetText(LocalizeManager.Format("REWARD_CONFIRM_MODAL_HANT_REWARD_PAGE", page, eventData.MaxPageNo));
        hantRewardPageView.SetLeftButton(page > 1);
        hantRewardPageView.SetRightButton(page < eventData.MaxPageNo);
    }

    static void ClearScrollViewContents<T>(List<T> rows)
        where T : Component
    {
        rows.ForEach(row => row.Node.Destroy());
        rows.Clear();
    }

    void CreateHantRewardContents()
    {
        // A local copy, because the rows' callbacks keep it: a claim names the page that its row
        // was built for.
        var page = nowActiveHantRewardPageNo;
        SetAllHantRewardPageButton();
        SetInteractableAllReceiptButton();
        ClearScrollViewContents(hantRewardInfoUIs);
        var rewards = eventData.GetHantRewards(page)?.page_reward ?? [];
        var top = FirstRowInView(page, rewards);
        foreach (var (i, reward) in rewards.Index())
        {
            var row = Instantiate(hantRewardInfoPrefab, hantRewardScrollViewRect.Content)!;
            row.Node.Name = $"Reward{i + 1}";
            // Rows above the first one in view get step 0 and the steps count from there: with top
            // at 3, row 3 gets 0 and row 5 gets 2.
            ListEntrance.Show(row.Node, Math.Max(0, i - top));
            row.Initialize(eventData, reward, opener.IsRevivalNotOpen, () => OnReceiptButton(page, reward));
            hantRewardInfoUIs.Add(row);
        }
        // Comes after the loop because the limit of the scroll depends on the height of the filled
        // content.
        AutoScroll(top);
    }

    /// <summary>The next reward is in view, and above it what can be claimed, as far as there is room.</summary>
    int FirstRowInView(int page, PageReward[] rewards)
    {
        var next = eventData.GetNextHantRewardData(page)?.rewardNum ?? 0;
        // Null if this page has nothing to claim. No reward id equals null, so the search below
        // then gives -1.
        var claim = eventData.CanGetAllHantReward?.FirstOrDefault(claim => claim.page_no == page)?.reward_id;
        var claimable = Array.FindIndex(rewards, reward => reward.hunt_event_reward_id == claim);
        if (claimable < 0)
            return Math.Max(0, next - 1);
        // The cast drops a row that is only partly in view: room for 4.6 rows counts as 4.
        var rowsInView = (int)(hantRewardScrollViewRect.Viewport.Height / RowStep);
        // With 5 rows in view, a claimable row at index 2 and a next reward of 9, the result is
        // max(2, 5) = 5, so the next reward wins. With a next reward of 4 it is max(2, 0) = 2, and
        // both fit.
        return Math.Max(claimable, next - rowsInView + 1);
    }

    /// <summary>
    /// Stops at the end of the list: content of 1000 in a viewport of 400 scrolls by 600 at most,
    /// even if the row lies at 800. A list shorter than the viewport stays at 0.
    /// </summary>
    void AutoScroll(int topRow)
    {
        var content = hantRewardScrollViewRect.Content!;
        var most = Math.Max(0, content.Height - hantRewardScrollViewRect.Viewport.Height);
        hantRewardScrollViewRect.StopMovement();
        content.AnchoredPosition = new(0, Math.Min(most, topRow * RowStep));
    }

    // Built anew each time: the ranking tab may have brought a newer rank.
    void CreateRankingRewardContents()
    {
        ClearScrollViewContents(rankingRewardInfoUIs);
        // Decides which of its two marks the player's own band shows.
        var hasEnded = eventData.EventStatus == (int)EventStatus.Close;
        foreach (var (i, band) in Row.ranking.reward.Index())
        {
            var row = Instantiate(rankingRewardInfoPrefab, rankingRewardInfoPrefab.Node.Parent)!;
            ListEntrance.Show(row.Node, i);
            row.Initialize(band, eventData.NowRank, hasEnded, eventData.IsJoining);
            rankingRewardInfoUIs.Add(row);
        }
    }

    void SetInteractableAllReceiptButton() =>
        allReceiptButton.ButtonInteractable = !opener.IsRevivalNotOpen && eventData.AllCanGetHantRewardNum > 0;

    /// <summary>
    /// Single claims and the claim for all share this guard, so the same reward is not sent twice
    /// by quick taps, nor claimed while the dialog leaves.
    /// </summary>
    bool CanClaim => !isClosing && receipt is not { IsRunning: true };

    void OnReceiptButton(int page, PageReward reward)
    {
        if (CanClaim)
            receipt = StartRoutine(HuntRewardReceipt(page, reward));
    }

    void OnAllReceiptButton()
    {
        if (CanClaim && eventData.CanGetAllHantReward is { } all)
            receipt = StartRoutine(Receive(all));
    }

    IEnumerator HuntRewardReceipt(int page, PageReward reward) =>
        Receive([new() { page_no = page, reward_id = reward.hunt_event_reward_id }]);

    /// <summary>
    /// Order matters here: the event data is marked before anything is redrawn from it, and the
    /// rows must exist before they are stamped. A failed request ends the routine with nothing
    /// marked, so the rewards can be claimed again.
    /// </summary>
    IEnumerator Receive(Claim[] claims)
    {
        var api = new InfoReceiveHuntEventReward { post_data = { hunt_event_reward = claims } };
        yield return api.SendCovered();
        if (api.Status != Status.Success)
            yield break;
        var result = api.response_data.hunt_event_reward_result;
        // The answer came, but the claim was too late: a message is shown and neither rows nor
        // badges change.
        if (result.status == PeriodOver)
        {
            ModalManager.Open1Button(
                Size.S,
                "",
                LocalizeManager.Get("REWARD_CONFIRM_MODAL_EXCESS_PERIOD_REWARD_TEXT"),
                LocalizeManager.Get("REWARD_CONFIRM_MODAL_EXCESS_PERIOD_REWARD_OKBUTTON_TEXT"),
                null
            );
            yield break;
        }
        // Stamp and SendRewards need at least one claimed row. If none of the claims lies on the
        // shown page, the page of the first claim is opened and its rows are built.
        if (!Array.Exists(claims, claim => claim.page_no == nowActiveHantRewardPageNo))
            OnCommonHantRewardPageButton(claims[0].page_no);
        foreach (var claim in claims)
            UpdateIsGet(claim);
        SetInteractableAllReceiptButton();
        EventTopModalSetting.UpdateBadgeInfo();
        opener.BadgeChanged?.Invoke();
        yield return CardCutinController.Show(result.list.Select(given => given.card_result));
        // Claims on other pages have no row here, so this list can be shorter than the claims.
        var claimed = hantRewardInfoUIs.FindAll(row => Array.Exists(claims, claim => claim.reward_id == row.RewardID));
        yield return Stamp(claimed);
        SendRewards(result.list, claimed);
    }

    /// <summary>Lets all that was given rise, other pages' rewards too: each kind from a row that shows it, if there is one.</summary>
    static void SendRewards(LoginBonusResult.List[] given, List<HantRewardInfoUI> claimed)
    {
        // Counts are added up per item: 10 and 20 of the same item fly once, as 30. An item whose
        // row is not on this page starts from the last claimed row, so the list must not be empty.
        foreach (var kind in given.Where(reward => reward.item_id > 0).GroupBy(reward => reward.item_id))
        {
            var row = claimed.Find(row => row.Prize.ItemId == kind.Key) ?? claimed[^1];
            RewardFlight.Send(kind.Key, kind.Sum(reward => reward.get_count), row.icon.Node);
        }
        // A keepsake without a row of its own borrows none; a toast names it instead.
        foreach (var keepsake in given.Where(reward => reward.collection_id > 0))
            if (claimed.Find(row => row.Prize.CollectionId == keepsake.collection_id) is { } row)
                RewardFlight.Send(row.icon.Node);
            else
                ToastCommonManager.SetToastCommon(
                    LocalizeManager.Format("MISSION_RECEIVE_ITEM", CollectionIcons.TitleOf(keepsake.collection_id) ?? "")
                );
    }

    /// <summary>Brings the first of the claimed rows into view.</summary>
    IEnumerator Stamp(List<HantRewardInfoUI> claimed)
    {
        var content = hantRewardScrollViewRect.Content!;
        var first = hantRewardInfoUIs.IndexOf(claimed[0]);
        var (from, to) = (content.AnchoredPosition.Y, first * RowStep);
        // Scrolls only upwards. With a row step of 100 and the first claimed row at index 2,
        // content at 500 glides back to 200, while content at 150 stays where it is.
        if (from > to)
        {
            hantRewardScrollViewRect.StopMovement();
            yield return TweenFunc.Begin(Node, ScrollSeconds, share =>
                content.AnchoredPosition = new(0, float.Lerp(from, to, Curve.InOut.At(share)))
            );
        }
        // The stamps follow each other: the first at once, the second after .12 seconds, the third
        // after .24.
        foreach (var (i, row) in claimed.Index())
            row.Stamp(i * StampStepSeconds);
    }

    /// <summary>
    /// Looks the reward up on the claim's own page, which need not be the shown one. Only a reward
    /// with a card is reported to the analytics.
    /// </summary>
    void UpdateIsGet(Claim claim)
    {
        EventDataManager.SetHantItemIsGet(eventData.EventId, claim.page_no, claim.reward_id, true);
        var rewards = eventData.GetHantRewards(claim.page_no)?.page_reward ?? [];
        if (Array.Find(rewards, reward => reward.hunt_event_reward_id == claim.reward_id) is { card_id: > 0 } card)
            Analytics.GetCard(card.card_id);
    }
}
