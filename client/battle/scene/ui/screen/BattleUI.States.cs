namespace KITRA.SceneBattle.UI;

using System.Collections;
using Engine;
using KITRA.SceneBattle.Character;
using Effect = KITRA.Data.CardDataManager.PassiveSkillType;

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
        var chara = field[charaNo];
        yield return Wait.Until(SkillAvailableWithAnim);
        if (state == Effect.paralysis)
        {
            chara.Paralysis();
            yield return StandStill(chara);
            yield break;
        }
        if (state is Effect.frog or Effect.zombies or Effect.scarecrow)
            yield return Wait.While(IsExchange);
        if (field.ImageChange(charaNo) != state)
            yield break;
        chara.SetState(state, true);
        if (state is Effect.sleep or Effect.blackout or Effect.scarecrow)
            yield return StandStill(chara);
        yield return Wait.While(() => field.ImageChange(charaNo) == state);
        chara.SetState(state, false);
    }

    /// <summary>A dancer put out of action during an exchange must not take up the interrupted dance after it.</summary>
    IEnumerator StandStill(CharacterControl chara)
    {
        if (IsExchange())
        {
            chara.ResetAnim();
            yield return Wait.While(IsPlayingSkill);
            chara.PlayWait();
        }
        yield return null;
        chara.ResetSkillAnimationFlag();
    }
}
