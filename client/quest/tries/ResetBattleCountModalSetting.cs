namespace KITRA.SceneQuest.UI;

// Stand-in for prepare: the entry point; no dialog opens yet.
/// <summary>Opens and owns the dialog that sells more tries.</summary>
public sealed class ResetBattleCountModalSetting : BehaviourSingleton<ResetBattleCountModalSetting>
{
    public static void SetActiveResetBattleCountModalUI(bool active) { }
}
