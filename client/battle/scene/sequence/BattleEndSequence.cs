namespace KITRA.SceneBattle.Sequence;

using global::Common.Modal;
using KITRA.Common.Loading;
using KITRA.SceneBattle.UI;
using ComaDataManager = KITRA.SceneQuest.Coma.ComaDataManager;
using QuestApi = KITRA.SceneQuest.ApiManager;
using QuestScene = KITRA.SceneQuest.SceneQuest;
using QuestSoundSystem = KITRA.SceneQuest.QuestSoundSystem;

/// <summary>Records the outcome and brings the curtain down; tells the server when the player left.</summary>
public sealed class BattleEndSequence(SceneBattle mainScene) : IBattleSequence
{
    /// <summary>By the number of glow sticks in the house.</summary>
    static readonly SeId[] applause = [SeId.BattleWin, SeId.BattleWinCyalume01, SeId.BattleWinCyalume02, SeId.BattleWinCyalume03];

    public IEnumerator UpdateEnter()
    {
        // The stage does not light up once more between the pause and the map.
        if (BattleSystem.IsBattleRetire)
            mainScene.LastDialogs = new DialogSeries(isBlurred: true);
        BattleSystem.PlayWait();
        if (!BattleSystem.isErrorEnd)
            yield return WaitForScoresAndStart();
        // The start may be refused during that wait too.
        if (BattleSystem.isErrorEnd)
        {
            BattleSoundSystem.StopBGM(1, true);
            yield return Wait.While(static () => BattleSystem.IsShowingError);
            yield break;
        }

        var isWin = BattleSystem.IsWin();
        SceneBattle.Option.IsWin = isWin;
        SceneBattle.Option.MissionCount = BattleSystem.GetMissionCnt();
        if (BattleUI.Instance is { } screen)
        {
            screen.DisableCharacterSkillEffect();
            if (!BattleSystem.IsBattleRetire)
                yield return CloseShow(screen, isWin);
        }
        if (isWin)
        {
            BattleSoundSystem.PlayResultBGM();
            BattleSoundSystem.PlaySE(applause[BattleCards.Team(true)?.setCyalumes.Count(item => item > 0) ?? 0], false);
        }
        else
        {
            BattleSoundSystem.StopBGM(1, true);
            BattleSoundSystem.PlaySE(SeId.BattleLose, false);
            mainScene.StartRoutine(PlayMapMusic());
        }
    }

    /// <summary>After the tune of a lost duel: result, tips and offers may take a while, and the map comes next.</summary>
    static IEnumerator PlayMapMusic()
    {
        const float tuneSeconds = 3.5f;
        yield return Wait.Seconds(tuneSeconds);
        QuestSoundSystem.PlayBGM(ComaDataManager.MapTypeInfo, ComaDataManager.QuestCode);
    }

    public IEnumerator UpdateMain()
    {
        var hasResult = !BattleSystem.isErrorEnd && !BattleSystem.IsBattleRetire;
        if (!BattleSystem.isErrorEnd && BattleSystem.IsBattleRetire)
        {
            yield return QuestApi.QuestRetireBattle(QuestScene.Option.nowPlayPartID);
            // Or the dialogs would stand on the last picture of the duel while the map loads.
            yield return Wait.While(static () => BattleUI.Instance is { IsPauseShown: true });
        }
        mainScene.NextSequence(hasResult ? SceneBattle.BattleState.BattleResult : SceneBattle.BattleState.BattleToScene);
    }

    static IEnumerator WaitForScoresAndStart()
    {
        yield return Wait.While(() => ScoreController.player.isWait || ScoreController.enemy.isWait);
        if (!QuestApi.isNowConnecting)
            yield break;
        LoadingManager.SetSimpleLoading(true, false, true, false);
        yield return Wait.While(() => QuestApi.isNowConnecting);
        LoadingManager.SetSimpleLoading(false, false, true, false);
    }

    static IEnumerator CloseShow(BattleUI screen, bool isWin)
    {
        // The dancers react while they can still be seen; they do so again at the curtain call.
        if (isWin)
            screen.PlayWin();
        else
            screen.PlayLose();
        if (BattleSystem.IsBattleTimeup)
            yield return screen.PlayTimeupAnim();
        screen.SetWinOrLose(isWin);
        yield return screen.PlayStageOut();
        screen.ShowCurtainCall(isWin);
    }
}
