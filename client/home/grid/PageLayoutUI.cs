namespace KITRA.SceneHome.UI.EventList;

/// <summary>The row of page marks; a tap on one asks for its page.</summary>
public sealed class PageLayoutUI : UIBase
{
    public required Page pagePrefab;

    readonly List<Page> list = [];

    public Action<int>? OnSelect { get; set; }

    public void SetPageLayout(int pageNum, int prevPage)
    {
        foreach (var old in list)
            old.Node.Destroy();
        list.Clear();
        foreach (var index in Enumerable.Range(0, pageNum))
        {
            if (Instantiate(pagePrefab, Node) is not { } mark)
                break;
            mark.Node.Name = $"Page{index + 1}";
            mark.IsCurrent = index == prevPage;
            SetButtonListener(mark.Node.Get<Button>(), () =>
            {
                SePlayer.PlaySE(SeId.Select, false);
                OnSelect?.Invoke(index);
            });
            SetActive(mark, true);
            list.Add(mark);
        }
    }

    public void SetPrevPage(int prevPage)
    {
        if (prevPage >= list.Count)
            return;
        for (var i = 0; i < list.Count; i++)
            list[i].IsCurrent = i == prevPage;
    }
}

/// <summary>One page mark.</summary>
public sealed class Page : UIBase
{
    public required Picture OnPageMark;

    public bool IsCurrent
    {
        set => OnPageMark.Node.Active = value;
    }
}
