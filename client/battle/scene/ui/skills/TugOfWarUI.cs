namespace KITRA.SceneBattle.UI;

using Engine;

/// <summary>Two ropes that meet where an exchange of skills stands, each with its troupe's handle.</summary>
public sealed class TugOfWarUI : UIBase
{
    /// <summary>Rope lengths a second.</summary>
    const float changeGaugeSpeed = 3.3f;

    public Picture arrowGaugePlayer = null!;
    public Picture arrowGaugeEnemy = null!;
    public ClipPlayer HandlePlayerAnim = null!;
    public ClipPlayer HandleEnemyAnim = null!;
    public ClipPlayer clash = null!;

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
    public void Pull(bool isPlayer, float share, bool isCounter)
    {
        share = Math.Clamp(share, 0, 1);
        var other = isCounter ? 1 - share : 0;
        playerGoal = isPlayer ? share : other;
        enemyGoal = isPlayer ? other : share;
        isContested = isCounter;
        var handle = isPlayer ? HandlePlayerAnim : HandleEnemyAnim;
        SetActive(handle, true);
        handle.Node.SetLast();
        handle.Stop();
        handle.Play("Arrow_Gauge_Chain");
    }

    public void HideHandles()
    {
        SetActive(HandlePlayerAnim, false);
        SetActive(HandleEnemyAnim, false);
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
