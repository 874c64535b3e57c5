namespace KITRA.SceneBattle;

using static BattleSoundSystem;
using CutInData = UI.BattleCutInSkillUI.CutInData;
using SkillDataCache = ActiveSkillController.ActiveSkillDataCache.SkillDataCache;

// Resolving an activation once its chain window has closed, and showing it.
public sealed partial class ActiveSkillController
{
    /// <summary>Seconds for which a cut-in panel stands.</summary>
    const float cutinTime = .6f;
    const float cutinMovieTime = 3.53f;

    /// <summary>By the number of skills in the chain.</summary>
    static readonly float[] chainBonus = [1, 1, 1.1f, 1.2f, 1.25f, 1.3f, 1.35f];

    Func<CutInData, ISkillCutIn?>? setSkillCutInData;
    Action<int, int, bool, int, float>? skillCutInScoreAnim;
    Action<int, int, int>? skillCutInScoreDivisionAnim;
    Func<bool>? isEndSkillCutInScoreDivisionAnim;
    Action? skillCutInEnd;

    /// <param name="SetSkillCutInData">Shows one cut-in panel.</param>
    /// <param name="SkillCutInScoreAnim">Shows one skill's step: difference, result score, side, chain number, bonus.</param>
    /// <param name="SkillCutInScoreDivisionAnim">Splits the result: ratio, result score, number of the player's skills.</param>
    /// <param name="IsEndSkillCutInScoreDivisionAnim">True once the split has been applied.</param>
    /// <param name="SkillCutinEnd">The last panel has left.</param>
    public void SetScoreCutInAnimAction(
        Func<CutInData, ISkillCutIn?> SetSkillCutInData,
        Action<int, int, bool, int, float> SkillCutInScoreAnim,
        Action<int, int, int> SkillCutInScoreDivisionAnim,
        Func<bool> IsEndSkillCutInScoreDivisionAnim,
        Action SkillCutinEnd
    )
    {
        setSkillCutInData = SetSkillCutInData;
        skillCutInScoreAnim = SkillCutInScoreAnim;
        skillCutInScoreDivisionAnim = SkillCutInScoreDivisionAnim;
        isEndSkillCutInScoreDivisionAnim = IsEndSkillCutInScoreDivisionAnim;
        skillCutInEnd = SkillCutinEnd;
    }

    ActiveSkillDataCache PreFirstSkillActivation(bool IsPlayer)
    {
        var result = new ActiveSkillDataCache();
        var situation = result.Situation;
        situation.activationCount = activationCount;
        ResolveSide(IsPlayer, situation, result.FirstSkillDataCache);
        ResolveSide(!IsPlayer, situation, result.CounterSkillDataCache);

        var difference = situation.GetScore();
        situation.isPlayerWin = IsPlayer ? difference >= 0 : difference <= 0;
        var passives = PassiveSkillController.instance;
        foreach (var step in result.All)
        {
            var use = step.SkillData;
            step.IsPassiveExecuted =
                passives.CheckUseSkillByActiveSkill(use.charaNo, use.isPlayer, activationCount)
                || passives.CheckUseSkillByActiveSkillAfterResult(use.charaNo, use.isPlayer, situation);
        }

        var winners = difference >= 0 ? result.FirstSkillDataCache : result.CounterSkillDataCache;
        result.DivisionRatio = winners.Count == 0 ? 0 : winners.Sum(step => step.SkillData.skill.skill_raito) / winners.Count;
        result.DivisionNewScore = difference;
        return result;
    }

    void ResolveSide(bool isPlayer, ActiveSkillUseSituation situation, List<SkillDataCache> steps)
    {
        foreach (var use in executionActiveSkill.FindAll(use => use.isPlayer == isPlayer))
        {
            situation.SetData(isPlayer, use.charaNo, RawScore(use.skill, use.charaNo, isPlayer));
            PassiveSkillController.instance.TimingCheckActiveSkill(situation);
            var scored = ActiveSkillUseSituation.WithSkillPower(situation.datas[^1]);
            steps.Add(new(use, situation.chain, scored, situation.GetResultScore(), situation.GetScore()));
        }
    }

    IEnumerator FirstSkillActivation(bool IsPlayer)
    {
        var result = PreFirstSkillActivation(IsPlayer);
        yield return ShowCutIns(result, IsPlayer);
        skillCutInEnd?.Invoke();
        PlayResultVoice(result);
        if (gameEndFlg)
            yield break;

        PassiveSkillController.instance.TimingCheckActiveSkillAfterResult(result.Situation);
        skillCutInScoreDivisionAnim?.Invoke(result.DivisionRatio, result.Situation.GetResultScore(), QueuedCount(true));
        if (isEndSkillCutInScoreDivisionAnim != null)
            yield return Wait.Until(isEndSkillCutInScoreDivisionAnim);
        PassiveSkillController.instance.ActiveSkillEndCheak();
    }

    /// <summary>One panel for each skill; the next comes in while the last one leaves.</summary>
    IEnumerator ShowCutIns(ActiveSkillDataCache result, bool openedByPlayer)
    {
        var cutIn = new CutInData();
        ISkillCutIn? shown = null;
        foreach (var step in result.All)
        {
            var use = step.SkillData;
            var isCounter = use.isPlayer != openedByPlayer;
            skillCutInScoreAnim?.Invoke(
                step.ScoreGauge,
                step.ScoreSkillInfurence,
                use.isPlayer,
                step.Chain,
                chainBonus[step.Chain]
            );
            if (openedByPlayer || isCounter)
                myMaxChainNum = Math.Max(myMaxChainNum, step.Chain);

            var name = CharacterDataStorage.instance(use.isPlayer).Card(use.charaNo)?.master_charaCard?.active_skill_name ?? "";
            var passiveId = step.IsPassiveExecuted ? use.skill.passive_skill_id : -1;
            cutIn.SetData(use.skill.level, step.Score, use.isPlayer, name, isCounter, passiveId, use.charaNo);
            var panel = setSkillCutInData?.Invoke(cutIn);
            var isMovie = panel is { IsMovie: true };
            PlayVoice(BattleVoiceId.battle010, use.charaID, -1, true);

            if (IsShowing(shown))
                yield return shown!.OutAnim();
            shown = panel;
            yield return Wait.Seconds(isMovie ? cutinMovieTime : cutinTime);
        }
        if (IsShowing(shown))
            yield return shown!.OutAnim();
    }

    static bool IsShowing(ISkillCutIn? panel) => panel is Component component ? component.Exists() : panel != null;

    /// <summary>The player's first dancer of the exchange comments on it; without one, the rival or the boss does.</summary>
    static void PlayResultVoice(ActiveSkillDataCache result)
    {
        var speaker = (result.All.FirstOrDefault(step => step.SkillData.isPlayer) ?? result.FirstSkillDataCache[0]).SkillData;
        var charaId =
            !speaker.isPlayer && BattleSystem.stageData.isBoss ? CharacterDataStorage.enemy.GetCharaId(0) : speaker.charaID;
        var wonOrLost = result.Situation.isPlayerWin == speaker.isPlayer ? BattleVoiceId.battle011 : BattleVoiceId.battle012;
        PlayVoice(result.DivisionNewScore == 0 ? BattleVoiceId.battle013 : wonOrLost, charaId, -1, true);
    }
}
