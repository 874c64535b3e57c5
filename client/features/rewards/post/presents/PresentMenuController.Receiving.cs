namespace KITRA.ScenePost.UI;

using System.Collections;
using Engine;
using KITRA.CardCutin;
using KITRA.Common;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Util.Sound;
using Analytics = KITRA.Util.Ad.Event.Manager;
using Launcher = KITRA.Launcher.Launcher;
using PresentData = KITRA.Data.PresentDataManager.PresentData;

// Receiving shows its result at once, without waiting for the server.
public sealed partial class PresentMenuController
{
    public HeaderUI? header;
    public Engine.Button? skipButton;

    Routine? CutInCoroutine;

    bool IsCutInPlaying => CutInCoroutine is { IsRunning: true };

    void ReceivePresent(PresentBar bar) => StartRoutine(ReceivePresentProc(bar));

    void ReceiveAllPresent() => StartRoutine(ReceiveAllPresentProc());

    IEnumerator ReceivePresentProc(PresentBar bar)
    {
        // A row that slides out can still be tapped.
        if (list.Contains(bar.Present))
            yield return Receive([bar.Present]);
    }

    IEnumerator ReceiveAllPresentProc()
    {
        EndFirstGuideStep();
        var apId = ItemDataManager.GetsByItemType((int)ItemType.Ap)?.FirstOrDefault()?.ItemId;
        var presents = list.FindAll(present =>
            present.IsReceive && !(IsExceptAp && present.Data!.reward_item.Any(item => item.item_id == apId))
        );
        if (presents.Count > 0)
            yield return Receive(presents);
        else
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("POST_RECEIVE_ITEM_NOT_EXIST"));
    }

    IEnumerator Receive(List<PresentData> presents)
    {
        if (IsCutInPlaying)
            yield break;
        if (presents.Exists(present => !present.IsReceive))
        {
            OpenExpiredDialog();
            yield break;
        }
        CallReceivePresentApi([.. presents]);
        foreach (var present in presents)
            Remove(present)?.Leave();
        postman?.HandOver();
        UpdateView();
        yield return ReceivedPresentProc();
    }

    static void CallReceivePresentApi(PresentData[] presents)
    {
        var api = new InfoGetPresent();
        api.post_data.present = [.. presents.Select(present => new InfoGetPresent.Present { present_id = present.ID })];
        var answered = api.Send(false);
        PresentResultManager.CreateResponse(presents);
        PresentDataManager.ReceivedPresents(presents);
        ModalManager.StartCoroutineByInstance(TakeBackIfRefused(api, answered, PresentResultManager.GetResultCardOnly()));
    }

    /// <summary>What was shown stays shown, but the album must not keep cards that the server has not handed out.</summary>
    static IEnumerator TakeBackIfRefused(InfoGetPresent api, IOperation answered, List<PresentResultManager.PresentResult> cards)
    {
        yield return answered;
        if (api.Status != Status.Success)
            foreach (var card in cards)
                card.Data!.card_result.TakeBack();
    }

    IEnumerator ReceivedPresentProc()
    {
        CardResult[] cards = [.. PresentResultManager.GetResultCardOnly().Select(result => result.Data!.card_result)];
        foreach (var card in cards)
            Analytics.GetCard(card.card_id);
        if (cards.Length > 0)
            yield return PlayCutInCardResult(cards);
        if (PresentResultManager.results is [var only])
            ToastCommonManager.SetToastCommon(ReceivedMessage(only));
        else if (PresentResultManager.results.Count > 1)
            ToastCommonManager.SetToastCommon(
                LocalizeManager.Get(IsExceptAp ? "POST_RECEIVE_EXCLUDE_AP_ALL_ITEM" : "POST_RECEIVE_ALL_ITEM")
            );
        Tutorial27_1_1();
    }

    static string ReceivedMessage(PresentResultManager.PresentResult result)
    {
        var name = result.Data switch
        {
            { card_result: { card_id: > 0 } card } => RewardCards.NameOf(card.card_id, card.card_type),
            { reward_item: [var item, ..] } => ResponseCache.GetMasterItem(item.item_id)?.title,
            { reward_collection: [var entry, ..] } => ResponseCache.GetMasterCollection(entry.collection_id)?.title,
            _ => null,
        };
        return LocalizeManager.Format("POST_RECEIVE_ITEM", name);
    }

    IEnumerator PlayCutInCardResult(CardResult[] cards)
    {
        SetCutInMode(true);
        CutInCoroutine = StartRoutine(CardCutinController.Proc(cards, null, false));
        // After the start, so that it lies above the cut-in's own back action.
        BackButtonManager.SetBackAction(SkipCutIn);
        SetButtonListener(skipButton, SkipCutIn, true);
        try
        {
            yield return Wait.While(() => IsCutInPlaying);
        }
        finally
        {
            if (BackButtonManager.IsExistInstance)
                BackButtonManager.DelItemBackAction(SkipCutIn);
        }
        SetCutInMode(false);
    }

    void SkipCutIn()
    {
        SePlayer.PlaySE(SeId.Select, false);
        CutInCoroutine?.Stop();
    }

    void SetCutInMode(bool isOn)
    {
        SetActive(skipButton, isOn);
        SetActive(header, !isOn);
        Launcher.Enable = !isOn;
        PhoneUIManager.Instance?.IsActiveUI = !isOn;
        NoticeWidManager.SetEnableNoticeToastImmediate(!isOn, false);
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
