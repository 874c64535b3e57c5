/*
 * Remembers which event views lie over home, in one ViewEventStatus held by the home system.
 * OpenEventTopModalProc opens an event's page, turns off notices and the idle line, and hands over
 * callbacks that hide the room; ComeBackFromEventTop undoes this when the page closes.
 * PutEventViewsAway hides the views when home is left but normally keeps their flags, and
 * _ViewEventSetting reads those flags late in the next refresh to bring the views back. A pending
 * event id opens its page there too, and a waiting anniversary dialog is held until that page
 * closes.
 */
namespace KITRA.SceneHome;

using KITRA.Launcher;
using KITRA.Modal;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.EventList;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.UI.Event;
using VemraUtil.Scene;

// An event's page and the event list over home: put away for an app, and back after it.
public sealed partial class HomeSystem
{
    readonly ViewEventStatus viewEventStatus = new();

    /// <summary>Which event views are open over home.</summary>
    public sealed class ViewEventStatus
    {
        public bool isOpenedEventList,
            isOpenedEventTopView;

        /// <summary>The event whose page is open, or opens at the next refresh.</summary>
        public int openEventID;

        /// <summary>An app was launched from the page's launcher, so the views do not come back.</summary>
        public bool isAutoReset;

        public void Reset()
        {
            isOpenedEventList = false;
            isOpenedEventTopView = false;
            isAutoReset = false;
            openEventID = 0;
        }
    }

    /// <summary>The anniversary whose dialog is still to be shown on this visit; 0 for none.</summary>
    public static int AnniversaryEventId { get; set; }

    /// <summary>
    /// The getter reads through Live and answers false without a home system, so other scenes can
    /// ask; the setter goes through Instance.
    /// </summary>
    public static bool ViewEventList
    {
        get => Live?.viewEventStatus.isOpenedEventList ?? false;
        set => Instance.viewEventStatus.isOpenedEventList = value;
    }

    public static bool ViewEventTopView
    {
        get => Live?.viewEventStatus.isOpenedEventTopView ?? false;
        set => Instance.viewEventStatus.isOpenedEventTopView = value;
    }

    public static int ViewEventID
    {
        get => Live?.viewEventStatus.openEventID ?? 0;
        set => Instance.viewEventStatus.openEventID = value;
    }

    internal static bool IsInHome => SceneManager.CurrentSceneId == SceneId.SceneHome;

    /// <summary>
    /// Clears the record alone and closes no view. The anniversary is static, so it is cleared even
    /// when no home system exists.
    /// </summary>
    public static void ResetViewEvent()
    {
        Live?.viewEventStatus.Reset();
        AnniversaryEventId = 0;
    }

    /// <summary>Opens an event's page over the current scene; over home, home steps back meanwhile.</summary>
    public static IEnumerator OpenEventTopModalProc(EventDataManager.EventData @event, Action? closeAct, bool isFromAnniversary)
    {
        _ViewEventOptionSetting(true);
        if (IsInHome)
            StopLeavePlayReactionProc();
        Sound.Manager.StopVoice();
        void Closed()
        {
            // The scene is checked anew, since it can have changed while the page was open. Home
            // is restored before closeAct runs, so an anniversary dialog opens over a room that is
            // already back.
            if (IsInHome)
                ComeBackFromEventTop();
            closeAct?.Invoke();
        }
        static void UpdateBadges()
        {
            if (IsInHome)
                UpdateAppIconBadge(0);
        }
        yield return EventTopModalSetting.CreateEventTopModal(
            @event,
            HideForEventTop,
            null,
            null,
            null,
            Closed,
            UpdateBadges,
            ExecuteLauncherApp,
            false,
            isFromAnniversary
        );
        if (!IsInHome)
            yield break;
        // The page counts as open only once the modal exists. If none is open after the call, the
        // room, the notices and the idle line are restored at once.
        if (EventTopModalSetting.IsOpenEventTopModal)
        {
            ViewEventTopView = true;
            ViewEventID = @event.EventId;
        }
        else
            ComeBackFromEventTop();
    }

    static void HideForEventTop()
    {
        if (!IsInHome)
            return;
        SetActiveRoom(false);
        // Closes the view but leaves isOpenedEventList true, which is how ComeBackFromEventTop
        // knows to reopen the list.
        if (ViewEventList)
            EventListUI.Instance?.CloseViewImmediate();
    }

    static void ComeBackFromEventTop()
    {
        ViewEventTopView = false;
        ViewEventID = 0;
        _ViewEventOptionSetting(false);
        Launcher.Enable = false;
        SetActiveRoom(true);
        if (ViewEventList)
            EventListUI.Instance?.OpenViewImmediate();
        HomeUI.AgainSetBackGroundEffectTexture();
        StartLeavePlayReactionProc();
    }

    static void SetActiveRoom(bool active)
    {
        HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.CHARA, active);
        HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.BG, active);
        HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.UPPER_TAB, active);
        HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.UI, active);
    }

    static void ExecuteLauncherApp() => Live?.viewEventStatus.isAutoReset = true;

    static void _ViewEventOptionSetting(bool is_view)
    {
        if (IsInHome)
            NoticeWidManager.Enable = !is_view;
    }

    /// <summary>
    /// Takes the first case that fits: a page put away earlier, an event still to be opened, then
    /// the list. An id that EventDataManager does not find falls through to the list check and
    /// leaves the anniversary stored for the end of the refresh.
    /// </summary>
    IEnumerator _ViewEventSetting()
    {
        if (viewEventStatus.isOpenedEventTopView)
        {
            EventTopModalSetting.SetActiveEventTopModal(true);
            _ViewEventOptionSetting(true);
        }
        else if (viewEventStatus.openEventID != 0 && EventDataManager.GetByEventID(viewEventStatus.openEventID) is { } pending)
        {
            // Taken before the page opens and kept for its closing. With 3 stored, the field drops
            // to 0, so the refresh opens no dialog itself, and closing the page opens 3.
            var anniversary = TakeAnniversary();
            yield return OpenEventTopModalProc(pending, () => OpenAnniversary(anniversary), anniversary != 0);
        }
        else if (viewEventStatus.isOpenedEventList)
            EventListUI.Instance?.OpenViewImmediate();
    }

    void PutEventViewsAway()
    {
        if (viewEventStatus.isOpenedEventTopView)
        {
            EventTopModalSetting.SetActiveEventTopModal(false);
            _ViewEventOptionSetting(false);
        }
        if (viewEventStatus.isOpenedEventList)
            EventListUI.Instance?.CloseViewImmediate();
        if (!viewEventStatus.isAutoReset)
            return;
        // Comes after the hiding above, which still needs the flags. With them cleared, the next
        // refresh finds nothing to bring back, so the modals are destroyed too.
        viewEventStatus.Reset();
        EventTopModalSetting.DestroyModals();
    }

    static int TakeAnniversary()
    {
        var id = AnniversaryEventId;
        AnniversaryEventId = 0;
        return id;
    }

    static void OpenAnniversary(int eventId)
    {
        if (eventId != 0)
            SceneManager.StartCoroutineByInstance(ModalManager.OpenAnniversary(eventId, true));
    }
}
