namespace KITRA.SceneQuest.UI;

using KITRA.SceneQuest.SupportItemInfo;
using KITRA.SceneQuest.UI.TeamEdit;

/// <summary>A dancer's slot in battle preparation, with the holder of a glow stick.</summary>
public sealed class TeamCharaUI : TeamSlotUI
{
    public required Button supportItemButton;
    public required RawPicture supportItemIcon;
    public required ClipPlayer stickMotion;
    public required Node notSetSupportItemIcon,
        plusMarkImage,
        changeMarkImage;
    Action? onStickChanged;
    int shownItemID;

    /// <summary>The character in the slot, -1 when it is empty.</summary>
    public int SettingsCharaID { get; private set; } = -1;

    public void Initialize(int myNum, Action onStickChanged)
    {
        this.onStickChanged = onStickChanged;
        Initialize(myNum, TeamEditCardUI.CardType.CHARA, OnLongPressCharaCard);
        SetButtonListener(supportItemButton, ChooseGlowStick);
    }

    public void SetCharaIconInfo(CardDataManager.CharaCardData? charaData)
    {
        SetCard(charaData);
        SettingsCharaID = charaData?.master_charaCard?.chara_id ?? -1;
        supportItemButton.Node.Active = HasCard;
    }

    public void SetSupportItemIcon(int itemID, Texture? icon)
    {
        SetActivePlusMarkIcon(itemID == 0);
        SetActiveChangeMarkIcon(itemID != 0);
        notSetSupportItemIcon.Active = icon == null;
        supportItemIcon.Node.Active = icon != null;
        supportItemIcon.Texture = icon;
        if (itemID != shownItemID)
            stickMotion.Play();
        shownItemID = itemID;
    }

    void SetActivePlusMarkIcon(bool active) => plusMarkImage.Active = active;

    void SetActiveChangeMarkIcon(bool active) => changeMarkImage.Active = active;

    void OnLongPressCharaCard() => OpenDetails();

    void ChooseGlowStick()
    {
        if (BattlePrepareModalSetting.GetIsOpenCyalumeSelectModal())
            return;
        QuestSoundSystem.PlaySE(SeId.Select);
        SupportItemInfo.SelectCharaID = SettingsCharaID;
        SupportItemSelectModalSetting.CreateSupportItemSelectModal(MyNum, onStickChanged!);
    }
}
