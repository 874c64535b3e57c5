namespace KITRA.SceneBattle.Sequence;

using global::Common.Modal;
using KITRA.Tutorial;

/// <summary>After a lost duel: tips, the player's choice of where to go, and offers on the way there.</summary>
public sealed class BattleGameOverSequence(SceneBattle mainScene) : IBattleSequence
{
    public IEnumerator UpdateMain()
    {
        // The lesson would cover the tips just as the player begins to read them.
        yield return TutorialManager.IntroduceOnce(TutorialType.CardEnhance);
        GameoverSystem.DoProcess();
        yield return Wait.Until(() => GameoverSystem.IsFinished);
        // Nobody wants to buy before having read why the duel was lost, while burning for another try, or on the way to what a
        // tip has promised: then the offers wait.
        var isToMap = !GameoverSystem.IsReplay && GameoverSystem.nextSceneId == SceneId.Max;
        if (isToMap && SceneBattle.Option.guerillaSales.Length > 0)
        {
            mainScene.LastDialogs = new DialogSeries();
            yield return BattleResultSequence.ShowSales();
        }
        mainScene.NextSequence(SceneBattle.BattleState.BattleToScene);
    }
}
