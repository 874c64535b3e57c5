namespace KITRA.SceneWeekQuest;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneWeekQuest.Game;
using Location = KITRA.Network.Response.WeekQuestMap.Week.Location;
using WeekQuest = KITRA.Network.Response.WeekQuestMap.Week.Location.WeekQuest;

// Starts or skips an order, and shows its result.
public sealed partial class SceneWeekQuest
{
    const int SkipAsVip = 1,
        SkipForGems = 2;

    const float FadeSeconds = .2f;

    bool isStarting;

    public void StartGame(Location? location, int weekQuestId) => StartRoutine(_StartGame(location, weekQuestId));

    public void StartSkipPlay(Location? location, int weekQuestId, int count) =>
        StartRoutine(_StartSkipPlay(location, weekQuestId, count));

    IEnumerator _StartGame(Location? location, int weekQuestId)
    {
        if (isStarting || location?.GetWeekQuest(weekQuestId) is not { } order)
            yield break;
        StopTimeCheck();
        var wasAllQuest = IsOpenAllQuest;
        void Begin() => BeginGame(location, order, wasAllQuest);
        if (ResumeWeekQuestId != 0)
            Begin();
        else
        {
            var start = new WeekQuestStart { post_data = { week_quest_id = weekQuestId } };
            yield return SendBlocking(start);
            if (start.Status != Status.Success)
            {
                yield return ReturnAfterRefusal(weekQuestId);
                yield break;
            }
            WeekQuestMapDataManager.Data!.week_ap -= order.cost_week_ap;
            yield return Change(Begin);
        }
    }

    void BeginGame(Location location, WeekQuest order, bool wasAllQuest)
    {
        HideScreens();
        gameMain = Templates.Make("WeekQuest/Minigame", gameRoot)!.Get<MinigameMain>()!;
        gameMain.OnSuccess = answer =>
            StartRoutine(Change(() => StartResult(answer, location.location_id, order.week_quest_id, wasAllQuest)));
        gameMain.OnFailure = () => StartRoutine(Change(() => ShowMap(order.week_quest_id)));
        gameMain.Init(location.difficulty_type, order);
        StartRoutine(resultRoot.PreloadResources(order.character_id));
    }

    /// <summary>Takes the player from one of the three screens to another behind a short fade.</summary>
    static IEnumerator Change(Action show)
    {
        using var hold = new Hold(Off.Input);
        try
        {
            yield return UI.Fade.Out(FadeSeconds);
            show();
        }
        finally
        {
            UI.Fade.In(FadeSeconds);
        }
    }

    IEnumerator _StartSkipPlay(Location? location, int weekQuestId, int count)
    {
        if (isStarting || location?.GetWeekQuest(weekQuestId) is not { } order)
            yield break;
        StopTimeCheck();
        CloseModals();
        var wasAllQuest = IsOpenAllQuest;
        var preload = StartRoutine(resultRoot.PreloadResources(order.character_id));
        var skip = new WeekQuestQuickClear
        {
            post_data =
            {
                week_quest_id = weekQuestId,
                skip_type = UserManager.IsVipUser() ? SkipAsVip : SkipForGems,
                count = count,
            },
        };
        yield return SendBlocking(skip, preload);
        if (skip.Status != Status.Success)
        {
            yield return ReturnAfterRefusal(weekQuestId);
            yield break;
        }
        yield return Change(() =>
        {
            HideScreens();
            StartSkipResult(skip.response_data, location.location_id, weekQuestId, wasAllQuest);
        });
    }

    IEnumerator SendBlocking(Base api, Routine? alsoAwaited = null)
    {
        isStarting = true;
        using var hold = new Hold(Off.BackKey);
        LoadingManager.SetSimpleLoading(true, false, true, false);
        yield return api.Send(QueueType.Sync);
        yield return Wait.While(() => alsoAwaited is { IsRunning: true });
        LoadingManager.SetSimpleLoading(false);
        isStarting = false;
    }

    /// <summary>Fetches the map again after the server refused an order: the old one was out of date.</summary>
    IEnumerator ReturnAfterRefusal(int weekQuestId)
    {
        StopTimeCheck();
        yield return SendBlocking(new WeekQuestGetList { post_data = { is_daily_update = 1 } });
        CloseModals();
        ShowMap(weekQuestId);
    }

    void StartResult(WeekQuestEnd.ResponseData answer, int locationId, int weekQuestId, bool bAllQuest)
    {
        gameMain?.Node.Destroy();
        gameMain = null;
        ShowResult(answer.week_quest_result, answer.week_quest_map, locationId, weekQuestId, bAllQuest, bSkip: false);
    }

    void StartSkipResult(WeekQuestQuickClear.ResponseData answer, int locationId, int weekQuestId, bool bAllQuest) =>
        ShowResult(answer.week_quest_result, answer.week_quest_map, locationId, weekQuestId, bAllQuest, bSkip: true);

    void ShowResult(WeekQuestResult result, WeekQuestMap map, int locationId, int weekQuestId, bool bAllQuest, bool bSkip)
    {
        ResumeWeekQuestId = 0;
        header.Node.Active = true;
        header.UpdateWeekAp();
        header.SetResult();
        resultRoot.Node.Active = true;
        resultRoot.OnShortage = OnShortage;
        resultRoot.OnAgain = () => StartGame(map.GetLocation(weekQuestId), weekQuestId);
        resultRoot.OnMap = () => StartRoutine(Change(() => ShowMap(weekQuestId)));
        resultRoot.OnMapUpdate = () => StartRoutine(OpenUpdateModal());
        resultRoot.Init(result, map, locationId, weekQuestId, TakeGoalToast(), bAllQuest, bSkip);
    }

    /// <summary>The text that says, once, that the item being collected is there; else empty.</summary>
    string TakeGoalToast()
    {
        if (
            wish is not { NeedItemNum: > 0 } goal
            || ItemDataManager.Get(goal.NeedItemId) is not { } item
            || item.TotalCount < goal.NeedItemNum
        )
            return "";
        wish = null;
        return LocalizeManager.Format(
            goal.IsLevelLimitExceed ? "QUEST_LEVELLIMIT_EXCEED_TOAST" : "QUEST_COMMON_TOAST_ITEM_REQUIRE NUM ACHIEVED_TEXT",
            ResponseCache.GetMasterItem(goal.NeedItemId)?.title
        );
    }
}
