namespace KITRA.SceneBattle.Sequence;

using System.Collections;
using Engine;
using KITRA.Network;
using KITRA.Tutorial;

/// <summary>After a lost duel: tips, offers, and the player's choice of where to go.</summary>
public sealed class BattleGameOverSequence(SceneBattle mainScene) : IBattleSequence
{
    public IEnumerator UpdateMain()
    {
        GameoverSystem.DoProcess();
        yield return Wait.While(() => GameoverSystem.IsPlayingAnim);
        yield return TutorialManager.IntroduceOnce(TutorialType.CardEnhance);
        yield return BattleResultSequence.ShowSales();
        yield return Wait.Until(() => GameoverSystem.IsFinished);
        mainScene.NextSequence(SceneBattle.BattleState.BattleToScene);
    }
}
