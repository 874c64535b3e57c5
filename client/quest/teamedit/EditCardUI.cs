/*
 * Fills one reusable grid cell and reports its taps and long presses to the dialog. The listeners
 * read the card field at the moment of the press, so they follow whatever card Initialize put in
 * last. Initialize sets picture, numbers and marks together; afterwards the list calls the single
 * update methods when an image, the display type or the team changes. The selected slot, the team
 * and the display type all come from the dialog.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Common.Card;
using static CardListUI;

/// <summary>A cell of the card list: a card, small or medium, or the entry that empties the selected slot.</summary>
public sealed class EditCardUI : UIBase
{
    public required ButtonExtention card_button;

    /// <summary>A cell has one of the two.</summary>
    public CardSUI? cardUI_S;
    public CardMUI? cardUI_M;
    public required Node removeCardObj,
        teamMark,
        selectMark;
    TeamEditModalUI dialog = null!;

    /// <summary>Null for the remove entry.</summary>
    CardDataManager.CardData? card;

    public void Initialize(TeamEditModalUI dialog, CardDataManager.CardData? shown)
    {
        this.dialog = dialog;
        card = shown;
        Node.Name = card == null ? "RemoveCard" : $"Card_{card.CardID()}";
        removeCardObj.Active = card == null;
        SetActive(cardUI_S, card != null);
        SetActive(cardUI_M, card != null);
        ReloadImage(TeamEditModalUI.AllCards);
        SetActiveTeamMark();
        SetEnabledAnimator();
    }

    public void ReloadImage(int cardId)
    {
        // AllCards reaches any card, another id only the cell that shows that card. The remove
        // entry has no picture to load.
        if (card == null || (cardId != TeamEditModalUI.AllCards && cardId != card.CardID()))
            return;
        cardUI_S?.Show(card);
        cardUI_M?.Show(card);
        SetViewType();
    }

    /// <summary>Shows the numbers that the list's display type asks for.</summary>
    public void SetViewType()
    {
        if (card == null)
            return;
        var display = dialog.GetNowChangeDisplayType();
        var isMatch = card.Matches(dialog.Context.BattleType);
        ViewType_S(display, isMatch);
        ViewType_M(display, isMatch);
    }

    public void SetActiveTeamMark()
    {
        var slot = dialog.GetSettingsDataFromTeam();
        // Both marks need the team to hold the card, and selectMark also needs it to be the one in
        // the selected slot. The remove entry therefore shows neither.
        var isInTeam = card != null && TeamEditRules.Holds(dialog.GetNowTeamData().team, slot.cardType, card.CardID());
        teamMark.Active = isInTeam;
        selectMark.Active = isInTeam && card.CardID() == slot.cardID;
    }

    /// <summary>
    /// Reads selectMark, so it has to run after SetActiveTeamMark; the selected card's button gets
    /// no motion.
    /// </summary>
    public void SetEnabledAnimator() => card_button.Motion = !selectMark.Active;

    /// <summary>A press that is still under way must not reach the card that the cell shows next.</summary>
    public void OnReturnPoolEvent()
    {
        card = null;
        card_button.Initialize();
    }

    protected override void OnCreate()
    {
        // A tap on the remove entry passes null to the dialog, while a long press on it does
        // nothing.
        SetButtonListener(card_button, () => dialog.OnCardTap(card, Node));
        SetButtonOnLongPressListener(card_button, () =>
        {
            if (card != null)
                dialog.CreateCardDetailsModal(card, Node, SeId.DecideSmall);
        });
    }

    void ViewType_S(ChangeDisplayType display, bool isMatch) =>
        cardUI_S?.ShowNumber(display == ChangeDisplayType.TOTAL_POWER, dialog.GetIsFromBattlePrepare(), isMatch);

    void ViewType_M(ChangeDisplayType display, bool isMatch)
    {
        const int nameLayout = 1,
            temperLayout = 2;
        // ATTRIBUTE takes layout 2, the other types layout 1. The team's data is asked for only
        // with ATTRIBUTE and when opened from battle preparation.
        var isTempers = display == ChangeDisplayType.ATTRIBUTE;
        cardUI_M?.ChangeMode(isTempers ? temperLayout : nameLayout);
        cardUI_M?.ViewSetting(
            useTeamDataSin: isTempers && dialog.GetIsFromBattlePrepare(),
            bMatchSin: isMatch,
            isMovieStillMark: false
        );
    }
}
