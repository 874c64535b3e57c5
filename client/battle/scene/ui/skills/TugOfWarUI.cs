namespace KITRA.SceneBattle.UI;

/// <summary>Two ropes that meet where an exchange of skills stands, each with its troupe's handle.</summary>
public sealed class TugOfWarUI : UIBase
{
    /// <summary>Rope lengths a second.</summary>
    const float changeGaugeSpeed = 3.3f;

    public required Picture arrowGaugePlayer;
    public required Picture arrowGaugeEnemy;
    public required BattleActiveSkillArrowHandleAnimation HandlePlayerAnim;
    public required BattleActiveSkillArrowHandleAnimation HandleEnemyAnim;
    public required ClipPlayer clash;

    float playerGoal;
    float enemyGoal;
    bool isContested;

    /// <summary>Both ropes lie slack.</summary>
    public void Clear()
    {
        playerGoal = 0;
        enemyGoal = 0;
        isContested = false;
        arrowGaugePlayer.FillAmount = 0;
        arrowGaugeEnemy.FillAmount = 0;
        HideHandles();
    }

    /// <summary>A side pulls its rope to a share of the track; a counter pushes the other rope back.</summary>
    public void Pull(bool isPlayer, float share, bool isCounter) =>
        (isPlayer ? HandlePlayerAnim : HandleEnemyAnim).Anim(() => SetGoals(isPlayer, share, isCounter));

    void SetGoals(bool isPlayer, float share, bool isCounter)
    {
        share = Math.Clamp(share, 0, 1);
        var other = isCounter ? 1 - share : 0;
        playerGoal = isPlayer ? share : other;
        enemyGoal = isPlayer ? other : share;
        isContested = isCounter;
    }

    public void HideHandles()
    {
        HandlePlayerAnim.Node.Active = false;
        HandleEnemyAnim.Node.Active = false;
    }

    protected override void OnFrame()
    {
        var length = arrowGaugePlayer.Node.Width;
        var ours = Move(arrowGaugePlayer, playerGoal);
        var theirs = Move(arrowGaugeEnemy, enemyGoal);
        HandlePlayerAnim.Node.AnchoredPosition = new(length * (ours - .5f) - 36, 0);
        HandleEnemyAnim.Node.AnchoredPosition = new(length * (.5f - theirs) + 36, 0);
        if (!isContested || ours != playerGoal || theirs != enemyGoal)
            return;
        isContested = false;
        clash.Node.AnchoredPosition = new(length * (ours - .5f), 0);
        clash.Stop();
        clash.Play("Arrow_Gauge_Counter");
    }

    static float Move(Picture rope, float goal)
    {
        var step = changeGaugeSpeed * Clock.Delta;
        var way = goal - rope.FillAmount;
        rope.FillAmount = Math.Abs(way) <= step ? goal : rope.FillAmount + Math.Sign(way) * step;
        return rope.FillAmount;
    }
}

/// <summary>A troupe's handle, which grips before its rope moves. Behind a film it does so once it is shown again.</summary>
public sealed class BattleActiveSkillArrowHandleAnimation : UIBase
{
    public required ClipPlayer anim;

    Action? action;

    public void Anim(Action action)
    {
        this.action = action;
        SetActive(this, true);
        Node.SetLast();
        anim.Stop();
        anim.Play("Arrow_Gauge_Chain");
    }

    /// <summary>An event of the clip.</summary>
    public void StartAction()
    {
        action?.Invoke();
        action = null;
    }
}
