namespace KITRA.SceneBattle.UI;

/// <summary>The seal that counts the skills of a chain and shows their bonus.</summary>
public sealed class BattleScoreChainUIAnimation : UIBase
{
    public required ClipPlayer anim;
    public required Node seal;
    public required Text chainLbl;
    public required Text bonusLbl;

    Action? ScoreAction;

    public void ChainIn(int chain, float bonus)
    {
        seal.Active = chain >= 2;
        chainLbl.Value = chain.ToString();
        bonusLbl.Value = $"×{bonus:0.0#}";
        anim.Stop();
        anim.Play("Skill_Chain_In");
    }

    /// <summary>The seal drops onto the total; the action runs as it lands.</summary>
    public IOperation ChainOut(Action action)
    {
        ScoreAction = action;
        SetActive(this, true);
        return anim.Play("Skill_Chain_Out");
    }

    /// <summary>An event of the out clip.</summary>
    public void ScoreActionStart() => ScoreAction?.Invoke();
}
