namespace KITRA.SceneBattle.UI;

/// <summary>The house answers to the duel: the leader's light grows, the other's fades, and the audience leans and jumps.</summary>
public sealed class HouseUI : UIBase
{
    /// <summary>The lead, as a share of the stage's first line, that has the whole house on one side.</summary>
    const float ClearLead = .2f;

    public required Group playerLight;
    public required Group enemyLight;
    public required Node crowd;

    /// <summary>Darkens the scenery while skills are called.</summary>
    public required Picture dimmer;

    float cheer;
    float? verdict;

    /// <summary>From -1, all for the rivals, to 1, all for us.</summary>
    public float Lead { get; private set; }

    /// <summary>From 0 to 1: how wildly the audience moves.</summary>
    public float Excitement => BattleSystem.isFever ? 1 : Math.Clamp(.3f + .35f * Lead + cheer, .05f, 1);

    public void Cheer() => cheer = .7f;

    public void Decide(bool isWin) => verdict = isWin ? 1 : -1;

    protected override void OnFrame()
    {
        var ours = ScoreController.player;
        var ahead = ours.totalScore - ScoreController.enemy.totalScore;
        var goal = verdict ?? Math.Clamp(ahead / Math.Max(1, ours.firstThreshold * ClearLead), -1, 1);
        Lead = float.Lerp(Lead, goal, Math.Min(1, Clock.Delta * 3));
        cheer = Math.Max(0, cheer - Clock.Delta * .5f);
        var dim = ActiveSkillController.instance.isUseSkill ? 1 : -1;
        dimmer.Alpha = Math.Clamp(dimmer.Alpha + dim * Clock.Delta * 3, 0, .55f);
        Light(playerLight, Lead);
        Light(enemyLight, -Lead);
        crowd.Shift = new(0, Excitement * 16 * MathF.Abs(MathF.Sin(StageBeat.Beat * MathF.PI)));
    }

    static void Light(Group light, float lead)
    {
        light.Alpha = Math.Min(1, .7f + .5f * lead);
        light.Node.Scale = new(.9f + .2f * lead, 1);
    }
}
