namespace KITRA.SceneZevevida.UI;

using System.Numerics;

// Dragging and zooming the character in the vertical view.
public sealed partial class ZevevidaUI
{
    const float MinScale = 300,
        DefaultScale = 500,
        MaxScale = 900,
        WheelFactor = 1.1f;
    const int FirstFinger = 0,
        SecondFinger = 1;

    /// <summary>Free room above the head and beside the hands.</summary>
    static readonly Vector2 Margin = new(160, 40);

    public required ScrollView scrollView;
    public required Node scaleObject;

    /// <summary>The vertical view's own copy of the character.</summary>
    public required LayeredCharacter emotePlayer;

    Vector2 primaryPosition,
        secondaryPosition;
    float TapDistance,
        orignScales;
    bool Primary,
        Secondary,
        scaling;

    /// <summary>One finger was lifted and the other is still down.</summary>
    bool tapWate;

    /// <summary>Lifting the fingers after a pinch is no tap.</summary>
    bool wasPinched;

    bool CanScroll => IsRotationMode && !scaling && !tapWate;

    void BindPointers()
    {
        if (eventTriggerScreen is not { } screen)
            return;
        screen.onClick = onClick;
        screen.onDown = onDown;
        screen.onUp = onUp;
        screen.onBeginDrag = onBeginDrag;
        screen.onDrag = onDrag;
        screen.onEndDrag = onEndDrag;
        screen.Node.Need<WheelTrigger>().Turned = onWheel;
    }

    void onDown(PointerEvent e)
    {
        if (!IsRotationMode)
            return;
        if (e.Id == FirstFinger)
        {
            Primary = true;
            primaryPosition = e.Position;
            wasPinched = false;
        }
        else if (e.Id == SecondFinger)
        {
            Secondary = true;
            secondaryPosition = e.Position;
            TapDistance = Vector2.Distance(primaryPosition, secondaryPosition);
            orignScales = scaleObject.Scale.X;
            scaling = true;
            wasPinched = true;
        }
    }

    void onUp(PointerEvent e)
    {
        Primary &= e.Id != FirstFinger;
        Secondary &= e.Id != SecondFinger;
        tapWate = Primary || Secondary;
        if (!tapWate)
            ForgetFingers();
    }

    void ForgetFingers()
    {
        Primary = false;
        Secondary = false;
        tapWate = false;
        scaling = false;
        TapDistance = 0;
    }

    void onBeginDrag(PointerEvent e)
    {
        if (CanScroll)
            scrollView.OnBeginDrag(e);
    }

    void onDrag(PointerEvent e)
    {
        if (e.Id == FirstFinger)
            primaryPosition = e.Position;
        else if (e.Id == SecondFinger)
            secondaryPosition = e.Position;
        if (CanScroll)
            scrollView.OnDrag(e);
        else if (scaling && !tapWate)
            Pinch();
    }

    void onEndDrag(PointerEvent e)
    {
        if (scrollView is { IsDragging: true })
            scrollView.OnEndDrag(e);
    }

    void onWheel(PointerEvent e)
    {
        if (IsRotationMode)
            ZoomAround(e.Position, Math.Clamp(scaleObject.Scale.X * MathF.Pow(WheelFactor, e.Wheel.Y), MinScale, MaxScale));
    }

    void Pinch()
    {
        var distance = Vector2.Distance(primaryPosition, secondaryPosition);
        if (TapDistance < 1)
            TapDistance = distance;
        else
            ZoomAround((primaryPosition + secondaryPosition) / 2, PinchScale(orignScales, TapDistance, distance));
    }

    /// <summary>The zoom changes twice as fast as the distance between the fingers.</summary>
    public static float PinchScale(float startScale, float startDistance, float distance) =>
        Math.Clamp(((distance / startDistance - 1) * 2 + 1) * startScale, MinScale, MaxScale);

    /// <summary>The spot at that point of the screen stays there, as far as the figure's edges allow.</summary>
    void ZoomAround(Vector2 point, float scale)
    {
        if (scrollView.Content is not { } content)
            return;
        var spot = scaleObject.FromScreen(point);
        scaleObject.Scale = new(scale);
        FitScrollContent();
        content.AnchoredPosition += point - scaleObject.ToScreen(spot);
        scrollView.StopMovement();
        scrollView.NormalizedPosition = Vector2.Clamp(scrollView.NormalizedPosition, Vector2.Zero, Vector2.One);
    }

    /// <summary>Aligned to the content's lower edge, where the drawing of the figure ends.</summary>
    void FitScrollContent()
    {
        if (scrollView.Content is not { } content)
            return;
        var figure = emotePlayer.FigureSize * emotePlayer.Node.Scale * scaleObject.Scale;
        content.SizeDelta = Vector2.Max(figure + Margin, scrollView.Viewport.Size);
    }

    void ResetZoom()
    {
        scaleObject.Scale = new(DefaultScale);
        scrollView.Content?.AnchoredPosition = Vector2.Zero;
    }
}

/// <summary>Hands the wheel over its node to a delegate.</summary>
public sealed class WheelTrigger : Component, IWheel
{
    public Action<PointerEvent>? Turned { get; set; }

    public void OnWheel(PointerEvent e) => Turned?.Invoke(e);
}
