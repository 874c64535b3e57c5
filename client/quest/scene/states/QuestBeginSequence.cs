namespace KITRA.SceneQuest.Sequence;

using System.Collections;
using KITRA.App;
using KITRA.Data;
using KITRA.Network.Response;
using KITRA.SceneQuest.MapInfo;
using static KITRA.Network.Response.PartSave;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>Decides whether a part with stories around its duel goes on; if not, sets the screen up for a map.</summary>
public sealed class QuestBeginSequence(SceneQuest scene) : QuestSequence(scene)
{
    public override IEnumerator Enter()
    {
        if (Option.isNowAdvBattle)
            Option.isNowAdvBattle = !ApiManager.HasStartFailed && !IsLost();
        if (Option.isNowAdvBattle)
            yield break;
        QuestSystem.Initialize();
        QuestSystem.QuestBeginSequenceEnter();
    }

    public override void Update() => mainScene.NextSequence(QuestState.CREATE_MAP);

    static bool IsLost() =>
        PartSaveDataManager.Get() is { } save && SetPartSaveStatus(save).battle_status == (int)BattleStatus.END_LOSE;

    /// <summary>The player has come back from the first story, though the saved record may be older than that.</summary>
    public static PartSave SetPartSaveStatus(PartSave partSave)
    {
        if (partSave.scenario is [var first, { status: (int)ScenarioAndTouchStatus.BEGIN }] && first.IsUnfinished())
            first.status = (int)ScenarioAndTouchStatus.END;
        else if (partSave.scenario.Length == 0)
            Option.partBootStatus = PartBootStatus.NONE;
        return partSave;
    }
}
