namespace KITRA.SceneQuest;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneBattle;
using KITRA.SceneQuest.UI;

/// <summary>The server calls of the quest screens. Answers arrive in the stores; a routine's outcome is the call's status.</summary>
public static partial class ApiManager
{
    /// <summary>How the last start of a part ended; None while it is under way, and before the first.</summary>
    public static Status LastQuestStartStatus = Status.None;

    /// <summary>The start of a part or of its duel has not been answered yet.</summary>
    public static bool isNowConnecting;

    public static bool HasStartFailed => LastQuestStartStatus is not (Status.None or Status.Success);

    public static void Reset()
    {
        LastQuestStartStatus = Status.None;
        isNowConnecting = false;
    }

    /// <summary>Refreshes how far the player is in all quests.</summary>
    public static IEnumerator QuestGetChapter(bool bWaitSend, QueueType queueType)
    {
        var call = new QuestGetChapter();
        // The map does not wait for the answer, which may tell of the day's new campaigns and sales.
        call.OnRequestFinish = _ => QuestUI.Instance?.UpdateOffers();
        if (!bWaitSend)
        {
            NetworkManager.StartCoroutineByInstance(WaitQuestEndPart(() => call.Send(queueType)));
            yield break;
        }
        yield return WaitQuestEndPart(null);
        yield return Send(call, queueType);
    }

    /// <summary>An answer that overtook the end of a part would take its clear mark away again.</summary>
    public static IEnumerator WaitQuestEndPart(Action? act)
    {
        yield return Wait.While(NetworkManager.ExistQueue<QuestEndPart>);
        act?.Invoke();
    }

    /// <summary>Asks what a duel can give; after a failure the cache holds nothing rather than another duel's rewards.</summary>
    public static IEnumerator QuestBattleReward(int part_id, bool isDrawLoading)
    {
        var call = new QuestGetBattleInfo();
        call.post_data.part_id = part_id;
        call.OnRequestFinish = _ =>
        {
            if (call.Status != Status.Success)
                ResponseCache.QuestGetBattleInfo = null;
        };
        return Send(call, QueueType.Sync, isDrawLoading);
    }

    /// <summary>With <paramref name="isBattle"/> the caller must follow a success with <see cref="QuestStartBattle"/>.</summary>
    public static IEnumerator QuestStartPart(
        int part_id,
        int tutorial_type,
        int tutorial_step,
        bool bAsync,
        bool isDrawLoading,
        bool isBattle,
        bool isRetold = false
    )
    {
        LastQuestStartStatus = Status.None;
        // The story player and the duel each tell of a refusal themselves.
        var call = new QuestStartPart { IsDisplayModalIfFailed = !isBattle, HandledStatuses = [AppStatus.Ignore] };
        call.post_data.part_id = part_id;
        call.post_data.is_retold = isRetold ? 1 : 0;
        call.post_data.tutorial_type = tutorial_type;
        call.post_data.tutorial_step = tutorial_step;
        call.OnRequestFinish = _ =>
        {
            var isStarted = call.Status == Status.Success;
            // The duel must not end in the gap before its own start is sent.
            isNowConnecting = isStarted && isBattle;
            if (isStarted)
                QuestClearDataManager.UpdatePartInfo_Local(part_id, false, true, -1);
            else
            {
                if (isBattle)
                    BattleSystem.ErrorStop();
                NetworkManager.ClearQueue(true);
            }
            LastQuestStartStatus = call.Status;
        };
        yield return SendStart(call, bAsync, isDrawLoading);
        yield return new Outcome(call.Status);
    }

    /// <summary>Ends as soon as the call is queued.</summary>
    public static IEnumerator QuestEndPart(int part_id, int tutorialType, int tutorialStep)
    {
        var call = new QuestEndPart();
        call.post_data.part_id = part_id;
        call.post_data.tutorial_type = tutorialType;
        call.post_data.tutorial_step = tutorialStep;
        call.Send(QueueType.Sync);
        yield break;
    }

    public static IEnumerator QuestRetireBattle(int part_id)
    {
        var call = new QuestRetireBattle();
        call.post_data.part_id = part_id;
        return Send(call, QueueType.Sync);
    }

    public static IEnumerator QuestQuickClear(int part_id, int clearCount, int maxChallengeCount)
    {
        var call = new QuestQuickBattle();
        call.post_data.part_id = part_id;
        call.post_data.count = clearCount;
        call.post_data.debug_text =
            $"clearCount={clearCount}, maxChallengeCount={maxChallengeCount}, triesLeft={DailyTries.Left(part_id)}";
        return Send(call, QueueType.Sync, withLoading: true);
    }

    public static IEnumerator QuestResetBattleCount(
        int part_id,
        int reset_cost_type,
        string adViewStartTime,
        int haveShowAdCount,
        int maxShowAdCount,
        int count
    )
    {
        var call = new QuestResetBattleCount();
        call.post_data.part_id = part_id;
        call.post_data.reset_cost_type = reset_cost_type;
        call.post_data.quantity = count;
        call.post_data.debug_text = AdDebugText(adViewStartTime, haveShowAdCount, maxShowAdCount);
        return Send(call, QueueType.Sync, withLoading: true);
    }

    public static IEnumerator QuestRecoveryApByAd(string adViewStartTime, int haveShowAdCount, int maxShowAdCount)
    {
        var call = new QuestRecoveryApByAd();
        call.post_data.debug_text = AdDebugText(adViewStartTime, haveShowAdCount, maxShowAdCount);
        return Send(call, QueueType.Sync, withLoading: true);
    }

    static string AdDebugText(string adViewStartTime, int haveShowAdCount, int maxShowAdCount) =>
        $"adViewStartTime={adViewStartTime}, haveShowAdCount={haveShowAdCount}, maxShowAdCount={maxShowAdCount}";

    static IEnumerator SendStart(Base call, bool bAsync, bool withLoading)
    {
        isNowConnecting = true;
        BattleSystem.isErrorEnd = false;
        yield return Send(call, bAsync ? QueueType.Async : QueueType.Sync, withLoading);
        // A dropped call has run no callback.
        if (call.Status == Status.None)
            isNowConnecting = false;
    }

    static IEnumerator Send(Base call, QueueType queue, bool withLoading = false)
    {
        yield return withLoading ? call.SendCovered(queue) : call.Send(queue);
        yield return new Outcome(call.Status);
    }
}
