namespace KITRA.SceneTouch;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Tutorial;

/// <summary>The server calls of a visit.</summary>
public static class APIManager
{
    /// <summary>The latest touch report. The queue works in order, so waiting for it waits for all earlier ones.</summary>
    public static Base.Operation? LastSuggestionTouchOpe { get; private set; }

    /// <summary>The server has refused a call of this visit, so it has given nothing for it.</summary>
    public static bool IsRefused { get; private set; }

    public static void Reset()
    {
        LastSuggestionTouchOpe = null;
        IsRefused = false;
    }

    public static IEnumerator TouchSuggestionStart(int suggestionID)
    {
        var api = new SuggestionStart();
        api.post_data.suggestion_id = suggestionID;
        yield return api.Send(false);
        IsRefused = api.Status != Status.Success;
        if (api.response_data.guerilla_sale.list is { Length: > 0 })
            SceneTouch.Option.SetGuerillaSales([
                .. from sale in GuerillaSaleDataManager.sales
                where sale.Data != null && sale.SaleType == (int)SaleType.Suggestion
                select sale.Data,
            ]);
    }

    /// <summary>Reports one action without waiting. The lesson's last action also moves the tutorial on.</summary>
    public static void TouchSuggestionInput(
        int suggestionID,
        int inputType,
        int parts_type,
        int itemID,
        string motion,
        int ll,
        bool bNextTutorialStep
    )
    {
        var api = new SuggestionTouch
        {
            post_data =
            {
                suggestion_id = suggestionID,
                input_type = inputType,
                parts_type = parts_type,
                item_id = itemID,
                motion = motion,
                ll = ll,
            },
            OnRequestFinish = static call => IsRefused |= call.Status != Status.Success,
        };
        if (bNextTutorialStep)
        {
            api.post_data.tutorial_type = (int)TutorialType.Prologue;
            api.post_data.tutorial_step = (int)TutorialStep.CardStory;
        }
        LastSuggestionTouchOpe = api.Send(false);
    }

    public static IEnumerator WaitLastSuggestionTouch()
    {
        if (LastSuggestionTouchOpe == null)
            yield break;
        LoadingManager.SetSimpleLoading(true);
        yield return LastSuggestionTouchOpe;
        LoadingManager.SetSimpleLoading(false);
        LastSuggestionTouchOpe = null;
    }

    public static IEnumerator TouchSuggestionRetire(int suggestionID)
    {
        var api = new SuggestionRetire();
        api.post_data.suggestion_id = suggestionID;
        yield return api.Send(false);
    }
}
