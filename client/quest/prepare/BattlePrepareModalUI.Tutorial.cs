namespace KITRA.SceneQuest.UI;

using KITRA.Modal;
using KITRA.Tutorial;

// What the guided tours point at and switch off.
public sealed partial class BattlePrepareModalUI
{
    public required Node tutorial_Mask_StageName,
        tutorial_Mask_RequireTypes,
        tutorial_Mask_DropItem,
        requireAP_Rect,
        tutorial_Mask_TeamInfo,
        tutorial_Mask_CharaCard,
        tutorial_Mask_MemoryCard,
        txt_UnitName_Rect,
        tutorial_Mask_TotalPower,
        tutorial_Mask_TotalPower_Enemy,
        prediction_Mark_Rect;

    /// <summary>A tour is leading the player: the back key and swipes do nothing.</summary>
    public bool IsInTutorial { get; set; }

    /// <summary>The skip button that is shown, or null.</summary>
    public Engine.Button? SkipButton =>
        buttonSkip.Node.Active ? buttonSkip
        : buttonSkipVip.Node.Active ? buttonSkipVip
        : null;

    public Node?[] GetTutorial_AttributeIcons() => TeamView.GetAttributeIcons();

    /// <summary>The details of the first memory, while they are open.</summary>
    public CardInfoModal? CardInfoModal() => TeamView.FirstMemory.CardInfoModal;

    public bool IsEndInAnim_CardInfoModal() => CardInfoModal() is { IsEndInAnim: true };

    public Node? GetCloseBtn_Rect_CardInfoModal() => CardInfoModal()?.closeBtn_Rect;

    public Node? GetTutorial_Mask_SkillInfo_Rect_CardInfoModal() => CardInfoModal()?.tutorial_Mask_SkillInfo_Rect;

    public float GetRequireCardLongPressTime() => TeamView.FirstMemory.RequireCardLongPressTime;

    public bool IsMemoryCardPressing() => TeamView.FirstMemory.IsMemoryCardPressing;

    public void EndTutorial()
    {
        if (!IsInTutorial)
            return;
        IsInTutorial = false;
        TutorialManager.RemoveAll();
    }
}
