namespace KITRA.SceneQuest.UI.Event;

using KITRA.Launcher;
using KITRA.SceneHome.App;
using VemraUtil.Scene;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>Opens, hides and closes the one event page that can exist at a time.</summary>
public sealed class EventTopModalSetting : BehaviourSingleton<EventTopModalSetting>
{
    EventTopModalUI? eventTopModalUI;

    public static EventTopModalUI? CurrentModalInstance =>
        Singletons.Find<EventTopModalSetting>()?.eventTopModalUI is { } page && page.Exists() ? page : null;

    public static bool IsOpenEventTopModal => CurrentModalInstance != null;
    public static bool IsActiveEventTopModal => CurrentModalInstance is { IsActive: true };
    public static int NowOpenEventID => CurrentModalInstance?.EventID ?? 0;

    /// <summary>Ends when the page has come in. No button of the page leads to a promotion, so that callback never runs.</summary>
    public static IEnumerator CreateEventTopModal(
        EventData eventData,
        Action? onCaptureBeforeEvent,
        Action? onCaptureAfterEvent,
        Action? onPromoButtonEvent,
        Action? toHomeEvent,
        Action? closeEvent,
        Action? badgeEvent,
        Action? launcherEvent,
        bool isFromQuestMap,
        bool isFromAnniversary
    )
    {
        DestroyModals();
        if (eventData.Data == null || Templates.Load<EventTopModalUI>("Quest/Event/EventTopModal") is not { } page)
            yield break;
        Instance.eventTopModalUI = page;
        // A press while the app around the page was opening counts, too.
        if (!AppSceneManager.IsBusy)
            BackButtonManager.ForgetEarlyPress();
        using (new Hold(Off.Input | Off.Notices))
        {
            void Close() => StartCoroutineByInstance(CloseEventTopModal(page, closeEvent));
            page.Initialize(eventData, Close, toHomeEvent, badgeEvent, isFromQuestMap, isFromAnniversary);
            page.onLauncherEvent = launcherEvent;
            SePlayer.PlaySE(SeId.ShowPopup, false);
            page.Capture();
            onCaptureBeforeEvent?.Invoke();
            SetActiveLauncher(true);
            yield return page.In();
            if (!page.Exists())
                yield break;
            onCaptureAfterEvent?.Invoke();
        }
        if (BackButtonManager.HasEarlyPress)
            page.StartRoutine(LeaveAtOnce());
        else
            page.OfferRules();
    }

    /// <summary>In the next frame: whoever opened the page is told first that it is there.</summary>
    static IEnumerator LeaveAtOnce()
    {
        yield return null;
        BackButtonManager.RepeatEarlyPress();
    }

    public static void SetActiveLauncher(bool active) => Launcher.Enable = active;

    public static void UpdateBadgeInfo() => CurrentModalInstance?.UpdateBadgeInfo();

    public static void PauseUpdateEventRewardEndDateTime() => CurrentModalInstance?.PauseUpdateEventRewardEndDateTime();

    public static void ResumeUpdateEventRewardEndDateTime() => CurrentModalInstance?.ResumeUpdateEventRewardEndDateTime();

    public static void SetActiveEventTopModal(bool flag) => CurrentModalInstance?.SetActive(flag);

    /// <summary>A page that is gone must not keep its banners in memory.</summary>
    internal static void Forget(EventTopModalUI page)
    {
        if (Singletons.Find<EventTopModalSetting>() is { } setting && setting.eventTopModalUI == page)
            setting.eventTopModalUI = null;
    }

    /// <summary>Removes the page and its reward dialog without callbacks or animation.</summary>
    public static void DestroyModals() => CurrentModalInstance?.Node.Destroy();

    static IEnumerator CloseEventTopModal(EventTopModalUI page, Action? closeEvent)
    {
        closeEvent?.Invoke();
        SePlayer.PlaySE(SeId.Select, false);
        SePlayer.PlaySE(SeId.ShowPopup, false);
        using (new Hold(Off.Taps))
            yield return page.Out();
        if (!page.Exists())
            yield break;
        page.Node.Destroy();
        SetActiveLauncher(SceneManager.CurrentSceneId != SceneId.SceneHome);
    }
}
