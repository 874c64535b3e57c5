namespace KITRA.SceneQuest.Sequence;

using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI;

/// <summary>The map takes taps. Duels open their dialogs without leaving this state.</summary>
public sealed partial class QuestMainSequence(SceneQuest scene) : QuestSequence(scene)
{
    public override IEnumerator Enter()
    {
        QuestSystem.QuestMainSequenceEnter();
        TeamCards.FetchPictures();
        yield return StartTutorial();
    }

    public override void Update()
    {
        if (ComaDataManager.IsPushScenarioStartButton)
            mainScene.NextSequence(QuestState.TO_ADV);
        else if (QuestSystem.IsPushChapterSelectButton)
            mainScene.NextSequence(QuestState.CHAPTER_SELECT);
        else if (QuestSystem.TravelRequest is { } state)
            mainScene.NextSequence(state);
    }
}
