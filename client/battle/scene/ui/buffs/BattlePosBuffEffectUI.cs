namespace KITRA.SceneBattle.UI;

using System.Numerics;
using BuffSendData = BattlePassiveSkillUI.BuffSendData;

/// <summary>The lights that fly from a passive skill's bar to each of its targets, by the duel's clock.</summary>
public sealed class BattlePosBuffEffectUI : UIBase
{
    const float useTime = .4f;

    public required Node effectPassiveSkill;
    public required Node effectPassiveSkillResist;

    BattleUI screen = null!;
    Func<float> getTimeFunc = static () => 0;

    public void SetPlaces(BattleUI screen) => this.screen = screen;

    public void SetTimeFunc(Func<float> query) => getTimeFunc = query;

    public void CreateEffect(BuffSendData data)
    {
        var row = (data.isSendPlayer ? screen.passiveSkillPlayer : screen.passiveSkillEnemy).rows[data.sendNo];
        foreach (var target in data.sendPos)
            this.StartRoutine(Fly(data, Node.ToLocal(row.ToWorld(new(96, 0))), PlaceOf(target)));
        if (data.sendPos.Count == 0)
            Arrive(data);
    }

    Vector2 PlaceOf(BuffSendData.SendPos target)
    {
        if (!target.isTeam)
        {
            var field = target.isPlayer ? screen.playerField : screen.enemyField;
            return Node.ToLocal(field.skillGaugePosObjs[target.charaPos].ToWorld(new(72, 24)));
        }
        var row = (target.isPlayer ? screen.buffPlayer : screen.buffEnemy).Node;
        return Node.ToLocal(row.ToWorld(new(target.isPlayer ? row.Rect.X + 40 : row.Rect.Right - 40, row.Rect.Centre.Y)));
    }

    IEnumerator Fly(BuffSendData data, Vector2 from, Vector2 to)
    {
        var first = getTimeFunc();
        var light = Instantiate(data.isResist ? effectPassiveSkillResist : effectPassiveSkill, Node)!;
        light.Rotation = float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X));
        for (var elapsed = 0f; elapsed < useTime && !BattleSystem.IsBattleFinish; elapsed = first - getTimeFunc())
        {
            light.AnchoredPosition = Vector2.Lerp(from, to, elapsed / useTime);
            // Hide it: it stops with the battle's clock and would stay in front of the cut-ins.
            light.Active = !ActiveSkillController.instance.isUseSkill;
            yield return null;
        }
        light.Destroy();
        Arrive(data);
    }

    /// <summary>Lets the icons that this skill cancels break.</summary>
    static void Arrive(BuffSendData data)
    {
        if (data.iconNo != 0)
            PassiveSkillController.instance.canViewIconNo.Add(data.iconNo);
    }
}
