namespace KITRA.SceneBattle.Character;

/// <summary>The states of a dancer's state machine, each played by its name.</summary>
public static class CharacterAnimatorState
{
    public enum State
    {
        Enemy_Dance_Critical_01,
        Enemy_Dance_Nomal_01,
        Wait,
        Enemy_Skill_In,
        Enemy_Skill_Out,
        Lose,
        Win,
        Enemy_Boss_Skill,
        Enemy_Dance_Nomal_07,
        Enemy_Dance_Nomal_06,
        Enemy_Dance_Nomal_02,
        Enemy_Dance_Nomal_03,
        Enemy_Dance_Nomal_04,
        Enemy_Dance_Nomal_05,
        Enemy_Dance_Critical_02,
        Enemy_Dance_Critical_03,
        Enemy_Dance_Critical_04,
        Enemy_Dance_Critical_05,
        Enemy_Dance_Critical_06,
        Enemy_Dance_Critical_07,
        Player_Dance_Critical_01,
        Player_Dance_Nomal_01,
        Player_Skill_In,
        Player_Skill_Out,
        Player_Dance_Nomal_02,
        Player_Dance_Nomal_03,
        Player_Dance_Nomal_05,
        Player_Dance_Nomal_04,
        Player_Dance_Nomal_06,
        Player_Dance_Nomal_07,
        Player_Dance_Critical_02,
        Player_Dance_Critical_03,
        Player_Dance_Critical_04,
        Player_Dance_Critical_05,
        Player_Dance_Critical_06,
        Player_Dance_Critical_07,
    }

    /// <summary>The dance of a temper; any other number counts as the first.</summary>
    public static State Dance(bool isPlayer, bool isCritical, int sins) =>
        Enum.Parse<State>(
            $"{(isPlayer ? "Player" : "Enemy")}_Dance_{(isCritical ? "Critical" : "Nomal")}_{(sins is >= 1 and <= 7 ? sins : 1):00}"
        );
}
