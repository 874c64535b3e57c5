namespace KITRA.SceneBattle.Sequence;

using System.Collections;
using KITRA.SceneBattle.UI;

/// <summary>Opens the curtain and starts the duel, or computes a skipped one.</summary>
public sealed class BattleStartSequence(SceneBattle mainScene) : IBattleSequence
{
    public IEnumerator UpdateEnter()
    {
        BattleSystem.PlayWait();
        if (BattleUI.Instance is not { } screen)
            yield break;
        var isCut = SceneBattle.Option.IsBattleCut;
        if (!isCut)
        {
            var speaker = CharacterDataStorage.player.GetRandCharaId();
            BattleSoundSystem.PlayVoice(BattleSoundSystem.BattleVoiceId.battle001, speaker, -1, true);
        }
        yield return screen.PlayStageIn(isCut);
        if (!isCut)
            screen.SetMemoryCardAnim();
    }

    public IEnumerator UpdateMain()
    {
        if (SceneBattle.Option.IsBattleCut)
            BattleSystem.CutBattle();
        else
            BattleSystem.BootBattle();
        mainScene.NextSequence(SceneBattle.BattleState.BattleMain);
        yield break;
    }
}

/// <summary>Waits until the duel is over and its last skill and gauges have settled.</summary>
public sealed class BattleMainSequence(SceneBattle mainScene) : IBattleSequence
{
    public IEnumerator UpdateMain()
    {
        while (!BattleSystem.IsBattleFinish || ActiveSkillController.instance.isUseSkill || BattleSystem.IsWinWait)
            yield return null;
        mainScene.NextSequence(SceneBattle.BattleState.BattleEnd);
    }
}
