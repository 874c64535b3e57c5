namespace KITRA.SceneBattle.UI;

using KITRA.SceneBattle.Character;
using Effect = KITRA.Network.PassiveSkillType;

public sealed partial class BattleUI
{
    static bool IsExchange() => ActiveSkillController.instance.isUseSkill;

    /// <summary>Shows on a dancer what a passive skill has done to it, for as long as that lasts.</summary>
    public void StateAnim(bool isPlayer, int charaNo, Effect type)
    {
        if (PassiveSkillController.IsState(type) && BattleCards.At(isPlayer, charaNo) != null)
            this.StartRoutine(StateAnimProc(FieldOf(isPlayer), charaNo, type));
    }

    IEnumerator StateAnimProc(FieldController field, int charaNo, Effect state)
    {
        yield return Wait.Until(SkillAvailableWithAnim);
        if (state == Effect.paralysis)
        {
            field.CharaParalysis(charaNo);
            yield return StandStill(field, charaNo);
            yield break;
        }
        if (state is Effect.frog or Effect.zombies or Effect.scarecrow)
            yield return Wait.While(IsExchange);
        if (field.ImageChange(charaNo) != state)
            yield break;
        var show = LookOf(field, state);
        show(charaNo, true);
        if (state is Effect.sleep or Effect.blackout or Effect.scarecrow)
            yield return StandStill(field, charaNo);
        yield return Wait.While(() => field.ImageChange(charaNo) == state);
        show(charaNo, false);
    }

    static Action<int, bool> LookOf(FieldController field, Effect state) =>
        state switch
        {
            Effect.frog => field.CharaFlog,
            Effect.berserker => field.CharaBerserker,
            Effect.zombies => field.CharaZombies,
            Effect.sleep => field.CharaSleep,
            Effect.poison => field.CharaPoison,
            Effect.blackout => field.CharaBlackout,
            Effect.scarecrow => field.CharaScarecrow,
            Effect.Confusion => field.CharaConfusion,
            _ => throw new ArgumentOutOfRangeException(nameof(state)),
        };

    /// <summary>A dancer put out of action during an exchange must not take up the interrupted dance after it.</summary>
    IEnumerator StandStill(FieldController field, int charaNo)
    {
        if (IsExchange())
        {
            field.ResetAnim(charaNo);
            yield return Wait.While(IsPlayingSkill);
            field.CharaWait(charaNo);
        }
        yield return null;
        field.ResetSkillAnimationFlag(charaNo);
    }
}
