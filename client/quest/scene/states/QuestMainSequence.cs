namespace KITRA.SceneQuest.Sequence;

using KITRA.Common.Card;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>The map takes taps. Duels open their dialogs without leaving this state.</summary>
public sealed partial class QuestMainSequence(SceneQuest scene) : QuestSequence(scene)
{
    public override IEnumerator Enter()
    {
        var isPreparing = Option.isOpenBattlePrepareModal;
        QuestSystem.QuestMainSequenceEnter();
        CardLoader.StartCoroutineByInstance(TeamCards.FetchPictures());
        // Lessons on the map would lie over a duel's preparation and wait for taps that it holds. They come the next time.
        if (!isPreparing)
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
