/*
 * Shows one board as a tab and turns its selection into a change of page. Init fills it from the
 * board's data and binds the button; taps and the owning group both go through OnValueChange.
 * Going on raises SelectTabEvent, by which the group switches its other tabs off, and then brings
 * up the page through a static delegate. The group sets SelectTabEvent after Init and before it
 * selects a tab.
 */
namespace KITRA.Gacha.UI;

using KITRA.Common;
using KITRA.Gacha.Animation;
using VemraUtil.Animation;
using GachaData = KITRA.Data.GachaDataManager.GachaData;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>One board in the menu.</summary>
public sealed class GachaTab : UIBase
{
    public required KITRA.Modal.Button buttonTab;
    public required AnimationInOut anmInOut;
    public required Picture imageTab;
    public required RawPicture imageEvent;
    public required Text textName;
    public required Node freeBadge,
        countFreeBadge;

    /// <summary>
    /// Zero or less means that the board has no event: no event picture is loaded and Hub is not
    /// told of the opening.
    /// </summary>
    int eventId;

    public int GachaId { get; private set; }
    public int TabIndex { get; private set; }
    public bool IsOn { get; private set; }

    /// <summary>Raised with <see cref="TabIndex"/> when the tab goes on.</summary>
    public Action<int>? SelectTabEvent { get; set; }

    /// <summary>Home's icon for the board, or for its event.</summary>
    public static EventIconManager.EventIconData? IconOf(GachaData board) =>
        EventIconManager.GetIconDataByGachaID(board.GachaId) ?? EventIconManager.GetIconData(board.MasterData!.event_id);

    /// <summary>
    /// The type decides first; the birthday stamp is reached only by types that have no stamp of
    /// their own here.
    /// </summary>
    static Sprite? StampOf(GachaData board) =>
        Assets.Sprite(
            (GachaType)board.MasterData!.gacha_type switch
            {
                GachaType.Tutorial or GachaType.NormalChara => "Gacha/Gacha_Tab/Gacha_Tab_01",
                GachaType.NomalMemory => "Gacha/Gacha_Tab/Gacha_Tab_02",
                GachaType.NomalFree => "Gacha/Gacha_Tab/Gacha_Tab_03",
                _ when board.Data!.IsEventBirthday => "Gacha/Gacha_Tab/Gacha_Tab_Birthday",
                _ => "Gacha/tab-event",
            }
        );

    public void Init(GachaData data, int tabIndex)
    {
        TabIndex = tabIndex;
        GachaId = data.GachaId;
        eventId = data.MasterData!.event_id;
        Node.Name = $"Board{GachaId}";
        textName.Value = data.MasterData.gacha_name;
        LoadTabImage(data);
        var isCountFree = data.Data!.mode.Any(mode => mode is { IsCountFree: true, IsFree: true });
        countFreeBadge.Active = isCountFree;
        // The count badge wins, so at most one of the two shows.
        freeBadge.Active = !isCountFree && data.Data.IsFreeContains();
        buttonTab.SetButtonListener(() => OnValueChange(true), false);
        Node.Active = true;
    }

    void LoadTabImage(GachaData data)
    {
        imageTab.Sprite = StampOf(data);
        if (eventId > 0 && !data.Data!.IsEventBirthday)
            PictureRequest.Load(data.MasterData!.FacePath, imageEvent);
    }

    /// <summary>A tab that goes on shows its page: behind a turning leaf, or at once.</summary>
    public void OnValueChange(bool value, bool isPageAnimation = true)
    {
        // Stops repeats: a tap on the tab that is on does nothing, and AllOff changes only a tab
        // that is on.
        if (value == IsOn)
            return;
        IsOn = value;
        if (!value)
        {
            anmInOut.Out(bImmediate: !IsActive);
            return;
        }
        anmInOut.In(bImmediate: !IsActive);
        // Comes before the page is shown, so the group's other tabs are already off by then.
        SelectTabEvent?.Invoke(TabIndex);
        if (eventId > 0)
            Hub.Event_OpenGacha(eventId);
        if (isPageAnimation)
            BookAnimation.Call_PageNext?.Invoke(GachaId);
        else
            GachaTop.Call_GahaViewUpdate?.Invoke(GachaDataManager.Get(GachaId, true), false);
    }
}
