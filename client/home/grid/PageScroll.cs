namespace KITRA.SceneHome.UI.EventList;

/// <summary>A scroll view that snaps to whole pages side by side; a flick or the wheel turns one.</summary>
public class PageScroll : ScrollView
{
    const float scrollSpeed = 6;

    /// <summary>A drag that ends with at least this much movement in a frame is a flick.</summary>
    const float FlickDistance = .5f;

    /// <summary>A mouse stands still for a moment before its button is released.</summary>
    const float FlickSeconds = .08f;

    /// <summary>A swipe on a touchpad sends events until its glide has ended; such a pause tells it from the next one.</summary>
    const float WheelPause = .15f;

    public float pageWidth = 750;

    /// <summary>Told the new page when the player turns it.</summary>
    [Runtime]
    public Action<int>? pageChangedAction;

    int prevPageIndex;
    float lastMovement;
    double lastMovementTime,
        nextWheelTime;

    public int PageMax { get; set; }

    public int PageIndex
    {
        get => prevPageIndex;
        protected set => prevPageIndex = Math.Clamp(value, 0, Math.Max(0, PageMax - 1));
    }

    public bool IsPageMoveFinished => !IsDragging && Math.Abs(ContentX - TargetX) <= .1f;

    /// <summary>The page from which a flick turns to the next.</summary>
    protected virtual int FlickFrom => PageIndex;

    float TargetX => -pageWidth * PageIndex;

    float ContentX
    {
        get => Content?.AnchoredPosition.X ?? TargetX;
        set => Content?.AnchoredPosition = Content.AnchoredPosition with { X = value };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Movement = ScrollMovement.Free;
        Inertia = false;
    }

    public void ResetScrollPos()
    {
        PageIndex = 0;
        SnapToPage();
    }

    protected void SnapToPage() => ContentX = TargetX;

    /// <summary>Turns to a page on the player's wish.</summary>
    public void TurnTo(int index)
    {
        var before = PageIndex;
        if (!IsHeld)
            PageIndex = index;
        if (PageIndex != before)
            pageChangedAction?.Invoke(PageIndex);
    }

    protected override void OnFrame()
    {
        var way = TargetX - ContentX;
        if (!IsDragging && way != 0)
            ContentX = Math.Abs(way) <= 1 ? TargetX : ContentX + way * Math.Clamp(scrollSpeed * Clock.Delta, 0, 1);
    }

    public override void OnBeginDrag(PointerEvent e)
    {
        if (IsHeld)
            return;
        base.OnBeginDrag(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        if (!IsDragging)
            return;
        base.OnDrag(e);
        lastMovement = e.Delta.X;
        lastMovementTime = Clock.RealTime;
        if (pageWidth > 0)
            TurnTo((int)MathF.Round(-ContentX / pageWidth));
    }

    public override void OnEndDrag(PointerEvent e)
    {
        if (!IsDragging)
            return;
        base.OnEndDrag(e);
        if (Math.Abs(lastMovement) >= FlickDistance && Clock.RealTime - lastMovementTime <= FlickSeconds)
            TurnTo(FlickFrom - Math.Sign(lastMovement));
    }

    public override void OnWheel(PointerEvent e)
    {
        var isNext = Clock.RealTime >= nextWheelTime;
        nextWheelTime = Clock.RealTime + WheelPause;
        if (isNext)
            TurnTo(PageIndex + Math.Sign(Math.Abs(e.Wheel.X) > Math.Abs(e.Wheel.Y) ? e.Wheel.X : -e.Wheel.Y));
    }
}
