namespace KITRA.SceneQuest;

using KITRA.App;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.Sequence;
using KITRA.SceneQuest.UI;
using VemraUtil.Scene;

/// <summary>The states of the quest scene.</summary>
public enum QuestState
{
    BOOT,
    BEGIN,
    CREATE_MAP,
    BATTLE_RESULT_UPDATE,
    EXTEND_LINE,
    CHAPTER_CHANGE,
    MAP_CHANGE,
    MAIN,
    OPEN_BATTLE_PREPARE,
    OPEN_EVENT_TOP,
    CHAPTER_SELECT,
    TO_ADV,
    TO_HOME,
    TO_ADV_BATTLE,
}

/// <summary>The scene of the chapter maps: runs one state at a time, from the first server call to a map that takes taps.</summary>
public sealed partial class SceneQuest : SceneBase
{
    public string modalReviewPrefab = "";
    readonly Dictionary<QuestState, IBaseSceneQuestSequence> questSeqs = [];
    IBaseSceneQuestSequence? currentSeq;
    bool isSequenceChange;

    protected override void OnCreate()
    {
        base.OnCreate();
        questSeqs[QuestState.BOOT] = new QuestBootSequence(this);
        questSeqs[QuestState.BEGIN] = new QuestBeginSequence(this);
        questSeqs[QuestState.CREATE_MAP] = new QuestCreateMapSequence(this);
        questSeqs[QuestState.BATTLE_RESULT_UPDATE] = new QuestBattleResultUpdateSequence(this);
        questSeqs[QuestState.EXTEND_LINE] = new QuestExtendLineToComaSequence(this);
        questSeqs[QuestState.CHAPTER_CHANGE] = new QuestChapterChangeSequence(this);
        questSeqs[QuestState.MAP_CHANGE] = new QuestMapChangeSequence(this);
        questSeqs[QuestState.MAIN] = new QuestMainSequence(this);
        questSeqs[QuestState.OPEN_BATTLE_PREPARE] = new QuestOpenBattlePrepareSequence(this);
        questSeqs[QuestState.OPEN_EVENT_TOP] = new QuestOpenEventTopSequence(this);
        questSeqs[QuestState.CHAPTER_SELECT] = new QuestChapterSelectSequence(this);
        questSeqs[QuestState.TO_ADV] = new QuestToAdvSequence(this);
        questSeqs[QuestState.TO_ADV_BATTLE] = new QuestToAdvBattleSecuence(this);
    }

    protected override IEnumerator? OnFirstFrame()
    {
        NextSequence(QuestState.BOOT);
        return SequenceProcess();
    }

    public void NextSequence(QuestState state) => StartRoutine(Rescue.Need(_NextSequence(state)));

    IEnumerator SequenceProcess()
    {
        while (true)
        {
            var state = currentSeq;
            if (!isSequenceChange)
                state?.Update();
            // A state that was entered without waiting goes on in the same frame.
            if (isSequenceChange || currentSeq == state)
                yield return null;
        }
    }

    IEnumerator _NextSequence(QuestState state)
    {
        isSequenceChange = true;
        if (currentSeq != null)
            yield return currentSeq.Exit();
        currentSeq = null;
        yield return questSeqs[state].Enter();
        currentSeq = questSeqs[state];
        isSequenceChange = false;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        NoticeWidManager.EnableNoticeToast = false;
        Option.InitUseQuestAppParam();
        Option.InitInfo();
        Option.InitBootInfo();
        Option.InitFromEventTopInfo();
        Option.InitNotOpenPartIDs();
        ComaDataManager.DestroySingleton();
        NextOpenRequireModalSetting.DestroySingleton();
        BattlePrepareModalSetting.DestroySingleton();
        QuickClearModalSetting.DestroySingleton();
        ResetBattleCountModalSetting.DestroySingleton();
        ChapterSelectModalUISetting.DestroySingleton();
        QuestSystem.DestroySingleton();
    }
}
