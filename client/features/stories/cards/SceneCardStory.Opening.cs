namespace KITRA.SceneCardStory;

using KITRA.Common;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneCardStory.Data;
using KITRA.Shop;
using VemraUtil;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;

// Opens a story: its terms, its price, the call, and the way into the story player.
public sealed partial class SceneCardStory
{
    public required Detail.FlyingKey flyingKey;

    Routine? selecting;

    /// <summary>A story begins, and this screen gives way to it.</summary>
    static bool IsLeavingForStory => ResumeData.data != null;

    /// <param name="sequenceData">The step to come back to after the story.</param>
    public void SelectStory(CardData cardData, int index, ResumeData.SequenceData sequenceData)
    {
        if (selecting is not { IsRunning: true })
            selecting = StartRoutine(_SelectStory(cardData, index, sequenceData));
    }

    IEnumerator _SelectStory(CardData cardData, int index, ResumeData.SequenceData sequenceData)
    {
        if (cardData.Story(index) is not { } story)
            yield break;
        if (story.is_get == 0)
        {
            if (index == 0 ? !cardData.IsOpenable1() : cardData.MasterStory(index) is { AreBondsReached: false })
            {
                yield return OpenUnlockInfoModal(cardData, index);
                UpdateCosts();
                yield break;
            }
            var isCancelled = false;
            if (index > 0)
                yield return OpenBuyModal(cardData, index, () => isCancelled = true);
            if (isCancelled)
                topVC.UpdateDetailCostNum(cardData, index);
            else
                yield return Unlock(story);
            if (index > 0 && story.is_get != 0)
                yield return FlyKey(cardData, index);
            UpdateCosts();
        }
        if (story.is_get != 0)
            yield return Play(story, sequenceData);
    }

    void UpdateCosts()
    {
        topVC.UpdateDetailCostNumAll();
        hashtagVC.detailVC.UpdateCostNumAll();
    }

    /// <summary>A key flies from the counter to the price that it has paid.</summary>
    IEnumerator FlyKey(CardData card, int index)
    {
        if ((hashtagVC.detailVC.RowOf(card) ?? topVC.RowOf(card))?.messageBars[index] is not { } bar)
            yield break;
        using (new Hold(Off.Input))
        {
            yield return flyingKey.Fly(key.imageIcon!.Node, bar.goCostRoot);
            bar.UpdateCostNum();
            yield return flyingKey.Turn();
        }
    }

    static IEnumerator Unlock(CardStory.List.Story story)
    {
        var api = new ScenarioOpen { post_data = { scenario_id = story.scenario_id } };
        yield return api.SendCovered(QueueType.SyncQueue);
        if (api.Status == Status.Success)
            story.is_get = 1;
    }

    IEnumerator Play(CardStory.List.Story story, ResumeData.SequenceData sequenceData)
    {
        if (ResponseCache.GetMasterScenario(story.scenario_id) == null)
        {
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("CARDSTORY_UNAVAILABLE"));
            yield break;
        }
        EventSystemInstance.Enabled = false;
        ResumeData.data = PlaceOf(sequenceData);
        yield return LoadingManager.SetScreenCaptureLoading(false);
        Launcher.Enable = false;
        Adv.Manager.PlayWithScene(story.scenario_id, SceneId.SceneCardStory, false);
        story.is_read = 1;
        foreach (var card in CardStoryData.All().Where(card => card.responseCard.story?.Contains(story) == true))
            card.responseCard.is_new = card.responseCard.story!.Any(one => one is { is_get: not 0, is_read: 0 }) ? 1 : 0;
    }

    /// <summary>Asks for the price, or offers keys. The story is to be opened unless <paramref name="onCancel"/> runs.</summary>
    static IEnumerator OpenBuyModal(CardData cardData, int storyIndex, Action onCancel)
    {
        var isAgreed = false;
        var cost = cardData.MasterStory(storyIndex)?.cost_item_count;
        if (cost <= CardStoryData.Keys)
        {
            var answer = ModalManager.Ask(
                Size.M,
                "",
                LocalizeManager.Format("CARDSTORY_CONFIRM_TEXT", cost, CardStoryData.Keys),
                LocalizeManager.Get("CARDSTORY_CONFIRM_CANCEL"),
                LocalizeManager.Get("CARDSTORY_CONFIRM_OK"),
                mustBeMeant: true
            );
            yield return answer;
            isAgreed = answer.Result<bool>();
        }
        else if (cost != null)
            yield return OfferKeys(cost.Value - CardStoryData.Keys);
        if (!isAgreed)
            onCancel();
    }

    /// <summary>Offers the smallest pack that is enough, or else the largest.</summary>
    static IEnumerator OfferKeys(int shortfall)
    {
        const int keys = (int)ItemType.CardStory;
        yield return KITRA.Shop.ApiManager.EnsureShopList();
        var offers = (ResponseCache.MetaGetData?.master_shop.GetLineupByItemType(keys, false) ?? [])
            .Select(row => (Row: row, Count: ShopDataManager.GetLineup(row.lineup_id)?.Data?.GetRewardCount(keys) ?? 0))
            .Where(offer => offer.Count > 0)
            .OrderBy(offer => offer.Count)
            .ToList();
        if (offers.Count == 0)
        {
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("CARDSTORY_DETAIL_SHORTAGE_KEY"));
            yield break;
        }
        var chosen = offers.FirstOrDefault(offer => offer.Count >= shortfall, offers[^1]);
        var purchase = Purchase.Of(chosen.Row);
        purchase.Reason = LocalizeManager.Format("CARDSTORY_KEYS_MISSING", shortfall);
        // It goes on when this screen gives way to the shop.
        yield return SceneManager.StartCoroutineByInstance(purchase.Run());
    }

    IEnumerator OpenUnlockInfoModal(CardData cardData, int index)
    {
        unlockInfoModal.OnHowToGet = cardId => StartRoutine(OnHowToGet(cardId));
        unlockInfoModal.Node.Active = true;
        modalHeader.SetHomeVisible(false);
        modalHeader.SetCurrencyVisible(CurrencyType.Billing, true);
        return unlockInfoModal.Open(cardData, index);
    }

    IEnumerator OnHowToGet(int cardId)
    {
        yield return TargetAccessManager.WaitRequest(SceneType.CardStory, null);
        yield return ModalManager.OpenHowToGetCard(
            cardId,
            TargetAccessManager.Get(SceneType.CardStory),
            goCardStoryRoot,
            1,
            false,
            null
        );
    }

    /// <summary>Refreshes the how-to-get dialogs after another app has closed, or closes them if the player owns the card by now.</summary>
    static IEnumerator UpdateHowToGet()
    {
        static T? Last<T>()
            where T : Component =>
            ModalManager
                .ObjectList.Where(node => node.Exists())
                .Select(node => node.Get<T>())
                .LastOrDefault(dialog => dialog != null);

        var card = Last<ModalHowToGetCard>();
        var scraps = Last<SceneContacts.ConfirmationFragmentModal>();
        if (card?.Controller is { } wanted && CardStoryData.Owns(wanted.CardId))
        {
            card.Node.Destroy();
            scraps?.Node.Destroy();
        }
        else if (card != null || scraps != null)
        {
            yield return TargetAccessManager.WaitRequest(SceneType.CardStory, null);
            card?.Controller?.UpdateView(TargetAccessManager.Get(SceneType.CardStory));
            scraps?.UpdateView(TargetAccessManager.Get(SceneType.CardStory));
        }
    }
}
