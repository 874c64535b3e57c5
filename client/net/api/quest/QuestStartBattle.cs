namespace KITRA.Network.Api;

using KITRA.SceneLoginBonus;
using KITRA.Tutorial;

/// <summary>Begins a battle; AP and support items are paid.</summary>
public class QuestStartBattle : Base<QuestStartBattleRequest, QuestStartBattle.ResponseData>
{
    public override string ApiPath => "quest/startBattle";
    public override bool Spends => true;

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        if (status == Status.Success)
            StepTutorial();
    }

    /// <summary>The server has taken the step with this very call.</summary>
    static void StepTutorial()
    {
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.TeamEdit1))
            TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Battle, false);
        else if (TutorialManager.IsTutorial(TutorialType.Quest, TutorialStep.TeamEdit2))
        {
            TutorialManager.SetTutorialStep(TutorialType.Quest, TutorialStep.End, false);
            SceneLoginBonus.ResetLastLoginBonusTime();
        }
    }

    public class ResponseData : ApiResponseBase
    {
        public Response.Item item = new();
        public Response.PartResult part_result = new();
    }
}
