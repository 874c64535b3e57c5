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
        // Nobody wants to buy before having read why the duel was lost, or while burning for another try: then the offers wait.
        if (!GameoverSystem.IsReplay && SceneBattle.Option.guerillaSales.Length > 0)
        {
            mainScene.LastDialogs = new DialogSeries();
            yield return BattleResultSequence.ShowSales();
        }
        mainScene.NextSequence(SceneBattle.BattleState.BattleToScene);
    }
}
