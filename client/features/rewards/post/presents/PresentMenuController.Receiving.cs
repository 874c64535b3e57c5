namespace KITRA.ScenePost.UI;

using KITRA.CardCutin;
using KITRA.Common;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneHome.UI;
using Analytics = KITRA.Util.Ad.Event.Manager;
using PresentData = KITRA.Data.PresentDataManager.PresentData;

// A chosen present is stamped lightly at once; what was in it comes with the server's answer.
public sealed partial class PresentMenuController
{
    const float HeaderFadeSeconds = .2f;

    public required HeaderUI header;
    public required Engine.Button skipButton;

    Routine? CutInCoroutine;
    bool isSkipped;

    bool IsCutInPlaying => CutInCoroutine is { IsRunning: true };

    /// <summary>Presents whose call has not been answered yet.</summary>
    readonly HashSet<PresentData> asked = [];

    void ReceivePresent(PresentBar bar) => StartRoutine(Receive([bar.Present]));

    void ReceiveAllPresent()
    {
        EndFirstGuideStep();
        var apId = ItemDataManager.GetsByItemType((int)ItemType.Ap)?.FirstOrDefault()?.ItemId;
        var presents = list.FindAll(present =>
            present.IsReceive && !(IsExceptAp && present.Data!.reward_item.Any(item => item.item_id == apId))
        );
        if (presents.Count > 0)
            StartRoutine(Receive(presents));
        else
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("POST_RECEIVE_ITEM_NOT_EXIST"));
    }

    IEnumerator Receive(List<PresentData> presents)
    {
        // A row that slides out can still be tapped.
        presents = presents.FindAll(present => list.Contains(present) && !asked.Contains(present));
        if (IsCutInPlaying || presents.Count == 0)
            yield break;
        if (presents.Exists(present => !present.IsReceive))
        {
            OpenExpiredDialog();
            yield break;
        }
        asked.UnionWith(presents);
        UpdateView();
        var api = new InfoGetPresent();
        api.post_data.present = [.. presents.Select(present => new InfoGetPresentRequest.Present { present_id = present.ID })];
        // Not below: leaving the box ends this routine.
        api.OnRequestFinish = call =>
        {
            if (call.Status == Status.Success)
                PresentDataManager.ReceivedPresents([.. presents]);
        };
        try
        {
            yield return api.Send(false);
        }
        finally
        {
            asked.ExceptWith(presents);
        }
        var isGiven = api.Status == Status.Success;
        if (isGiven)
        {
            SendRewards(presents);
            foreach (var present in presents)
                Remove(present)?.Leave();
        }
        UpdateView();
        if (isGiven)
            yield return ShowResult(api.response_data.present_result.list ?? []);
    }

    /// <summary>Lets what is no card fly from its row to its counter.</summary>
    void SendRewards(List<PresentData> presents)
    {
        var inView = presents.FindAll(present => bars.TryGetValue(present, out var bar) && bar.Node.Active);
        var items = presents.SelectMany(present => present.Data!.reward_item.Select(item => (Present: present, Item: item)));
        foreach (var kind in items.GroupBy(one => one.Item.item_id))
        {
            var tiles = kind.Select(one => one.Present).Intersect(inView).Select(present => bars[present].Tile);
            RewardFlight.Send(kind.Key, kind.Sum(one => one.Item.count), [.. tiles]);
        }
        foreach (var present in inView.Where(present => present.Data!.reward_collection.Length > 0))
            RewardFlight.Send(bars[present].Tile);
    }

    IEnumerator ShowResult(PresentResult.List[] results)
    {
        postman.HandOver();
        CardResult[] cards = [.. results.Select(result => result.card_result).Where(card => card.card_id > 0)];
        foreach (var card in cards)
            Analytics.GetCard(card.card_id);
        if (cards.Length > 0)
        {
            yield return RewardFlight.Finish();
            yield return Wait.While(() => IsCutInPlaying);
            yield return PlayCutInCardResult(cards);
        }
        Tutorial27_1_1();
    }

    IEnumerator PlayCutInCardResult(CardResult[] cards)
    {
        SetCutInMode(true);
        isSkipped = false;
        CutInCoroutine = StartRoutine(CardCutinController.Show(cards));
        // After the start, so that it lies above the cut-in's own back action.
        BackButtonManager.SetBackAction(SkipCutIn);
        SetButtonListener(skipButton, SkipCutIn, true);
        try
        {
            // The page's header comes back while the last card fades, or "Skip" would stand alone over the page.
            yield return Wait.While(() => IsCutInPlaying && !CardCutinController.IsCovering);
            yield return Wait.While(() => CardCutinController.IsCovering);
            SetCutInMode(false);
            yield return Wait.While(() => IsCutInPlaying);
        }
        finally
        {
            if (BackButtonManager.IsExistInstance)
                BackButtonManager.DelItemBackAction(SkipCutIn);
        }
        if (!isSkipped)
            yield break;
        // The message takes a place that is free on this page.
        yield return Wait.Seconds(CardCutinController.FadeSeconds);
        ToastCommonManager.SetToastCommon(LocalizeManager.Format("MISSION_RECEIVE_ITEM", NamesOf(cards)));
    }

    void SkipCutIn()
    {
        SePlayer.PlaySE(SeId.Select, false);
        isSkipped = true;
        CutInCoroutine?.Stop();
    }

    /// <summary>What the first card brought, and how many there are beside it.</summary>
    static string NamesOf(CardResult[] cards) =>
        RewardCards.ReceivedName(cards[0]) + (cards.Length > 1 ? $" +{cards.Length - 1}" : "");

    void SetCutInMode(bool isOn)
    {
        Show(skipButton.Node, isOn);
        Show(header.Node, !isOn);
        PhoneUIManager.Instance?.IsActiveUI = !isOn;
    }

    static void Show(Node node, bool isOn)
    {
        if (!node.Active)
            node.Need<Group>().Alpha = 0;
        node.Active = true;
        Tween.Fade(node, isOn ? 1 : 0, HeaderFadeSeconds).OnFinished(() => node.Active = isOn);
    }

    void OpenExpiredDialog()
    {
        Analytics.CrashlyticsLogException(
            new InvalidOperationException("[KITRA.ScenePost.UI.PresentMenuController] プレゼントの受け取り可能期間が過ぎています")
        );
        ModalManager.Open1Button(
            Size.M,
            LocalizeManager.Get("POST_MODAL_EXPRIED_PRESENT_TITLE"),
            LocalizeManager.Get("POST_MODAL_EXPRIED_PRESENT_TEXT"),
            LocalizeManager.Get("POST_MODAL_EXPRIED_PRESENT_BUTTON"),
            RemoveExpriedPresents
        );
    }
}
