namespace KITRA.SceneCardStory.Top;

using KITRA.Common;
using KITRA.SceneCardStory.Data;

/// <summary>The page of shelves below the tab bar.</summary>
public sealed class TabWindow : UIBase
{
    /// <summary>Positions in the tab bar; the catalogue's tabs lie between the two.</summary>
    public enum TabKind
    {
        Recommend = 0,
        Favorite = 14,
    }

    [Runtime]
    public Action<CardData>? OnSelectCard;

    [Runtime]
    public Action<SwipeScrollRect.SwipeDir>? OnSwipe;

    [Runtime]
    public Action? OnTop,
        OnTabOn,
        OnTabOff;
    public required TopScrollViewController scrollViewOrig;
    public required KITRA.Modal.Button buttonScrollTop;
    public required Text textNone,
        textFavoriteNone;

    readonly DoubleBuffer<TopScrollViewController> buffScrollView = new();

    public int CurrentViewTab { get; private set; }

    protected override void OnCreate()
    {
        buttonScrollTop.SetButtonListener(() => OnTop?.Invoke(), false);
        SlidingList.Double(scrollViewOrig, buffScrollView);
        foreach (var list in buffScrollView.Buffer)
        {
            list.OnSelect = card => OnSelectCard?.Invoke(card);
            if (SceneCardStory.IsInLesson)
                continue;
            list.OnSwipe = direction => OnSwipe?.Invoke(direction);
            list.OnTabOn = () => OnTabOn?.Invoke();
            list.OnTabOff = () => OnTabOff?.Invoke();
        }
    }

    /// <summary>Another tab slides in from that side; the same tab, or the first one shown, is filled in place.</summary>
    public void ChangeWindow(int current, int next, List<CardData> cards, int direction)
    {
        if (current >= 0 && current != next)
        {
            buffScrollView.Swap();
            SetActive(buffScrollView.Current, true);
            StartRoutine(SlidingList.MoveWindow(buffScrollView, direction));
        }
        buffScrollView.Current.SetItems(cards, next);
        CurrentViewTab = next;
        ShowEmptyText();
    }

    public void SetVisible(bool flag)
    {
        SetActive(buffScrollView.Current, flag);
        buttonScrollTop.Node.Active = flag;
        ShowEmptyText();
    }

    void ShowEmptyText()
    {
        var isEmpty = buffScrollView.Current is { ItemCount: 0, Node.Active: true };
        textNone.Node.Active = isEmpty && CurrentViewTab != (int)TabKind.Favorite;
        textFavoriteNone.Node.Active = isEmpty && CurrentViewTab == (int)TabKind.Favorite;
    }

    public IEnumerator ResetScrollPos() => buffScrollView.Current.ResetScrollPos();

    public CardView? TileOf(CardData card) => buffScrollView.Current.TileOf(card);

    public Node GetScrollTopRt() => buttonScrollTop.Node;

    public Node? GetLeftUpRt() => buffScrollView.Current.GetLeftUpRt();
}
