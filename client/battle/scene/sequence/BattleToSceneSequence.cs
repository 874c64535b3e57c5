namespace KITRA.SceneBattle.Sequence;

using KITRA.SceneHome.App;
using KITRA.Tutorial;
using VemraUtil.Scene;
using HomeScene = KITRA.SceneHome.SceneHome;

/// <summary>Loads whatever comes after the duel, which ends this scene.</summary>
public sealed class BattleToSceneSequence : IBattleSequence
{
    public IEnumerator UpdateMain()
    {
        var option = SceneBattle.Option;
        if (BattleSystem.isErrorEnd)
            Load(SceneId.SceneQuest);
        else if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.CardStory))
            HomeScene.PlayHomeScene(true, false, false, 0);
        else if (GameoverSystem.nextSceneId == SceneId.Max)
            Load(option.IsWin ? option.WinSceneId : option.LoseSceneId);
        else
        {
            AppSceneManager.LoadAppScene(
                GameoverSystem.nextSceneId,
                null,
                AppSceneManager.LoadOption.RemoveAllScene,
                GameoverSystem.NextOpening
            );
            yield return Wait.While(static () => AppSceneManager.IsCovered);
            // Still here: the app did not open, and the player must not be left before the curtain.
            option.isBackBtnQuest = false;
            Load(option.LoseSceneId);
        }
        // This step must not run a second time while the scene is still there.
        yield return Wait.While(static () => true);
    }

    static void Load(SceneId next)
    {
        SceneManager.LoadAsync(next, false, false);
        SceneManager.StartCoroutineByInstance(SceneBattle.SceneLoadingDisplay());
    }
}
