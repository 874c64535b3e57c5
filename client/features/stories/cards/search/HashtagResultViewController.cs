namespace KITRA.SceneCardStory.Hashtag;

using global::UI;
using KITRA.SceneCardStory.Top;
using VemraUtil.Animation;

/// <summary>The shelves of the cards that a search has found.</summary>
public sealed class HashtagResultViewController : CardGroupList
{
    [Runtime]
    public Action? OnSort,
        OnTop;
    public required AnimationInOut AnmInOut;
    public required TextButton buttonSortFilter;
    public required KITRA.Modal.Button buttonTop;
    public required Text textNone;

    CardOrder order = new();

    public int CardCount => order.groups.Sum(group => group.cards.Count(card => card != null));

    public void Init(CardOrder found)
    {
        order = found;
        buttonSortFilter.Init(CardOrder.GetSortText(CardOrder.CurrentSortType), () => OnSort?.Invoke());
        buttonTop.SetButtonListener(() => OnTop?.Invoke(), false);
        UpdateList();
    }

    public void UpdateList()
    {
        Show(order.groups);
        textNone.Node.Active = order.groups.Count == 0;
    }

    /// <summary>Gives way to the details, which bring their own button to the top.</summary>
    public void SetCovered(bool isCovered, bool bImmediate)
    {
        buttonTop.Node.Active = !isCovered;
        if (isCovered)
            AnmInOut.Out(null, bImmediate);
        else
            AnmInOut.In(null, bImmediate);
    }
}
