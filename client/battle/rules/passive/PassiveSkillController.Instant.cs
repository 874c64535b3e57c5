namespace KITRA.SceneBattle;

using Effect = KITRA.Network.PassiveSkillType;

// What acts once, right after a firing pass: reflects, cancels, charge, score, extensions, and the start of states.
public sealed partial class PassiveSkillController
{
    /// <summary>Everything that was handled here since the last exchange of active skills ended.</summary>
    readonly List<SkillData> activeRemoveDatas = [];

    static bool ActsOnce(Effect effect) =>
        effect
            is Effect.skillGaugeUp
                or Effect.skillGaugeDown
                or Effect.scoreUp
                or Effect.scoreDown
                or Effect.effectCancel
                or Effect.effectExtendedTime;

    void InstantlySkill()
    {
        ApplyReflects();
        foreach (var cancel in ValidSkills.FindAll(entry => entry.Effect == Effect.effectCancel))
        {
            activeRemoveDatas.Add(cancel);
            TakeNamedEffects(cancel);
        }
        overwriteDatas.Clear();

        // A score change can start another pass; taking these out first keeps them from acting twice.
        var entries = ValidSkills.ToArray();
        ValidSkills.RemoveAll(entry => ActsOnce(entry.Effect));
        foreach (var entry in entries)
        {
            if (IsState(entry.Effect))
                StartState(entry);
            else if (ActsOnce(entry.Effect) && entry.Effect != Effect.effectCancel)
                Act(entry);
        }
    }

    /// <summary>Sends effects back to the same slot of their owner's team, once for each firing.</summary>
    void ApplyReflects()
    {
        var reflected = new List<SkillData>();
        foreach (var mirror in ValidSkills.FindAll(entry => entry.Effect == Effect.reflect && !entry.isReflect))
        foreach (var taken in TakeNamedEffects(mirror))
            if (!reflected.Exists(entry => entry.SkillNo == taken.SkillNo))
                reflected.Add(taken with { isTargetPlayer = taken.isPlayer, isReflect = true, isStart = false });
        foreach (var entry in reflected)
            SetData([entry]);
    }

    /// <summary>Removes from its target the effects that a cancel or a reflect names, and returns them.</summary>
    List<SkillData> TakeNamedEffects(SkillData taker)
    {
        var taken = ValidSkills.FindAll(entry => Names(taker, entry));
        foreach (var entry in taken)
        {
            activeRemoveDatas.Add(entry);
            OverwriteDataRevival(entry);
            ValidSkills.Remove(entry);
        }
        return taken;
    }

    static bool Names(in SkillData actor, in SkillData entry) => entry.Effect == actor.NamedEffect && entry.HasSameTarget(actor);

    void OverwriteDataRevival(in SkillData data)
    {
        foreach (var backup in overwriteDatas)
            if (backup.overwriteSkill.Effect == data.Effect && backup.overwriteSkill.HasSameTarget(data))
                ValidSkills.Add(backup.baseSkill);
    }

    /// <summary>Charge and score always change on the owner's side, whichever side the skill aims at.</summary>
    void Act(SkillData entry)
    {
        activeRemoveDatas.Add(entry);
        var amount = entry.Effect is Effect.skillGaugeDown or Effect.scoreDown ? -entry.value : entry.value;
        switch (entry.Effect)
        {
            case Effect.skillGaugeUp or Effect.skillGaugeDown:
                foreach (var slot in SlotsOf(entry))
                    ActiveSkillController.instance.AddSkillTime(entry.isPlayer, slot, amount);
                break;
            case Effect.scoreUp or Effect.scoreDown:
                ScoreController.Of(entry.isPlayer).ScoreVariation(amount);
                break;
            case Effect.effectExtendedTime:
                for (var i = 0; i < ValidSkills.Count; i++)
                    if (Extends(entry, ValidSkills[i]))
                        ValidSkills[i] = ValidSkills[i].Extended(entry.Duration);
                break;
        }
    }

    /// <summary>One that lies on a troupe lengthens the effects on its dancers, too.</summary>
    static bool Extends(in SkillData extension, in SkillData entry) =>
        entry.Effect == extension.NamedEffect
        && entry.Duration != ForEver
        && entry.isTargetPlayer == extension.isTargetPlayer
        && (extension.targetCharaNo == WholeTeam || extension.targetCharaNo == entry.targetCharaNo);

    static IEnumerable<int> SlotsOf(SkillData entry) =>
        entry.targetCharaNo == WholeTeam ? Enumerable.Range(0, CharacterDataStorage.Slots) : [entry.targetCharaNo];

    /// <summary>Shows a state on its dancers, once, as soon as it is due.</summary>
    void StartState(SkillData state)
    {
        activeRemoveDatas.Add(state);
        // The entry may have been extended, started or removed since the caller read it.
        var at = ValidSkills.FindIndex(entry => entry.SkillNo == state.SkillNo && entry.HasSameTarget(state));
        if (at < 0 || ValidSkills[at].isStart || StartsLater(state))
            return;
        ValidSkills[at] = ValidSkills[at] with { isStart = true };
        foreach (var slot in SlotsOf(state))
            stateAction?.Invoke(state.isTargetPlayer, slot, state.Effect);
    }

    /// <summary>Starts the states that were fired during the last turn. Plain paralysis shows in the dance instead.</summary>
    void StateSkillAfterTurn()
    {
        foreach (var state in ValidSkills.FindAll(entry => IsState(entry.Effect) && entry.Effect != Effect.paralysis))
            StartState(state);
    }

    /// <summary>The state that a dancer shows; 0 for none.</summary>
    public Effect GetImageChangeSkill(bool isPlayer, int charaNo)
    {
        foreach (var entry in ValidSkills)
            if (IsState(entry.Effect) && entry.Covers(isPlayer, charaNo))
                return entry.Effect;
        return default;
    }

    /// <summary>The effects of both teams that replace a dancer's picture, so that these can be loaded beforehand.</summary>
    public int[] CheckImageChangeSkill() =>
        [
            .. (
                from slot in Enumerable.Range(0, CharacterDataStorage.Slots)
                from side in bothSides
                from tie in new[] { TieType.chara, TieType.activeSkill, TieType.memory }
                let row = SkillData.Of(slot, side, tie).skill?.passiveSkill
                where (Effect?)row?.effect_type is Effect.frog or Effect.zombies or Effect.scarecrow
                select row.effect_type
            ).Distinct(),
        ];
}
