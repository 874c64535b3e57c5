/*
 * Shows one card, or the empty mark, and reports taps and holds on it. Both setters end in
 * SetCard, which keeps card and settingsData in step, so a tap can hand over the slot's state as
 * it stands. Initialize must run before a card is set, because SetCard asks the dialog how to rate
 * it.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Common.Card;

/// <summary>A slot of the team being edited: a tap selects it, holding it opens its card's details.</summary>
public sealed class TeamEditCardUI : UIBase
{
    public enum CardType
    {
        NONE = -1,
        /// <summary>
        /// Has the value 0, so a selection that was never set points at a dancer.
        /// </summary>
        CHARA,
        MEMORY,
    }

    /// <summary>A slot by its index from 0; cardID is 0 while it is empty.</summary>
    public readonly record struct SettingsData(int setNum, int cardID, CardType cardType);

    public required ButtonExtention card_button;
    public required CardSUI cardUI_S;
    public required ClipPlayer motion;
    public required Node emptyMark,
        selectMark,
        decisionEffect;
    TeamEditModalUI dialog = null!;
    CardDataManager.CardData? card;

    public SettingsData settingsData { get; private set; }

    public void Initialize(TeamEditModalUI dialog, CardType cardType, int setNum, Action<SettingsData> onTap)
    {
        this.dialog = dialog;
        settingsData = new(setNum, 0, cardType);
        // Reads settingsData when the tap comes, so the handler gets the cardID that SetCard
        // stored last and not the 0 from here.
        SetButtonListener(card_button, () => onTap(settingsData));
        SetButtonOnLongPressListener(card_button, CreateCardDetailsModal);
    }

    public void SetCharaCardInfo_S(CardDataManager.CharaCardData? charaData) => SetCard(charaData);

    public void SetMemoryCardInfo_S(CardDataManager.MemoryCardData? memoryData) => SetCard(memoryData);

    /// <summary>
    /// Derived from the select mark, so set the mark first; otherwise the previously selected slot
    /// would stay still under the finger.
    /// </summary>
    public void SetEnabledAnimator() => card_button.Motion = !selectMark.Active;

    public void SetActiveSelectMark(bool active) => selectMark.Active = active;

    /// <summary>Keeps the new card unseen until the flying one has landed.</summary>
    public void PlayArrival()
    {
        motion.Stop();
        motion.Play("Arrive");
    }

    public void ActiveDecisionEffect() => decisionEffect.Active = card != null;

    void SetCard(CardDataManager.CardData? shown)
    {
        card = shown;
        // Slot index and type stay as Initialize gave them.
        settingsData = settingsData with { cardID = card.CardID() };
        cardUI_S.Node.Active = card != null;
        emptyMark.Active = card == null;
        if (card == null)
            return;
        var isPower = dialog.GetNowChangeDisplayType() == CardListUI.ChangeDisplayType.TOTAL_POWER;
        cardUI_S.Show(card);
        cardUI_S.ShowNumber(isPower, dialog.GetIsFromBattlePrepare(), card.Matches(dialog.Context.BattleType));
    }

    void CreateCardDetailsModal()
    {
        if (card != null)
            dialog.CreateCardDetailsModal(card, Node, SeId.Select);
    }
}
