namespace KITRA.SceneHome.UI;

using KITRA.SceneHome.UI.EventList;

/// <summary>The pages of the app grid. At rest only the current one is shown, and nothing is clipped, so an icon can be carried out.</summary>
public sealed class AppScrollRect : PageScroll
{
    const float PageGap = 100;

    /// <summary>Home reopens on the page that was shown last.</summary>
    static int lastPageIndex;

    public required PageLayoutUI pageLayout;
    public required ClipMask mask;

    List<AppGridUI> objs = [];
    bool isAtRest;
    int pageBeforeDrag;

    public int CurrentPageIndex => PageIndex;

    /// <summary>One swipe turns one page, however far the finger goes.</summary>
    protected override int FlickFrom => pageBeforeDrag;

    public static void ResetValue() => lastPageIndex = 0;

    public IEnumerator Init(List<AppGridUI> pages)
    {
        objs = [.. pages];
        PageMax = pages.Count;
        pageWidth = pages.Count > 0 ? pages[0].Rect.Width + PageGap : 0;
        foreach (var (index, page) in pages.Index())
        {
            page.Rect.AnchoredPosition = new(index * pageWidth, 0);
            foreach (var icon in page.Icons)
                icon.AppScroll = this;
        }
        pageChangedAction = index =>
        {
            lastPageIndex = index;
            pageLayout.SetPrevPage(index);
        };
        pageLayout.OnSelect = TurnTo;
        pageLayout.SetPageLayout(PageMax, 0);
        Jump(lastPageIndex);
        yield break;
    }

    /// <param name="pageNoSave">Does not remember the page for the next visit.</param>
    public void Move(int index, bool pageNoSave)
    {
        PageIndex = index;
        if (!pageNoSave)
            lastPageIndex = PageIndex;
        pageLayout.SetPrevPage(PageIndex);
    }

    /// <summary>Shows a page at once.</summary>
    public void Jump(int index)
    {
        Move(index, true);
        SnapToPage();
        ShowPages(atRest: true);
    }

    public override void OnBeginDrag(PointerEvent e)
    {
        pageBeforeDrag = PageIndex;
        base.OnBeginDrag(e);
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (isAtRest != IsPageMoveFinished)
            ShowPages(IsPageMoveFinished);
    }

    void ShowPages(bool atRest)
    {
        isAtRest = atRest;
        mask.Enabled = !atRest;
        for (var i = 0; i < objs.Count; i++)
            BehaviourBase.SetActive(objs[i], !atRest || i == PageIndex);
    }
}
