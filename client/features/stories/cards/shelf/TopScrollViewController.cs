namespace KITRA.SceneCardStory.Top;

using KITRA.SceneCardStory.Data;

/// <summary>The shelves of one tab. It tells when they have been scrolled far enough for the tab bar to make room.</summary>
public sealed class TopScrollViewController : CardGroupList
{
    const float TabOffContentY = 112;

    [Runtime]
    public Action? OnTabOn,
        OnTabOff;

    bool isPastLine;

    public int ItemCount { get; private set; }

    public void SetItems(List<CardData> cards, int tab)
    {
        var order = new CardOrder();
        order.SetOrder(cards, tab, "");
        ItemCount = order.groups.Count;
        Show(order.groups);
    }

    protected override void OnFrame()
    {
        if (scrollRect.IsDragging || isPastLine == scrollRect.Content!.AnchoredPosition.Y > TabOffContentY)
            return;
        isPastLine = !isPastLine;
        (isPastLine ? OnTabOff : OnTabOn)?.Invoke();
    }
}
