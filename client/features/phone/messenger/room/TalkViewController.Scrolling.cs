namespace KITRA.Chat.Room;

using System.Numerics;

// Following the newest entry, and making room for the reply form.
public sealed partial class TalkViewController
{
    const float BottomTolerance = 57,
        ScrollSeconds = .25f,
        PriceInset = 20,
        CullMargin = 120;

    public required ScrollView scrollRect;
    public required Node transTalkList;

    /// <summary>Over the list while the reply form is in: a tap there lowers the form.</summary>
    public required UIEventTrigger eventTriggerOut;
    public required Graphic graphicOut;

    Vector3 culledAt;

    Node Content => scrollRect.Content!;

    /// <summary>How much of the list does not fit its window.</summary>
    float Overflow => Content.Height - scrollRect.Viewport.Height;

    /// <summary>The last entry is in view.</summary>
    bool IsScreenUnder =>
        Overflow > 0 && Overflow - Content.AnchoredPosition.Y < (items.Count > 0 ? items[^1].Node.Height : 0) + BottomTolerance;

    /// <summary>The player has scrolled up to read, so no reply is asked for yet.</summary>
    public bool IsWaitSelect() => Overflow > 0 && !IsScreenUnder;

    void BindList(UIEventTrigger? trigger, Action onTap)
    {
        if (trigger == null)
            return;
        trigger.onClick = pointer =>
        {
            if (!pointer.IsDragging)
                onTap();
        };
        trigger.onBeginDrag = scrollRect.OnBeginDrag;
        trigger.onDrag = OnDrag;
        trigger.onEndDrag = OnEndDrag;
    }

    IEnumerator AutoScroll()
    {
        if (IsScreenUnder && !scrollRect.IsDragging)
            yield return ScrollToEnd();
    }

    public IEnumerator ScrollToEnd()
    {
        scrollRect.StopMovement();
        var from = scrollRect.VerticalPosition;
        yield return Tween.Run(Node, share => scrollRect.VerticalPosition = from * (1 - share) * (1 - share), ScrollSeconds);
    }

    public IEnumerator StartSelect()
    {
        BindList(eventTriggerOut, () =>
        {
            TapSound.Ensure(SeId.Cancel);
            StartRoutine(FormOut(false));
        });
        inputForm.StartSelect(() =>
        {
            TapSound.Ensure(SeId.Select);
            StartRoutine(FormIn());
        });
        yield return FormIn();
    }

    public IEnumerator EndSelect(bool bImmediate)
    {
        inputForm.EndSelect();
        if (inputForm is { IsIn: true })
            yield return FormOut(bImmediate);
        inputForm.Empty();
    }

    IEnumerator FormIn()
    {
        yield return inputForm.In();
        graphicOut.Node.Active = inputForm is { IsIn: true };
    }

    IEnumerator FormOut(bool bImmediate)
    {
        graphicOut.Node.Active = false;
        yield return inputForm.Out(bImmediate);
    }

    void ResetForm()
    {
        graphicOut.Node.Active = false;
        inputForm.Init();
    }

    protected override void OnLateFrame()
    {
        EndAtForm();
        if (goWritingOutside is { Active: true } && !IsWaitSelect())
            goWritingOutside.Active = false;
        CullEntries();
        KeepPricesInView();
    }

    /// <summary>The list's window ends where the form begins, so its first entry can still be reached; what the form would cover rises with it.</summary>
    void EndAtForm()
    {
        var rise = inputForm.Node.Shift.Y - transTalkList.OffsetMin.Y;
        if (Math.Abs(rise) < .01f)
            return;
        transTalkList.OffsetMin += new Vector2(0, rise);
        Content.AnchoredPosition = new(0, Math.Clamp(Content.AnchoredPosition.Y + rise, 0, Math.Max(0, Overflow)));
    }

    /// <summary>One tap on a priced picture buys it, so the price stays in view as the picture's upper part leaves it.</summary>
    void KeepPricesInView()
    {
        var window = canvasGroup.Node;
        var edge = window.ToWorld(new(0, window.Rect.Top - PriceInset));
        foreach (var item in items)
            if (item is TalkItem { PurchaseCost: > 0, itemPicture: { Node.ActiveInTree: true } picture })
                picture.KeepCostBelow(edge);
    }

    /// <summary>The whole height lies between the header and the reply form, which lifts the list's lower edge.</summary>
    bool IsSeen(Node node)
    {
        var (window, list) = (canvasGroup.Node, scrollRect.Viewport);
        var top = node.ToWorld(new(0, node.Rect.Top));
        var bottom = node.ToWorld(new(0, node.Rect.Y));
        return window.ToLocal(top).Y <= window.Rect.Top && list.ToLocal(bottom).Y >= list.Rect.Y;
    }

    void BringIntoView(Node entry)
    {
        if (inputForm.IsIn)
            StartRoutine(FormOut(false));
        scrollRect.Reveal(entry);
    }

    /// <summary>Only entries near the window show their parts, so that a long chat costs no more than a short one.</summary>
    void CullEntries()
    {
        var place = new Vector3(Content.Height, Content.AnchoredPosition.Y, scrollRect.Viewport.Height);
        if (place == culledAt)
            return;
        culledAt = place;
        var top = place.Y - CullMargin;
        var bottom = place.Y + scrollRect.Viewport.Height + CullMargin;
        foreach (var item in items)
        {
            var depth = -item.Node.AnchoredPosition.Y;
            item.goBody.Active = depth <= bottom && depth + item.Node.Height >= top;
        }
    }
}
