namespace KITRA.SceneBattle;

using KITRA.SceneBattle.UI;
using KITRA.SceneHome;

/// <summary>The scene's way to the game-over screen and to what was chosen there.</summary>
public sealed class GameoverSystem : BehaviourSingleton<GameoverSystem>
{
    public BattleGameoverUI gameoverUI = null!;

    public static bool IsFinished => Instance.gameoverUI.isEnd;
    public static bool IsReplay => Instance.gameoverUI.IsReplay;

    public static SceneId nextSceneId
    {
        get => Instance.gameoverUI.NextSceneId;
        set => Instance.gameoverUI.NextSceneId = value;
    }

    public static AppOpening? NextOpening => Instance.gameoverUI.NextOpening;

    public static void DoProcess()
    {
        SetActive(Instance.gameoverUI, true);
        Instance.gameoverUI.Init(ResponseCache.QuestEndBattle?.battle_result.tips);
    }
}
