// Stand-in for events: what the chapter map asks of them. No page opens, and the map has no event buttons or points panel.
// The scene's template (client/quest/scene/SceneQuest.xml) still needs the two widgets, bound as eventButton and hantPointInfoUI.

namespace KITRA.SceneQuest.UI
{
    using System.Collections;

    /// <summary>The folder of running events on the map.</summary>
    public sealed class EventButtonControlUI : UIBase
    {
        public void Initialize() { }

        public void UpdateBadgeInfo() { }

        public IEnumerator CloseAnim_AnimSkip()
        {
            yield break;
        }
    }
}

namespace KITRA.SceneQuest.UI.Event
{
    using System.Collections;
    using KITRA.Data;

    /// <summary>Opens and owns an event's page.</summary>
    public static class EventTopModalSetting
    {
        public static bool IsOpenEventTopModal => false;
        public static bool IsActiveEventTopModal => false;
        public static EventTopModalUI? CurrentModalInstance => null;
        public static int NowOpenEventID => 0;

        public static void DestroyModals() { }

        public static IEnumerator CreateEventTopModal(
            EventDataManager.EventData eventData,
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
            yield break;
        }

        public static void SetActiveEventTopModal(bool active) { }
    }

    /// <summary>An event's page.</summary>
    public sealed class EventTopModalUI : UIBase
    {
        public void Close() { }
    }

    /// <summary>The player's points in a hunt.</summary>
    public sealed class HantPointInfoUI : UIBase
    {
        public void Initialize(
            EventDataManager.EventData eventData,
            bool isFromQuestMap,
            Action? toHomeEvent,
            Action? badgeEvent
        ) { }

        public void UpdateBadgeInfo() { }

        public void UpdateHantItemNum() { }

        public void SetActiveHantLimitBoostEffectUI(bool active) { }
    }
}
