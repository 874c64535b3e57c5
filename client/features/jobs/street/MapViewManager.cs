namespace KITRA.SceneJOBS.UI;

using System.Numerics;
using KITRA.Common;
using KITRA.SceneJOBS.UI.OutSideShop;
using KITRA.SceneJOBS.UI.ShopMark;

/// <summary>The street: gives each shop its job, scrolls to shops and shows the arrows at the edges.</summary>
public sealed class MapViewManager : UIBase
{
    /// <summary>Share of the scrolled way by which the town behind the shops stays back.</summary>
    const float BackdropLag = .45f;

    const float ArrowStep = 936,
        ArrowSeconds = .45f,
        BubbleInterval = .04f;

    public required ScrollView scroll;
    public required Node backdrop;
    public required Button animArrowL,
        animArrowR;
    public required OutSideShopInfoManager outSide;
    public List<ShopMarkUI> shopObjs = [];

    Routine? gliding;
    float arrowTarget;

    public static MapViewManager? Instance => SceneJOBS.Instance?.mapViewManager;

    /// <summary>How far the street reaches beyond the view; it changes with the window.</summary>
    float ScrollSize => Math.Max(1, scroll.Content!.Size.X - scroll.Viewport.Size.X);

    protected override void OnCreate()
    {
        SetButtonListener(animArrowL, () => Step(-1));
        SetButtonListener(animArrowR, () => Step(1));
    }

    // Not on the change event, which comes a frame late: the town would shake against the shops.
    protected override void OnLateFrame() => UpdateScroll();

    public void Initialize()
    {
        foreach (var (row, shop) in (ResponseCache.MetaGetData?.GetMasterJobs() ?? []).Zip(shopObjs))
            shop.Initialize(row);
        foreach (var (left, right) in shopObjs.Zip(shopObjs.Skip(1)))
        {
            left.shopInfo.right = right.shopInfo;
            right.shopInfo.left = left.shopInfo;
        }
        var first = JobDataManager.GetFinishedJobs().FirstOrDefault()?.JobID
            ?? JobDataManager.CurrentResult?.JobID
            ?? JobDataManager.GetProgressJobs(true).FirstOrDefault()?.JobID;
        if (first is { } job && GetShopByJobID(job) is { } start)
            MoveScroll(start.Rect);
    }

    /// <summary>Until PopBubbles: the street is already seen while the app's picture fades.</summary>
    public void HideBubbles()
    {
        foreach (var shop in shopObjs.Where(shop => shop.HasBubble))
            shop.HideBubble();
    }

    /// <summary>The bubbles come in one after another from the left, those out of view at once.</summary>
    public void PopBubbles()
    {
        var inView = 0;
        foreach (var shop in shopObjs.Where(shop => shop.HasBubble))
            shop.PopBubble(shop.IsBubbleInView ? inView++ * BubbleInterval : 0);
    }

    public ShopMarkUI? GetShopByJobID(int job_id) => shopObjs.Find(shop => shop.JobID == job_id);

    public void MoveScrollByShop(ShopMarkUI? shop, bool is_play_anim)
    {
        if (shop == null)
            return;
        MoveScroll(shop.Rect);
        if (is_play_anim)
            shop.PlayScrollAnim();
    }

    public void MoveScroll(Node rect)
    {
        gliding?.Stop();
        scroll.StopMovement();
        scroll.HorizontalPosition = CalcScrollPosition(rect);
    }

    /// <summary>The position at which the rectangle stands in the middle of the view, or the nearest end of the street.</summary>
    public float CalcScrollPosition(Node rect)
    {
        var content = scroll.Content!;
        var fromLeft = content.ToLocal(rect.ToWorld(rect.Rect.Centre)).X - content.Rect.X;
        return Math.Clamp((fromLeft - scroll.Viewport.Size.X / 2) / ScrollSize, 0, 1);
    }

    public IEnumerator UnlockShopProc(ShopMarkUI shop, float duration)
    {
        yield return Glide(CalcScrollPosition(shop.Rect), duration);
        yield return shop.PlayUnlockAnim();
        shop.UpdateInfo(true);
        shop.PopBubble(0);
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("JOBS_UNLOCK_JOBPOINT_INFO"));
    }

    public void StopJobTimeCounters() => shopObjs.ForEach(shop => shop.StopJobTimeCount());

    void UpdateScroll()
    {
        var scrolled = scroll.HorizontalPosition * ScrollSize;
        animArrowL.Node.Active = scrolled > 1;
        animArrowR.Node.Active = scrolled < ScrollSize - 1;
        backdrop.Shift = new Vector2(scrolled * BackdropLag, 0);
    }

    void Step(int direction)
    {
        SePlayer.PlaySE(SeId.Select, false);
        // Quick taps add up.
        var from = gliding is { IsRunning: true } ? arrowTarget : scroll.HorizontalPosition;
        arrowTarget = Math.Clamp(from + direction * ArrowStep / ScrollSize, 0, 1);
        gliding?.Stop();
        gliding = StartRoutine(Glide(arrowTarget, ArrowSeconds));
    }

    IEnumerator Glide(float target, float seconds)
    {
        scroll.StopMovement();
        var from = scroll.HorizontalPosition;
        for (var time = 0f; time < seconds; time += Clock.UnscaledDelta)
        {
            if (scroll.IsDragging)
                yield break;
            var share = time / seconds;
            scroll.HorizontalPosition = float.Lerp(from, target, share * share * (3 - 2 * share));
            yield return null;
        }
        scroll.HorizontalPosition = target;
    }
}
