namespace KITRA.SceneQuest.UI;

using System.Collections;

// Stand-in for prepare: the entry points; no dialog opens yet.
/// <summary>Opens, owns and closes the battle preparation dialog.</summary>
public sealed partial class BattlePrepareModalSetting : BehaviourSingleton<BattlePrepareModalSetting>
{
    public static IEnumerator CreateBattlePrepareModal(int partID)
    {
        VemraUtil.EventSystemInstance.Enabled = true;
        yield break;
    }

    public static void CloseBattlePrepareModal() { }

    public static bool IsExistBattlePrepareModal() => false;

    public static void UpdateDropItemHaveNum() { }

    public static void SetActiveAdModalButtonUI() { }
}
