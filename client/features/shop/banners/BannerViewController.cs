/*
 * Builds the banner carousel and keeps its dots in step. Init fills InfiniteScroll with items and
 * PageViewController with one dot per banner; when a drag ends, CenterOnChild reports the centred
 * item, which is mapped back to a banner to light its dot.
 */
namespace KITRA.Shop;

using KITRA.Network.Response;
using KITRA.Shop.UI;

/// <summary>The endless carousel of banners on the special tab, with its page dots.</summary>
public sealed class BannerViewController : UIBase
{
    /// <summary>Three banners are in view at once, so two are each shown twice.</summary>
    const int LeastItems = 3;

    public required ScrollView scrollRect;
    public required CenterOnChild centerOnChild;
    public required InfiniteScroll infiniteScroll;
    public required PageViewController pageView;
    MasterBanner.List[] shown = [];

    public void Init(MasterBanner.List[] banners, Action<int> onClick)
    {
        SetActive(this, banners.Length > 0);
        // An unchanged list keeps its items and the page the player is on.
        if (banners.SequenceEqual(shown) || !infiniteScroll.Exists() || !centerOnChild.Exists())
            return;
        shown = banners;
        var canSwipe = banners.Length > 1;
        scrollRect.Enabled = canSwipe;
        centerOnChild.Enabled = canSwipe;
        infiniteScroll.Clear();
        pageView.Clear();
        // Two banners make four items showing banners 0, 1, 0, 1, so item 3 lights dot 1. A single
        // banner stays one item and cannot be swiped.
        var itemCount = canSwipe && banners.Length < LeastItems ? 2 * banners.Length : banners.Length;
        for (var i = 0; i < itemCount; i++)
            infiniteScroll.AddItem(i)?.Get<BannerUI>()?.Init(banners[i % banners.Length], onClick);
        foreach (var _ in banners)
            pageView.AddIcon();
        centerOnChild.OnCenterIndex = index => pageView.SetPage(index % banners.Length);
        ResetPosition();
    }

    /// <summary>Back to the first banner.</summary>
    public void ResetPosition()
    {
        // The target page and the offset must be reset together, or CenterOnChild would glide back
        // to the old page. Neither call reports a centred item, so the dot is set by hand.
        centerOnChild.ResetTargetPosition();
        infiniteScroll.ResetPosition();
        pageView.SetPage(0);
    }
}

/// <summary>The dots under the carousel.</summary>
public sealed class PageViewController : UIBase
{
    public required PageUI pageIconObj;
    readonly List<PageUI> pageIcons = [];

    public void AddIcon()
    {
        if (Instantiate(pageIconObj, Node) is not { } dot)
            return;
        SetActive(dot, true);
        pageIcons.Add(dot);
    }

    public void SetPage(int index)
    {
        // An index without a dot turns all of them off.
        for (var i = 0; i < pageIcons.Count; i++)
            pageIcons[i].IsOn = i == index;
    }

    public void Clear()
    {
        foreach (var dot in pageIcons)
            dot.Node.Destroy();
        pageIcons.Clear();
    }
}
