namespace KITRA.SceneQuest.UI;

/// <summary>Opens the dialog that sells glow sticks beside battle preparation.</summary>
static class SupportItemPurchaseModalSetting
{
    /// <summary>updateHaveNumEvent runs whenever the player may own more sticks.</summary>
    public static void CreateSupportItemPurchaseModal(Action updateHaveNumEvent) =>
        BattlePrepareModalSetting
            .Dialog?.OpenBeside<SupportItemPurchaseModalUI>("Quest/SupportItemPurchase")
            ?.Initialize(updateHaveNumEvent);
}
