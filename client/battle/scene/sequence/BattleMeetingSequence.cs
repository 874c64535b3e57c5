namespace KITRA.SceneBattle.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneBattle.UI;
using VemraUtil.Scene;
using QuestScene = KITRA.SceneQuest.SceneQuest;
using TouchScene = KITRA.SceneTouch.SceneTouch;

/// <summary>The meeting after a duel: the touch scene runs over this one, and a won part ends after it.</summary>
public class BattleMeetingSequence(SceneBattle mainScene) : IBattleSequence
{
    public virtual IEnumerator UpdateEnter()
    {
        // A visit begins behind the same, bare curtain.
        if (BattleUI.Instance is { } screen)
        {
            screen.stageAnim.RaisePelmet();
            yield return screen.curtainCall.Leave();
        }
        yield return OpenTouchScene();
        HideDuel();
    }

    public IEnumerator UpdateMain()
    {
        yield return Wait.While(() => SceneManager.IsLoaded(SceneId.SceneTouch));
        if (BattleSystem.IsWin())
            yield return QuestScene.Option.EndPart_Battle();
        mainScene.NextSequence(SceneBattle.BattleState.BattleToScene);
    }

    protected IEnumerator OpenTouchScene()
    {
        if (BattleUI.Instance?.StageCurtainTexture is { } curtain)
            TouchScene.BattleCurtainTexture = curtain.Texture;
        LoadingManager.SetSimpleLoading(true, false, true, false);
        mainScene.ToTouchScene();
        yield return Wait.While(() => SceneManager.IsLoading);
        LoadingManager.SetSimpleLoading(false, false, true, false);
    }

    protected static void HideDuel()
    {
        if (BattleUI.Instance is not { } screen)
            return;
        screen.SetActiveBattleUI(false);
        screen.SetActivePlayerCharacters(false);
        screen.SetActiveEnemyCharacters(false);
    }
}

/// <summary>A meeting that was interrupted: only the stage is set, in its last form, and nobody dances.</summary>
public sealed class BattleResumeMeetingSequence(SceneBattle mainScene) : BattleMeetingSequence(mainScene)
{
    public override IEnumerator UpdateEnter()
    {
        HideDuel();
        LoadingManager.SetSimpleLoading(true, false, true, false);
        if (BattleSettingSequence.SettingStageInfo())
        {
            var stage = BattleSystem.stageData;
            var temper = stage.isBoss ? stage.stage.sins_list.list[^1].sin : stage.mainSins;
            yield return BattleSettingSequence.ShowStage([temper], temper);
        }
        global::UI.Fade.In(.5f);
        yield return OpenTouchScene();
    }
}
