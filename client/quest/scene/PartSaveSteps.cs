namespace KITRA.SceneQuest;

using KITRA.Network.Response;
using static KITRA.Network.Response.PartSave;

/// <summary>Reads how far the steps of a saved part have come.</summary>
static class PartSaveSteps
{
    public static bool IsUnfinished(this PartSave.Scenario story) =>
        (ScenarioAndTouchStatus)story.status is ScenarioAndTouchStatus.BEGIN or ScenarioAndTouchStatus.IN_PROGRESS;

    public static bool IsRead(this PartSave.Scenario story) => story.status == (int)ScenarioAndTouchStatus.END;

    public static bool IsBattleUnfinished(this PartSave save) =>
        (BattleStatus)save.battle_status is BattleStatus.BEGIN or BattleStatus.IN_PROGRESS;

    public static bool IsBattleWon(this PartSave save) => save.battle_status == (int)BattleStatus.END_WIN;

    public static bool IsTouchPending(this PartSave save) => save.suggestion_status == (int)ScenarioAndTouchStatus.IN_PROGRESS;
}
