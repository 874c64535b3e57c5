namespace KITRA.SceneQuest.Sequence;

using KITRA.SceneQuest.MapInfo;
using static KITRA.Network.Response.PartSave;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>Decides whether a part with stories around its duel goes on; if not, sets the screen up for a map.</summary>
public sealed class QuestBeginSequence(SceneQuest scene) : QuestSequence(scene)
{
    public override IEnumerator Enter()
    {
        if (Option.isNowAdvBattle)
        {
            Option.partBootStatus = NextStep();
            Option.isNowAdvBattle = Option.partBootStatus != PartBootStatus.NONE;
        }
        if (Option.isNowAdvBattle)
            yield break;
        QuestSystem.Initialize();
        QuestSystem.QuestBeginSequenceEnter();
    }

    public override void Update() => mainScene.NextSequence(QuestState.CREATE_MAP);

    static PartBootStatus NextStep()
    {
        if (ApiManager.HasStartFailed || PartSaveDataManager.Get() is not { id: not 0 } save)
            return PartBootStatus.NONE;
        // The player has come back from the first story, though the saved record may be older than that.
        if (save.scenario is [var first, { status: (int)ScenarioAndTouchStatus.BEGIN }] && first.IsUnfinished())
            first.status = (int)ScenarioAndTouchStatus.END;
        return QuestPartSaveSystem.BootStatusOf(save);
    }
}
