namespace KITRA.SceneQuest.UI;

using System.Collections;

// Stand-in for prepare: the entry points; no dialog opens yet.
/// <summary>Opens, owns and closes the quick clear dialog.</summary>
public sealed class QuickClearModalSetting : BehaviourSingleton<QuickClearModalSetting>
{
    public static IEnumerator CreateQuickClearModal(int partID) => BattlePrepareModalSetting.CreateBattlePrepareModal(partID);

    public static bool IsExistQuickClearModal() => false;

    public static void SetActiveQuickClearModalUI(bool active) { }

    public static void UpdateDropItemHaveCount() { }

    public static void SetClearButtonInfo() { }

    public static void SetActiveAdModalButtonUI() { }
}
