namespace KITRA.SceneBattle.Sequence;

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

/// <summary>Waits until the duel is over and its last skill and gauges have settled. Who leaves need not watch the skills out.</summary>
public sealed class BattleMainSequence(SceneBattle mainScene) : IBattleSequence
{
    public IEnumerator UpdateMain()
    {
        yield return Wait.Until(static () => BattleSystem.IsBattleFinish);
        yield return Wait.While(static () =>
            !BattleSystem.IsBattleRetire && (ActiveSkillController.instance.isUseSkill || BattleSystem.IsWinWait)
        );
        mainScene.NextSequence(SceneBattle.BattleState.BattleEnd);
    }
}
