namespace KITRA.SceneBattle.UI;

using Effect = KITRA.Network.PassiveSkillType;
using IconData = PassiveSkillController.SkillBuffIconData;

/// <summary>A row of the effects on a side or on one dancer; an icon goes when no skill shows it any more.</summary>
public sealed class BattleBuffUI : UIBase
{
    public required BattleBuffIconUI buffObj;

    readonly List<BattleBuffIconUI> iconDatas = [];
    Func<int> getTurnFunc = static () => 0;

    public void SetTurnFunc(Func<int> query) => getTurnFunc = query;

    public void CreateBuff(IconData data)
    {
        if (iconDatas.Find(icon => icon.CheckData(data)) is { } known)
        {
            known.Overlap(data.overlapNum);
            if (data.isResist)
                known.SetResist(data);
        }
        else if (!data.isResist && Node.ActiveInTree)
        {
            var icon = Instantiate(buffObj, Node)!;
            icon.CreateBuff(data, getTurnFunc);
            iconDatas.Add(icon);
        }
    }

    protected override void OnFrame()
    {
        for (var i = iconDatas.Count - 1; i >= 0; i--)
            if (!IconCheak(iconDatas[i]))
            {
                iconDatas[i].Leave();
                iconDatas.RemoveAt(i);
            }
    }

    /// <summary>Brings an icon up to date; false when it is to go.</summary>
    static bool IconCheak(BattleBuffIconUI icon)
    {
        var data = icon.GetIconData();
        if (data.isResist)
            return !icon.isResistAnimEnd;
        var count = PassiveSkillController.instance.CheckPassiveNumByIcon(data);
        if (count < data.overlapNum)
            icon.OverlapDown(count);
        else
            icon.Overlap(count);
        if (data.effectId == Effect.protection && data.target == PassiveSkillController.WholeTeam)
            icon.Protection(ScoreController.Of(data.isPlayer).isUseProtection);
        return count > 0;
    }
}
