namespace KITRA.SceneQuest.Sequence;

using KITRA.Notice;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>Lights the stars that the last duel has won.</summary>
public sealed class QuestBattleResultUpdateSequence(SceneQuest scene) : QuestSequence(scene)
{
    /// <summary>Until the picture of the screen before has faded, nobody would see the reward.</summary>
    const float SettleSeconds = .3f;

    public override IEnumerator Enter()
    {
        yield return Wait.Seconds(SettleSeconds);
        QuestUI.Instance?.ReceiveHantPoints();
        yield return ComaDataManager.UpdateBattleResult();
    }

    public override void Update() => mainScene.NextSequence(QuestState.EXTEND_LINE);
}

/// <summary>Strings the ropes, lights what the last play has opened, and shows what follows a play.</summary>
public sealed class QuestExtendLineToComaSequence(SceneQuest scene) : QuestSequence(scene)
{
    public override IEnumerator Enter()
    {
        if (!Option.IsFromQuest())
        {
            yield return ComaDataManager.LatestExtendLineToNextComa(true);
            yield return ComaDataManager.ShowWhereItGoesOn();
            yield break;
        }
        var partID = Option.nowPlayPartID;
        if (QuestClearDataManager.GetNowModeClearInfo(partID) is not { } record)
            yield break;
        var isCleared = record.is_clear == 1;
        var isFirstClear = isCleared && !Option.isClearNowPlayPart;
        if (isFirstClear)
            yield return OpenWhatFollows(partID);
        else if (isCleared)
            yield return ComaDataManager.PlayAllOpenPart();
        yield return ShowTriggeredSales(() => QuestUI.Instance?.SetActiveAllAdModalButtonUI(false));
        if (isFirstClear && QuestTutorial.IsOver && ModalReview.IsNeedReview(partID))
            yield return Templates.Load<ModalReview>(mainScene.modalReviewPrefab)?.Open();
    }

    static IEnumerator OpenWhatFollows(int partID)
    {
        yield return ComaDataManager.NextPartOpen();
        yield return ComaDataManager.MoveLocationMarkToNextPart();
        QuestSystem.CreateOpenSecretMapToast(partID);
        yield return ComaDataManager.PlayAllOpenPart();
        var map = ComaDataManager.Map;
        if (Option.isClearNowPlayChapter || map != map.Normal || !map.EndsWith(partID))
            yield break;
        ChapterNoticeManager.AfterClear();
        if (map == MapId.First)
        {
            SaveData.Instance.userData.IsFirstVictoryNews = true;
            SaveData.Instance.SaveSoon();
        }
    }

    public override void Update() => mainScene.NextSequence(QuestState.MAIN);
}
