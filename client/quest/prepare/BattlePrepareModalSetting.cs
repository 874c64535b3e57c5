namespace KITRA.SceneQuest.UI;

using KITRA.Network.Response;

/// <summary>Opens, owns and closes the battle preparation dialog. Without one, every call does nothing.</summary>
public sealed partial class BattlePrepareModalSetting : BehaviourSingleton<BattlePrepareModalSetting>
{
    BattlePrepareModalUI? battlePrepareModalUI;

    /// <summary>The open dialog, or null.</summary>
    public static BattlePrepareModalUI? Dialog =>
        Singletons.Find<BattlePrepareModalSetting>()?.battlePrepareModalUI is { } dialog && dialog.Exists() ? dialog : null;

    /// <summary>Ends once the dialog has come in.</summary>
    public static IEnumerator CreateBattlePrepareModal(int partID)
    {
        if (IsExistInstance && Dialog == null)
            yield return Instance.StartRoutine(Instance.Open(partID));
    }

    public static void CloseBattlePrepareModal() => Dialog?.Close(OnClosed);

    public static bool IsExistBattlePrepareModal() => Dialog != null;

    public static void SetActiveBlockTap(bool active) => Dialog?.SetActiveBlockTap(active);

    public static void ChangeWindow(int dir) => Dialog?.ChangeWindow(dir);

    public static void OnUnitSettingsButton(TeamEdit.TeamEditCardUI.CardType selectCardType, int selectCardNum) =>
        Dialog?.OnUnitSettingsButton(selectCardType, selectCardNum);

    public static void UpdateDropItemHaveNum() => Dialog?.UpdateDropItemHaveNum();

    public static void SetActiveAdModalButtonUI() => Dialog?.SetActiveAdModalButtonUI();

    public static TeamDataManager.TeamData? GetNowTeamData() => Dialog?.GetNowTeamData();

    public static Team.List? GetRecommendedTeamData_origin() => Dialog?.RecommendedTeamData_origin;

    public static bool GetIsOpenCardInfoModal() => Dialog is { IsOpenCardInfoModal: true };

    public static void SetIsOpenCardInfoModal(bool isOpen) => Dialog?.IsOpenCardInfoModal = isOpen;

    public static bool GetIsOpenCyalumeSelectModal() => Dialog is { IsOpenCyalumeSelectModal: true };

    public static void SetIsOpenCyalumeSelectModal(bool isOpen) => Dialog?.IsOpenCyalumeSelectModal = isOpen;

    public static bool GetIsNowTeamChange() => Dialog is { IsNowTeamChange: true };

    public static void SetIsNowTeamChange(bool isSliding) => Dialog?.IsNowTeamChange = isSliding;

    IEnumerator Open(int partID)
    {
        battlePrepareModalUI = Templates.Load<BattlePrepareModalUI>("Quest/BattlePrepare", Node);
        if (battlePrepareModalUI is not { } dialog)
            yield break;
        CoverMap(true);
        QuestUI.Instance?.SetAlphaAdModalButtonUI(false);
        dialog.Initialize(partID);
        yield return dialog.In();
        StartTutorial(dialog, partID);
    }

    static void OnClosed()
    {
        CoverMap(false);
        QuestUI.Instance?.SetActiveAllAdModalButtonUI(false);
        QuestUI.InitAllSetCyalumesInfo();
    }

    /// <summary>Hides the map in a haze, on which the dialog stands.</summary>
    internal static void CoverMap(bool isCovered)
    {
        if (QuestUI.Instance is not { } screen)
            return;
        screen.SetBackButtons(app: !isCovered, screen: isCovered);
        screen.SetMapCovered(isCovered);
        screen.SetActiveLauncher(true);
    }
}
