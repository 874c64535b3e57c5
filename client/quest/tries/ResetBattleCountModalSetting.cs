namespace KITRA.SceneQuest.UI;

/// <summary>Opens and owns the dialog that sells more tries.</summary>
public sealed class ResetBattleCountModalSetting : BehaviourSingleton<ResetBattleCountModalSetting>
{
    ResetBattleCountModalUI? resetBattleCountModalUI;

    /// <summary>exeAction runs after a purchase was sent, closeEvent once the dialog has gone.</summary>
    public static void Initialize(int partID, int maxChallengeNum, Action exeAction, Action? closeEvent)
    {
        var setting = Instance;
        setting.resetBattleCountModalUI = Templates.Load<ResetBattleCountModalUI>("Quest/ResetBattleCount", setting.Node);
        setting.resetBattleCountModalUI?.Initialize(partID, maxChallengeNum, exeAction, closeEvent);
    }

    public static void SetActiveResetBattleCountModalUI(bool active) =>
        Singletons.Find<ResetBattleCountModalSetting>()?.resetBattleCountModalUI?.SetShown(active);
}
