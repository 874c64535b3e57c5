namespace KITRA.SceneQuest.UI;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using User = KITRA.Network.Response.User;

/// <summary>Asks for a review of the game after the first clear of certain parts, until the player has agreed once.</summary>
public sealed class ModalReview : StorePageModal
{
    /// <summary>The first and the last duel of the second chapter, then the last ones of the next two.</summary>
    static readonly int[] reviewPartIds = [12102, 12108, 13108, 14108];

    public required Modal.Button buttonLater;
    public required Modal.Button buttonOk;
    bool isAnswered;

    static User.List? LoginUser => ResponseCache.UserLogin?.user.list?.FirstOrDefault();

    /// <summary>A server without a store's address has nowhere to send the player.</summary>
    public static bool IsNeedReview(int partId) =>
        IsStorePage(ServerSettingManager.StoreUrl) && LoginUser is { is_review: 0 } && reviewPartIds.Contains(partId);

    protected override void OnCreate()
    {
        base.OnCreate();
        textSentence.Value = LocalizeManager.Get("QUEST_REVIEWMODAL_TEXT");
        buttonLater.Init(LocalizeManager.Get("QUEST_REVIEWMODAL_LATER"), OnLater);
        buttonOk.Init(LocalizeManager.Get("QUEST_REVIEWMODAL_ANSWER"), () => Answer(OnOk()));
    }

    protected override void OnBackButton() => OnLater();

    void OnLater() => Answer(Close());

    void Answer(IEnumerator answer)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        StartRoutine(answer);
    }

    IEnumerator OnOk()
    {
        yield return CallViewReviewAPI();
        OpenStorePage(ServerSettingManager.StoreUrl);
        yield return Close();
    }

    static IEnumerator CallViewReviewAPI()
    {
        // Noted first: even if the call fails, the player is not asked again in this session.
        if (LoginUser is { } user)
            user.is_review = 1;
        yield return new InfoViewReview().SendCovered();
    }
}
