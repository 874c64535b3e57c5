namespace KITRA.SceneMission;

using KITRA.Common;

/// <summary>An event screen whose pages turn by arrow or swipe, and wrap around.</summary>
public abstract class MissionPagedScreenBase : MissionEventScreenBase
{
    public required Button pageRBtn,
        pageLBtn;
    public required Text pageText;
    public required UIEventTrigger eventTrigger;

    /// <summary>The current drag has turned its page.</summary>
    bool bChecked;

    public void ViewRight() => Turn(1);

    public void ViewLeft() => Turn(-1);

    protected abstract void Turn(int step);

    protected override void OnCreate()
    {
        SetButtonListener(pageRBtn, ViewRight);
        SetButtonListener(pageLBtn, ViewLeft);
        eventTrigger.onBeginDrag = _ => bChecked = false;
        eventTrigger.onDrag = OnDrag;
    }

    protected void ShowPageNumber(int index, int count)
    {
        pageRBtn.Node.Active = count > 1;
        pageLBtn.Node.Active = count > 1;
        pageText.Node.Active = count > 1;
        pageText.Value = MissionText.Rate(index + 1, count);
    }

    protected static void SlideIn(ClipPlayer coming, string clip)
    {
        SePlayer.PlaySE(SeId.Select, false);
        coming.Node.Active = true;
        coming.Play(clip);
    }

    /// <summary>Resets a page's position and opacity, which an interrupted turn may have changed.</summary>
    protected static void Rest(Node page, bool isShown)
    {
        page.Active = isShown;
        page.Shift = default;
        page.Need<Group>().Alpha = 1;
    }

    void OnDrag(PointerEvent eventData)
    {
        var direction = SwipeScrollRect.SwipeProc(eventData);
        if (bChecked || direction == SwipeScrollRect.SwipeDir.None)
            return;
        bChecked = true;
        Turn(direction == SwipeScrollRect.SwipeDir.Left ? 1 : -1);
    }
}
