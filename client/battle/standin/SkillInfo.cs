namespace KITRA.SceneBattle.UI;

using KITRA.Data;

// Stand-in for battle: no skill list opens.
public static class BattleSkillInfoModalUI
{
    public static void Open(
        bool isPlayer,
        TeamDataManager.TeamData? myTeam,
        TeamDataManager.TeamData? enemyTeam,
        Action? closeAction
    ) => closeAction?.Invoke();
}
