namespace KITRA.SceneQuest.Sequence;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.SceneHome.UI.NoticeWid;

/// <summary>Asks the server how far the player is. The map is built from what is known already, unless a new event has begun.</summary>
public sealed class QuestBootSequence(SceneQuest scene) : QuestSequence(scene)
{
    const int LoadingSteps = 2;

    public override IEnumerator Enter()
    {
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressMax(LoadingSteps);
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_QUEST_INIT"));
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        yield return ApiManager.QuestGetChapter(IsNeedWait(), QueueType.Async);
    }

    public override void Update() => mainScene.NextSequence(QuestState.BEGIN);

    /// <summary>An event is running of which the server has not told yet, or the wanted map is not known.</summary>
    public static bool IsNeedWait() =>
        !MapChoice.Shown().Exists
        || (ResponseCache.MetaGetData?.master_event.list ?? []).Any(row =>
            (EventType)row.type is not (EventType.BirthDay or EventType.Other)
            && row.Start <= GameTimer.Now
            && GameTimer.Now < row.End
            && EventDataManager.GetByEventID(row.id) == null
        );
}
