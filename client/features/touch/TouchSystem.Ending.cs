namespace KITRA.SceneTouch;

using KITRA.Network.Response;
using KITRA.SceneTouch.ReAction;
using KITRA.SceneTouch.UI;
using static KITRA.SceneTouch.ReAction.ReActionSystem;

// Presents, closing words and the result.
public sealed partial class TouchSystem
{
    /// <summary>The last reaction has announced a present.</summary>
    public static bool IsReturnPresent
    {
        get => Character?.IsReturnPresent ?? false;
        set => Character?.IsReturnPresent = value;
    }

    static SuggestionResult? LastResult => ResponseCache.SuggestionTouch?.suggestion_result;

    /// <summary>Whether the server gave a present for the whole visit; if so, the character now holds it.</summary>
    public static bool IsCreateReturnPresent()
    {
        if (LastResult?.last_present is not { } present || (present.rewaid_item_id == 0 && present.card_result.card_id == 0))
            return false;
        var card = present.card_result is { result_type: not 0, card_id: not 0 } ? present.card_result : null;
        var speech = GetWordsAndMotions(present.word_code) ?? WordsAndMotions.None;
        // One copy of a card too many has turned into an item.
        Character?.ReturnPresent = card?.item is [var item, ..]
            ? new(item.id, item.count, null, speech)
            : new(present.rewaid_item_id, present.reward_count, card, speech);
        return true;
    }

    /// <summary>Brings the box with the character's present in, and queues the words that go with it.</summary>
    public static IEnumerator CreateReturnPresent()
    {
        if (Character?.ReturnPresent is not { } present || TouchUI.Instance is not { } screen)
            yield break;
        var isIconLoaded = present.card != null;
        if (present.card != null)
            screen.CreateReturnPresentItem(present.card);
        else
            screen.CreateReturnPresentItem(ItemDataManager.Get(present.returnPresentID), present.itemCount, () =>
                isIconLoaded = true
            );
        yield return Wait.Until(() => isIconLoaded);
        StartCoroutineByInstance(screen.PlayAppearPresentAnimation());
        Say(Character.ReturnPresentReaction().speech);
        TouchSoundSystem.PlaySE(SeId.VisitPresent);
    }

    public static void InitReturnPresentInfo()
    {
        Character?.ReturnPresent = null;
        IsReturnPresent = false;
    }

    public static void SetEndReactionWordAndMotion()
    {
        // A record that the server left out arrives empty.
        if (LastResult?.finish_result.word_code is not { Length: > 0 } code)
            return;
        Say(GetEndReAction(code).speech);
        TouchSoundSystem.PlaySE(
            NowInputTableType switch
            {
                InputTableType.BAD => SeId.VisitEndBad,
                InputTableType.NORMAL => SeId.VisitEndNormal,
                _ => SeId.VisitEndGood,
            }
        );
    }

    public static void CheckMinusTotalRelationPoint() => Instance.totalRelationPoint = Math.Max(0, TotalRelationPoint);

    /// <summary>Leaves the visit's mood for home, where the character's next words depend on it.</summary>
    public static void AddBondParams() => KITRA.PlayParameter.PlayParameter.SkinshipResult = NowInputTableType;
}
