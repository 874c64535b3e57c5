namespace KITRA.SceneQuest.UI;

using KITRA.Common.Card;
using KITRA.Modal;
using KITRA.SceneQuest.UI.TeamEdit;

/// <summary>A slot of battle preparation: holding its card opens the details, tapping it empty opens team editing.</summary>
public abstract class TeamSlotUI : UIBase
{
    public required ButtonExtention button;
    public required CardSUI cardUI;
    public required Node emptyMark;
    CardDataManager.CardData? card;

    /// <summary>Counted from 1.</summary>
    public int MyNum { get; private set; }
    public bool HasCard => card != null;

    public Node? GetTransAttribute() => HasCard ? cardUI.TransAttribute : null;

    protected void Initialize(int myNum, TeamEditCardUI.CardType cardType, Action onLongPress)
    {
        MyNum = myNum;
        SetButtonOnLongPressListener(button, onLongPress);
        SetButtonListener(button, () =>
        {
            if (!HasCard)
                BattlePrepareModalSetting.OnUnitSettingsButton(cardType, myNum);
        });
    }

    protected void SetCard(CardDataManager.CardData? shown)
    {
        card = shown;
        cardUI.Node.Active = HasCard;
        emptyMark.Active = !HasCard;
        if (card == null)
            return;
        cardUI.Show(card);
        cardUI.ShowNumber(isPower: false, useTeamDataSin: false, card.Matches(TeamDataManager.battleType));
    }

    /// <summary>Null for an empty slot.</summary>
    protected CardInfoModal? OpenDetails()
    {
        if (card == null)
            return null;
        QuestSoundSystem.PlaySE(SeId.Select);
        var details = TeamCards.OpenDetails(
            card,
            onClosed: static () => BattlePrepareModalSetting.SetIsOpenCardInfoModal(false),
            onClosing: () => SetCard(card),
            useTeamDataSin: true,
            goTree: null,
            from: null
        );
        BattlePrepareModalSetting.SetIsOpenCardInfoModal(details.Exists());
        return details;
    }
}
