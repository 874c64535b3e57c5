namespace KITRA.SceneWeekQuest;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.SceneWeekQuest.QuestSelect.OrderModal;

// Notices when the map is out of date, and fetches it again.
public sealed partial class SceneWeekQuest
{
    const float TimeCheckInterval = .25f;

    Routine? coTimeCheck;

    static bool IsOpenAllQuest => WeekPeriod.AllQuest.IsOpen;

    /// <summary>The server says with a result that the day has turned during the game.</summary>
    static bool HasDayTurnedInGame => ResponseCache.WeekQuestEnd?.week_quest_result.is_daily_update == 1;

    static void ForgetDayTurnedInGame() => ResponseCache.WeekQuestEnd?.week_quest_result.is_daily_update = 0;

    static void CheckNeedApi()
    {
        var now = GameTimer.Now;
        bool HasPassedSinceFetch(string text, DateTime time) =>
            text != "" && time > WeekQuestMapDataManager.DataReceiveTime && now >= time;
        IsNeedApi |=
            WeekQuestMapDataManager.Data is not { week.Length: > 0 } map
            || now >= WeekQuestMapDataManager.NextUpdateTime
            || HasPassedSinceFetch(map.all_release, map.AllRelease)
            || HasPassedSinceFetch(map.all_close, map.AllClose)
            || HasDayTurnedInGame
            || map.week.Any(HasEarnedDifficulty);
        ForgetDayTurnedInGame();
    }

    /// <summary>A difficulty is still locked in the map, though both its conditions are met by now.</summary>
    static bool HasEarnedDifficulty(WeekQuestMap.Week day) =>
        day.difficulty.Any(level =>
            level is { unlock: 0, difficulty_type: > (int)DifficultyType.Easy }
            && ModalQuestOrder.ConditionsOf(day, level.difficulty_type).All(condition => condition.IsMet)
        );

    void StartTimeCheck()
    {
        StopTimeCheck();
        // The player may be leaving the app while it still opens.
        if (IsActive && WeekQuestMapDataManager.Data != null)
            coTimeCheck = StartRoutine(TimeCheck());
    }

    void StopTimeCheck() => coTimeCheck?.Stop();

    IEnumerator TimeCheck()
    {
        var wasAllQuest = IsOpenAllQuest;
        bool IsOutdated() =>
            GameTimer.Now >= WeekQuestMapDataManager.NextUpdateTime || IsOpenAllQuest != wasAllQuest || HasDayTurnedInGame;
        // A purchase that is under way ends first.
        while (!IsOutdated() || challengeModal.Exists() && challengeModal.IsBuying)
            yield return Wait.UnscaledSeconds(TimeCheckInterval);
        StartRoutine(OpenUpdateModal());
    }

    IEnumerator OpenUpdateModal()
    {
        IsOpenUpdateModal = true;
        var dialog = ModalManager.Open1ButtonM(
            "",
            LocalizeManager.Get("WEEKQUEST_RELOADMODAL_TEXT"),
            LocalizeManager.Get("WEEKQUEST_RELOADMODAL_OK"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        yield return LoadingManager.SetScreenCaptureLoading(false);
        yield return FetchMap(true, QueueType.Sync);
        IsOpenUpdateModal = false;
        ForgetDayTurnedInGame();
        CloseModals();
        ShowMap(0);
        LoadingManager.SetSimpleLoading(false);
    }
}
