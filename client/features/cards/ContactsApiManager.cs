namespace KITRA.SceneContacts;

using KITRA.Common.Loading;
using KITRA.Network.Api;

/// <summary>The card calls. A routine's outcome is true only if its call succeeded.</summary>
public static class ContactsApiManager
{
    static CardGetTree? cardGetTreeApi;

    public static IEnumerator CardGet(bool isLoadingView) =>
        Covered(CardDataManager.CallCardGet(QueueType.SyncQueue), isLoadingView);

    public static IEnumerator CardGetTree(int cardId, bool isLoadingView)
    {
        cardGetTreeApi = new() { post_data = { card_id = cardId } };
        return Send(cardGetTreeApi, isLoadingView);
    }

    public static void CardGetTreeCancel() => cardGetTreeApi?.Cancel();

    public static IEnumerator CardSelect(int cardId) =>
        Send(new CardSelect { post_data = { card_id = cardId }, IsDisplayModalIfFailed = false });

    public static IEnumerator CardSetImage(int cardId, int imageNo) =>
        Send(new CardSetImage { post_data = { card_id = cardId, image_no = imageNo }, IsDisplayModalIfFailed = false });

    public static IEnumerator CardUpLv(int cardId, int lv_count, int currentVozedNum, int needVozed, int exp, int expUpSc)
    {
        var api = new CardUpLv { post_data = { card_id = cardId, lv_count = lv_count } };
        api.post_data.debug_text = $"currentVozedNum={currentVozedNum}, needVozed={needVozed}, exp={exp}, expUpSc={expUpSc}";
        return Send(api);
    }

    public static IEnumerator CardComposeFragment(int cardId) =>
        Send(new CardComposeFragment { post_data = { card_id = cardId } });

    public static IEnumerator Send(Base api, bool isLoadingView = true, QueueType queue = QueueType.Sync)
    {
        yield return Covered(api.Send(queue), isLoadingView);
        yield return api.Status == Status.Success ? Outcome.True : Outcome.False;
    }

    /// <summary>Waits for something behind the loading overlay.</summary>
    public static IEnumerator Covered(object awaited, bool isLoadingView = true)
    {
        if (isLoadingView)
            LoadingManager.SetSimpleLoading(true);
        try
        {
            yield return awaited;
        }
        finally
        {
            if (isLoadingView)
                LoadingManager.SetSimpleLoading(false);
        }
    }
}
