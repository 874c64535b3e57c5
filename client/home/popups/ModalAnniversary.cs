/*
 * Runs the anniversary dialog from opening to destruction. Open is a routine that waits for home
 * data if the event is unknown, fills pictures, icons, period and effect, and then lasts until the
 * dialog no longer exists. Pressing an event icon leads to LeaveForEvent, which can record the
 * anniversary in HomeSystem.AnniversaryEventId, while a close request resets that id to 0. The
 * hold and IsOpen are released both on a close request and in OnDestroy, because leaving through
 * an icon destroys the node directly.
 */
namespace KITRA.Modal;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneHome;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil.Scene;

/// <summary>The hub of an anniversary: its period, and an icon for each event that belongs to it.</summary>
public sealed partial class ModalAnniversary : ClosableModal
{
    public required Node goWindow,
        transButtonRoot;
    public required Text textPeriod;

    Hold? alone;
    bool setsNotice;

    /// <summary>From the start of opening until it closes.</summary>
    public static bool IsOpen { get; set; }

    /// <summary>Ends when the dialog is gone.</summary>
    public IEnumerator Open(int eventId, bool bSetNotice)
    {
        IsOpen = true;
        setsNotice = bSetNotice;
        // The ??= keeps a second call from replacing a hold that has yet to be disposed of.
        alone ??= new Hold(Off.Notices);
        Node.RemoveParticlesInChilren();
        // Either source is enough to go on; home data is awaited when both lack the event.
        if (EventDataManager.GetByEventID(eventId) == null && EventIconManager.GetIconData(eventId) == null)
            yield return WaitForHomeData();
        // The dialog may have been destroyed during the wait, and its nodes must not be filled
        // then.
        if (!this.Exists())
            yield break;

        var icon = EventIconManager.GetIconData(eventId);
        var master = ResponseCache.GetMasterEvent(eventId);
        LoadImages(master);
        SetIcons(icon, eventId);
        SetPeriod(EventDataManager.GetByEventID(eventId)?.Data, master);
        SetEffect(master?.effect_type ?? 0, master?.texture);
        Launcher.Launcher.RegistOnPressIconEvent(Forget, true, true);
        // Without icon data, a master whose end has been reached means the event is over; an end
        // of 12:00 counts from 12:00 exactly. The notice appears over the filled dialog, and its
        // button is given Close.
        if (icon == null && master != null && master.End <= GameTimer.Now)
            ModalManager.Open1Button(
                Size.S,
                "",
                LocalizeManager.Get("REWARD_CONFIRM_MODAL_CAN_BROWSE_TERM_EXCESS_TEXT"),
                LocalizeManager.Get("REWARD_CONFIRM_MODAL_CAN_BROWSE_TERM_EXCESS_OKBUTTON_TEXT"),
                Close
            );
        yield return Wait.While(() => this.Exists());
    }

    IEnumerator WaitForHomeData()
    {
        goWindow.Active = false;
        LoadingManager.SetSimpleLoading(true);
        try
        {
            // A home data request that is already queued is waited for, so that no second one is
            // sent.
            if (NetworkManager.ExistQueue<InfoGetHomeData>())
                yield return Wait.While(NetworkManager.ExistQueue<InfoGetHomeData>);
            else
                yield return SceneHome.CallGetHomeDataApi();
        }
        finally
        {
            LoadingManager.SetSimpleLoading(false);
            goWindow.Active = true;
        }
    }

    void SetIcons(EventIconManager.EventIconData? eventIconData, int eventId)
    {
        foreach (var member in eventIconData?.Data?.event_group ?? [])
        {
            // A member known neither as a released event nor in the master data gets no icon.
            if (EventDataManager.GetByEventID(member.id) == null && ResponseCache.GetMasterEvent(member.id) == null)
                continue;
            var icon = AppIconCreator.CreateAppIcon(
                transButtonRoot,
                AppIconCreator.IconType.ICON_SIZE_L,
                HomeIcon.Event,
                AppIconCreator.TexType.TEX_EVENT,
                member.id,
                true
            );
            if (icon == null)
                continue;
            var hasTop = EventIconManager.GetIconData(member.id)?.IconType == (int)EventIconType.EventTop;
            icon.EnableLongPress = false;
            // Passes on the anniversary's id, not the member's, since that is the one
            // LeaveForEvent stores.
            icon.GoSceneAct = () => LeaveForEvent(eventId, hasTop);
            // LeaveForEvent destroys this dialog, so the routine that opens the anniversary again
            // is started through SceneManager and not on this object.
            if (hasTop && icon.Get<EventMenuUI>() is { } menu)
                menu.eventTopCloseAct = () => SceneManager.StartCoroutineByInstance(ModalManager.OpenAnniversary(eventId));
        }
    }

    void LeaveForEvent(int anniversaryId, bool hasTop)
    {
        if (hasTop)
            NoticeWidManager.SetEnableNoticeToastImmediate(true, true);
        // The id is stored just when leaving from home; from another scene it keeps its value.
        if (SceneManager.CurrentSceneId == SceneId.SceneHome)
            HomeSystem.AnniversaryEventId = anniversaryId;
        Node.Destroy();
    }

    void SetPeriod(ReleaseEvent.List? released, MasterEvent.List? master)
    {
        // Each bound comes from the released event if it has one, else from the master. If either
        // is still null, the text is left alone.
        if ((released?.Start ?? master?.Start, released?.End ?? master?.End) is not ({ } start, { } end))
            return;
        // The start itself counts as under way: for a start at 10:00, 9:59 gives the first key and
        // 10:00 the second. The comparison uses the times as they came, before they are made local
        // for display.
        var key = GameTimer.Now < start ? "ANNIVERSARY_DATETIME_COMMINGSOON" : "ANNIVERSARY_DATETIME_NOW";
        var from = start.ToLocalTime();
        var to = end.ToLocalTime();
        textPeriod.Value = LocalizeManager.Format(key, from.Year, from.Month, from.Day, to.Year, to.Month, to.Day);
    }

    static void Forget() => HomeSystem.AnniversaryEventId = 0;

    protected override void OnCloseRequested()
    {
        Forget();
        IsOpen = false;
        alone?.Dispose();
        if (!setsNotice)
            return;
        NoticeWidManager.SetEnableNoticeToastImmediate(true, false);
        NoticeWidManager.Enable = true;
    }

    protected override void OnDestroy()
    {
        // After a close request this is the second Dispose of the same hold, so Hold has to
        // tolerate repeats.
        alone?.Dispose();
        base.OnDestroy();
        IsOpen = false;
        if (SceneManager.IsExistInstance && SceneManager.CurrentSceneId == SceneId.SceneHome)
            HomeUI.AgainSetBackGroundEffectTexture();
    }
}
