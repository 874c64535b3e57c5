namespace KITRA.SceneBattle.UI;

using Engine;

/// <summary>The motions of an exchange's display: its way in and out, the arrow to the leader, and each side's gain or loss.</summary>
public sealed class BattleScoreSkillUIAnimation : UIBase
{
    public ClipPlayer anim = null!;
    public ClipPlayer totalAnim = null!;
    public ClipPlayer scorePlayerLblAnim = null!;
    public ClipPlayer scoreEnemyLblAnim = null!;
    public Node? arrowPlayer;
    public Node? arrowEnemy;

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
        SetActive(arrowPlayer, isPlayerDirection);
        SetActive(arrowEnemy, !isPlayerDirection);
    }

    public void HideArrows()
    {
        SetActive(arrowPlayer, false);
        SetActive(arrowEnemy, false);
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
