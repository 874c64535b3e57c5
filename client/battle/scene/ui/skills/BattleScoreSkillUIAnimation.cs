namespace KITRA.SceneBattle.UI;

/// <summary>The motions of an exchange's display: its way in and out, the arrow to the leader, and each side's gain or loss.</summary>
public sealed class BattleScoreSkillUIAnimation : UIBase
{
    public required ClipPlayer anim;
    public required ClipPlayer totalAnim;
    public required ClipPlayer scorePlayerLblAnim;
    public required ClipPlayer scoreEnemyLblAnim;
    public required Node arrowPlayer;
    public required Node arrowEnemy;

    /// <summary>The arrow points to our side.</summary>
    public bool isPlayerDirection { get; set; }

    public void SkillInAnim() => anim.Play("Score_Skill_In");

    public void SkillCounterAnim() => anim.Play("Score_Skill_Counter");

    public IOperation SkillOutAnim() => anim.Play("Score_Skill_Out");

    /// <summary>The lead has changed sides.</summary>
    public void ArrowChangeAnim()
    {
        ArrowChange();
        Restart(totalAnim, "Score_Skill_ArrowChange");
    }

    public void ArrowChange()
    {
        arrowPlayer.Active = isPlayerDirection;
        arrowEnemy.Active = !isPlayerDirection;
    }

    public void HideArrows()
    {
        arrowPlayer.Active = false;
        arrowEnemy.Active = false;
    }

    public void SetPlayerScoreLblAnim(bool isUp) => Restart(scorePlayerLblAnim, isUp ? "Score_Skill_Up" : "Score_Skill_Down");

    public void SetEnemyScoreLblAnim(bool isUp) =>
        Restart(scoreEnemyLblAnim, isUp ? "Score_Skill_Up_Enemy" : "Score_Skill_Down_Enemy");

    static void Restart(ClipPlayer player, string clip)
    {
        SetActive(player, true);
        player.Stop();
        player.Play(clip);
    }
}
