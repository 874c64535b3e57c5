namespace KITRA.SceneQuest.UI;

/// <summary>Opens the glow stick dialog beside battle preparation.</summary>
static class SupportItemSelectModalSetting
{
    /// <summary>The slot counts from 1. closeEvent runs once a choice has closed the dialog.</summary>
    public static void CreateSupportItemSelectModal(int setToCharaNum, Action closeEvent)
    {
        if (BattlePrepareModalSetting.Dialog?.OpenBeside<SupportItemSelectModalUI>("Quest/SupportItemSelect") is not { } dialog)
            return;
        BattlePrepareModalSetting.SetIsOpenCyalumeSelectModal(true);
        dialog.Initialize(setToCharaNum, closeEvent);
    }
}
