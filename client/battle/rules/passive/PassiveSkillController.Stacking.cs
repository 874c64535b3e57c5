namespace KITRA.SceneBattle;

using static KITRA.Data.CardDataManager;
using BuffSendData = UI.BattlePassiveSkillUI.BuffSendData;
using Effect = KITRA.Network.PassiveSkillType;

// Which effects may lie on one target together.
public sealed partial class PassiveSkillController
{
    /// <summary>An effect that another one replaced. It comes back if that one is cancelled or reflected in the same pass.</summary>
    readonly record struct BackupOverwriteSkill(SkillData baseSkill, SkillData overwriteSkill);

    readonly List<BackupOverwriteSkill> overwriteDatas = [];
    int nowBuffIconNo;

    /// <summary>A state changes how a dancer looks. A target has one at most.</summary>
    public static bool IsState(Effect effect) => effect is Effect.paralysis or (>= Effect.frog and <= Effect.Confusion);

    /// <summary>The effect in force keeps the new one off its target.</summary>
    static bool Refuses(Effect inForce, Effect incoming) =>
        inForce == Effect.refresh
        || incoming switch
        {
            Effect.skillBlock => IsState(inForce),
            Effect.counterBlock => IsState(inForce) || inForce == Effect.skillBlock,
            _ => false,
        };

    /// <summary>The new effect takes a different one off its target.</summary>
    static bool Overwrites(Effect incoming, Effect inForce) =>
        incoming != inForce
        && (incoming, inForce) switch
        {
            (Effect.refresh, _) => true,
            (Effect.excellent, Effect.miss) or (Effect.miss, Effect.excellent) => true,
            (Effect.great, Effect.bad) or (Effect.bad, Effect.great) => true,
            (Effect.skillSpeedUp, Effect.skillSpeedDown) or (Effect.skillSpeedDown, Effect.skillSpeedUp) => true,
            (Effect.goodPerformance, Effect.badPerformance) or (Effect.badPerformance, Effect.goodPerformance) => true,
            (Effect.skillBlock, Effect.counterBlock) => true,
            _ => IsState(incoming) && (IsState(inForce) || inForce is Effect.skillBlock or Effect.counterBlock),
        };

    /// <summary>Admits the entries of one firing, tells the screen, and returns those that got in.</summary>
    List<SkillData> SetData(List<SkillData> datas)
    {
        var firing = datas[0];
        var (category, number) = PassiveIcon.Of(firing);
        var iconNo = PassiveIcon.IsCancel(category) ? ++nowBuffIconNo : 0;
        var send = new BuffSendData();
        send.SetNo(category, number, iconNo);

        var admitted = new List<SkillData>();
        foreach (var entry in datas)
        {
            if (!CheckSetData(entry))
                continue;
            var icon = new SkillBuffIconData { iconNo = iconNo };
            var startTurn = entry.End == PassiveSkillEndType.turnRoundUp ? NextWholeTurn : 0;
            if (icon.SetData(category, number, entry.targetCharaNo, 0, entry.isTargetPlayer, startTurn, entry.Effect))
                buffAct?.Invoke(icon);
            send.SetPos(entry.isTargetPlayer, entry.targetCharaNo);
            admitted.Add(entry);
        }

        if (firing.tieType != TieType.activeSkill && admitted.Count > 0 && passvieIconAct != null)
        {
            send.SetCard(firing.isPlayer, firing.tieType != TieType.memory, firing.charaNo);
            passvieIconAct(send, firing.isPlayer);
        }
        else if (iconNo != 0)
            canViewIconNo.Add(iconNo);
        return admitted;
    }

    bool CheckSetData(SkillData data)
    {
        var same = ValidSkills.FindAll(entry => entry.HasSameTarget(data));
        if (same.Exists(entry => Refuses(entry.Effect, data.Effect)))
            return false;

        // What is promised for the whole duel gives way to a passing opposite. Its skill tries again.
        if (data.Duration == ForEver && same.Exists(entry => entry.Duration != ForEver && Overwrites(entry.Effect, data.Effect)))
            return false;

        // Appeal adds up; of any other effect only the stronger one stays.
        if (data.Effect is not (Effect.appealUp or Effect.appealDown))
        {
            if (same.Exists(entry => entry.Effect == data.Effect && IsOldStrength(entry, data)))
                return false;
            ValidSkills.RemoveAll(entry => entry.HasSameTarget(data) && entry.Effect == data.Effect);
        }
        foreach (var replaced in same.Where(entry => Overwrites(data.Effect, entry.Effect)))
        {
            overwriteDatas.Add(new(replaced, data));
            ValidSkills.Remove(replaced);
        }
        ValidSkills.Add(data);
        return true;
    }

    /// <summary>The effect in force is stronger than the new one, or as strong and lasts at least as long.</summary>
    bool IsOldStrength(SkillData skill, SkillData newSkill)
    {
        if (skill.value != newSkill.value)
            return skill.value > newSkill.value;
        if (skill.Duration == ForEver || newSkill.Duration == ForEver)
            return skill.Duration == ForEver;
        return skill.End switch
        {
            PassiveSkillEndType.Time => skill.Duration - (skill.startTime - Now) >= newSkill.Duration,
            PassiveSkillEndType.turn or PassiveSkillEndType.turnRoundUp => skill.Duration - (Turn - skill.startTime)
                >= newSkill.Duration,
            PassiveSkillEndType.ScoreChangeNum => skill.Duration - (ScoreChanges(skill.isTargetPlayer) - skill.startTime)
                >= newSkill.Duration,
            PassiveSkillEndType.scoreChangeTiming => true,
            _ => newSkill.Duration <= 0,
        };
    }
}
