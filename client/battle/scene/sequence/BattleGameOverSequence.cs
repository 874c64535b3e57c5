namespace KITRA.SceneBattle.Sequence;

using System.Collections;
using Engine;
using KITRA.Network;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Tutorial;

/// <summary>After a lost duel: tips, offers, and the player's choice of where to go.</summary>
public sealed class BattleGameOverSequence(SceneBattle mainScene) : IBattleSequence
{
    public IEnumerator UpdateMain()
    {
        GameoverSystem.DoProcess();
        yield return Wait.While(() => GameoverSystem.IsPlayingAnim);
        if (TutorialManager.IsTutorial(TutorialType.CardEnhance, TutorialStep.Start))
        {
            var showsToasts = NoticeWidManager.EnableNoticeToast;
            NoticeWidManager.EnableNoticeToast = false;
            yield return TutorialManager.OpenModal(TutorialType.CardEnhance, TutorialStep.Start, null);
            TutorialManager.SetTutorialStep(TutorialType.CardEnhance, TutorialStep.Start + 1, true);
            NoticeWidManager.EnableNoticeToast = showsToasts;
        }
        yield return BattleResultSequence.ShowSales();
        yield return Wait.Until(() => GameoverSystem.IsFinished);
        mainScene.NextSequence(SceneBattle.BattleState.BattleToScene);
    }
}
