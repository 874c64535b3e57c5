namespace KITRA.SceneQuest.UI;

using KITRA.Modal;
using KITRA.SceneQuest.UI.TeamEdit;

/// <summary>A memory's slot in battle preparation. The lesson on holding a card watches the first one.</summary>
public sealed class TeamMemoryUI : TeamSlotUI
{
    CardInfoModal? cardInfoModal;

    /// <summary>The details opened from this slot, while they are open.</summary>
    public CardInfoModal? CardInfoModal => cardInfoModal.Exists() ? cardInfoModal : null;

    /// <summary>The card has been held long enough for its details.</summary>
    public bool WasHeld { get; private set; }
    public float RequireCardLongPressTime => button.LongPressIntervalSeconds;
    public bool IsMemoryCardPressing => button.IsPressing;

    public void Initialize(int myNum) => Initialize(myNum, TeamEditCardUI.CardType.MEMORY, OnLongPressMemoryCard);

    public void SetMemoryIconInfo(CardDataManager.MemoryCardData? memoryData) => SetCard(memoryData);

    void OnLongPressMemoryCard()
    {
        WasHeld = HasCard;
        cardInfoModal = OpenDetails();
    }
}
