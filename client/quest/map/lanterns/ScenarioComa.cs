namespace KITRA.SceneQuest.Coma;

using static KITRA.SceneQuest.SceneQuest;

/// <summary>The lantern of a story.</summary>
public sealed class ScenarioComa : PartComa
{
    protected override void Enter()
    {
        Option.SavePlayScenaroInfo(myID);
        Option.toLoadScene = SceneOption.ToLoadScene.Adv;
        ComaDataManager.IsPushScenarioStartButton = true;
    }
}
