namespace KITRA.SceneRevaziZivaz;

using KITRA.Common.Header;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest.UI.Event;

/// <summary>One past event in the strip, tagged as free, running or over.</summary>
public sealed class RevaziZivazTabToggleUI : UIBase
{
    public required Modal.Button button;
    public required ClipPlayer anim;
    public required RawPicture iconTex;
    public required Text eventNameText;
    public required Node freeMark;
    public required Node reproduceMark;
    public required Node endedMark;

    SecondTicker ticker;
    bool isSelected;

    public Rerun Rerun { get; private set; } = null!;

    public void Init(Rerun rerun, Action selectAct)
    {
        Rerun = rerun;
        button.OnTap(selectAct);
        eventNameText.Value = rerun.Master.title;
        AppIconCreator.SetTexture(iconTex, rerun.Id, null);
        Revival();
    }

    public void SetSelected(bool value)
    {
        if (isSelected == value)
            return;
        isSelected = value;
        anim.Stop();
        anim.Play(value ? "Tab_LD_Select_In" : "Tab_LD_Select_Out");
    }

    protected override void OnFrame()
    {
        if (ticker.Tick())
            Revival();
    }

    /// <summary>Tags the tab by where its re-run stands now.</summary>
    public void Revival()
    {
        var state = Rerun.State;
        freeMark.Active = state == RerunState.Free;
        reproduceMark.Active = state == RerunState.Running;
        endedMark.Active = state == RerunState.Ended;
    }
}

/// <summary>The counter of re-run tickets.</summary>
public sealed class RevaziZivazTicket : ExplainedCounter
{
    protected override ItemType Kind => ItemType.Event;
}
