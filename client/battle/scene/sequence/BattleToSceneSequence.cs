namespace KITRA.SceneBattle.Sequence;

using System.Collections;
using Engine;
using KITRA.Network;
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
        if (!BattleSystem.isErrorEnd && TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.CardStory))
            HomeScene.PlayHomeScene(true, false, false, 0);
        else
        {
            if (BattleSystem.isErrorEnd)
                SceneManager.LoadAsync(SceneId.SceneQuest, false, false);
            else if (GameoverSystem.nextSceneId != SceneId.Max)
                AppSceneManager.LoadAppScene(GameoverSystem.nextSceneId, null, AppSceneManager.LoadOption.RemoveAllScene);
            else
                SceneManager.LoadAsync(option.IsWin ? option.WinSceneId : option.LoseSceneId, false, false);
            SceneManager.StartCoroutineByInstance(SceneBattle.SceneLoadingDisplay());
        }
        // This step must not run a second time while the scene is still there.
        yield return Wait.While(static () => true);
    }
}
