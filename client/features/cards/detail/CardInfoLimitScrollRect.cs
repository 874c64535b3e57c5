namespace KITRA.SceneContacts;

/// <summary>A scroll view that keeps upright drags and hands sideways ones to the card swipe.</summary>
public sealed class CardInfoLimitScrollRect : ScrollView
{
    UIEventTrigger? eventTrigger;
    bool isSwipe;

    public void SetEventTrigger(UIEventTrigger? trigger) => eventTrigger = trigger;

    public override void OnBeginDrag(PointerEvent e)
    {
        var way = e.Position - e.PressPosition;
        isSwipe = Math.Abs(way.X) > Math.Abs(way.Y);
        if (isSwipe)
            eventTrigger?.OnBeginDrag(e);
        else
            base.OnBeginDrag(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        if (isSwipe)
            eventTrigger?.OnDrag(e);
        else
            base.OnDrag(e);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        if (!isSwipe)
            base.OnEndDrag(e);
    }
}
