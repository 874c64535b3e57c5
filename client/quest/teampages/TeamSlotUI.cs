namespace KITRA.SceneQuest.UI;

using Engine;
using KITRA.Common.Card;
using KITRA.Data;
using KITRA.Modal;
using KITRA.SceneQuest.UI.TeamEdit;
using KITRA.Util.Sound;

/// <summary>A slot of battle preparation: holding its card opens the details, tapping it empty opens team editing.</summary>
public abstract class TeamSlotUI : UIBase
{
    public ButtonExtention? button;
    public CardSUI? cardUI;
    public Node? emptyMark;
    CardDataManager.CardData? card;
    CardInfoModal? cardInfoModal;

    /// <summary>Counted from 1.</summary>
    public int MyNum { get; private set; }
    public bool HasCard => card != null;

    /// <summary>The details opened from this slot, while they are open.</summary>
    public CardInfoModal? CardInfoModal => cardInfoModal.Exists() ? cardInfoModal : null;

    /// <summary>The card has been held long enough for its details.</summary>
    public bool WasHeld { get; private set; }

    public void SetInteractable(bool active) => SetButtonInteractable(button, active);

    public Node? GetTransAttribute() => HasCard ? cardUI!.TransAttribute : null;

    protected void Initialize(int myNum, TeamEditCardUI.CardType cardType)
    {
        MyNum = myNum;
        SetButtonOnLongPressListener(button, OnLongPressCard);
        SetButtonListener(button, () =>
        {
            if (!HasCard)
                BattlePrepareModalSetting.OnUnitSettingsButton(cardType, myNum);
        });
    }

    protected void SetCard(CardDataManager.CardData? shown)
    {
        card = shown;
        SetActive(cardUI, HasCard);
        SetActive(emptyMark, !HasCard);
        if (card == null)
            return;
        cardUI!.Show(card);
        cardUI!.ShowNumber(isPower: false, useTeamDataSin: false, card.Matches(TeamDataManager.battleType));
    }

    void OnLongPressCard()
    {
        if (card == null || BattlePrepareModalSetting.Dialog is not { } dialog)
            return;
        QuestSoundSystem.PlaySE(SeId.Select);
        WasHeld = true;
        cardInfoModal = TeamCards.OpenDetails(
            card,
            () => dialog.IsOpenCardInfoModal = false,
            () => SetCard(card),
            true,
            null,
            null
        );
        dialog.IsOpenCardInfoModal = cardInfoModal.Exists();
    }
}

/// <summary>A memory's slot in battle preparation.</summary>
public sealed class TeamMemoryUI : TeamSlotUI
{
    public float RequireCardLongPressTime => button!.LongPressIntervalSeconds;
    public bool IsMemoryCardPressing => button!.IsPressing;

    public void Initialize(int myNum) => Initialize(myNum, TeamEditCardUI.CardType.MEMORY);

    public void SetMemoryIconInfo(CardDataManager.MemoryCardData? memoryData) => SetCard(memoryData);
}
