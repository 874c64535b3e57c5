/*
 * Lets the player pick one drawer of a cabinet from a drop-down and reports its id through
 * OnSelect. Init builds a button for each drawer and then calls Select, the same path that a tap
 * takes, so OnSelect must be set before Init. Select closes the window, updates title and marks,
 * and only then tells the listener.
 */
namespace KITRA.SceneBoxGacha.Modal.Detail;

using KITRA.Network.Response;
using Button = KITRA.Modal.Button;

/// <summary>A drop-down of a cabinet's drawers.</summary>
public sealed class BoxSelect : UIBase
{
    public required Button toggleSelect;
    public required Node goWindowRoot;
    public required Node goMarkLoop;
    public required UIEventTrigger eventTriggerClose;
    public required BoxSelectButton buttonTemplate;

    [Runtime]
    public Action<int>? OnSelect;

    readonly List<BoxSelectButton> items = [];
    BoxGacha.List data = null!;

    /// <summary>A boxId below 1 selects the current drawer. OnSelect hears of this first selection too.</summary>
    public void Init(BoxGacha.List cabinet, int boxId)
    {
        data = cabinet;
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
        // If no drawer is current this is -1, and no row counts as passed.
        var current = Array.IndexOf(data.box, data.GetCurrentBox());
        foreach (var (i, box) in data.box.Index())
        {
            var item = Instantiate(buttonTemplate, buttonTemplate.Node.Parent)!;
            item.Node.Active = true;
            // Drawers before the current one count as ended whatever they still hold. With the
            // third of five current, the first two are ended, and the others only if nothing
            // remains in them.
            item.Init(TitleOf(box), i == current, Loops(box), i < current || data.GetBoxRemainingNum(box.box_id) < 1, () =>
                Select(box.box_id)
            );
            items.Add(item);
        }
        toggleSelect.SetButtonListener(() => goWindowRoot.Active = true, false);
        SetEventTriggerOnClick(eventTriggerClose, () => goWindowRoot.Active = false, SeId.Cancel);
        Select(boxId < 1 ? data.box_id : boxId);
    }

    public void Select(int boxId)
    {
        goWindowRoot.Active = false;
        // An unknown id only closes the window: title and marks stay, and OnSelect isn't called.
        if (data.GetBox(boxId) is not { } box)
            return;
        SetText(toggleSelect.Text, TitleOf(box));
        goMarkLoop.Active = Loops(box);
        // Init adds one item per drawer in the same order, so an index fits both lists. From here
        // on the "now" mark follows the selection, not the drawer in play.
        foreach (var (i, item) in items.Index())
            item.SetNow(data.box[i] == box);
        OnSelect?.Invoke(boxId);
    }

    /// <summary>
    /// Only the last drawer can loop, and only if the master says that the cabinet does.
    /// </summary>
    bool Loops(BoxGacha.List.Box box) => box == data.box[^1] && data.Master is { IsLoop: true };

    string TitleOf(BoxGacha.List.Box box) =>
        box == data.box[^1]
            ? LocalizeManager.Get("BOXGACHA_DETAIL_LIST_LAST_TITLE")
            : $"{LocalizeManager.Get("BOXGACHA_DETAIL_LIST_TITLE")} {box.box_no}";
}

/// <summary>One drawer in the drop-down.</summary>
public sealed class BoxSelectButton : UIBase
{
    public required Button button;
    public required Node goMarkNow,
        goMarkLoop,
        goMarkEnd;

    public void Init(string title, bool bNow, bool bLoop, bool bEnd, Action onSelect)
    {
        button.Init(title, onSelect, false);
        SetNow(bNow);
        goMarkLoop.Active = bLoop;
        goMarkEnd.Active = bEnd;
    }

    public void SetNow(bool bNow) => goMarkNow.Active = bNow;
}
