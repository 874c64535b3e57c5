namespace KITRA.SceneBattle.UI;

using Engine;

/// <summary>The seal that counts the skills of a chain and shows their bonus.</summary>
public sealed class BattleScoreChainUIAnimation : UIBase
{
    public ClipPlayer anim = null!;
    public Node? seal;
    public Text? chainLbl;
    public Text? bonusLbl;

    Action? ScoreAction;

    public void ChainIn(int chain, float bonus)
    {
        SetActive(seal, chain >= 2);
        SetText(chainLbl, chain.ToString());
        SetText(bonusLbl, $"×{bonus:0.0#}");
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
