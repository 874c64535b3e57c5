namespace KITRA.SceneCardStory.Detail;

using KITRA.SceneCardStory.Data;

/// <summary>One story of a card: who tells it, its title, its price and the button that reads it.</summary>
public sealed class MessageBar : UIBase
{
    static readonly Color LockedName = new(152 / 255f, 143 / 255f, 143 / 255f),
        LockedTitle = new(164 / 255f, 164 / 255f, 164 / 255f),
        TooDear = new(1, 0, 0);

    /// <summary>The same button twice: gold for a story that waits to be read, plain otherwise.</summary>
    public required KITRA.Modal.Button buttonUnread,
        buttonMore;
    public required Node goCostRoot,
        goBlackFilter;
    public required Text textName,
        textMessage,
        textCostNum;
    public Color colorCostNumOrigin,
        colorTextNameOrigin,
        colorTextMessageOrigin;

    CardData? card;
    int index;
    Action? onMore;

    public void Init(CardData cardData, int storyIndex, Action onPressed)
    {
        card = cardData;
        index = storyIndex;
        onMore = onPressed;
        UpdateCostNum();
    }

    /// <summary>Shows the price and the lock as they are now.</summary>
    public void UpdateCostNum()
    {
        if (card?.Story(index) is not { } story)
            return;
        var master = card.MasterStory(index);
        var isOpen = story.is_get != 0;
        var isBlocked = !isOpen && index > 0 && card.Story(index - 1) is { is_get: 0 };
        var isAffordable = CardStoryData.Keys >= master?.cost_item_count;
        var isReadable = isOpen || (index == 0 ? card.IsOpenable1() : !isBlocked && card.IsAffordable(index, CardStoryData.Keys));
        var isWaiting = isReadable && !(isOpen && story.is_read != 0);
        var hasPrice = index > 0 && !isOpen;

        SetText(textName, master?.messenger);
        SetText(textMessage, master?.title);
        textCostNum.Value = $"{master?.cost_item_count:#,0}";
        textName.Color = isReadable ? colorTextNameOrigin : LockedName;
        textMessage.Color = isReadable ? colorTextMessageOrigin : LockedTitle;
        textCostNum.Color = isAffordable ? colorCostNumOrigin : TooDear;
        goCostRoot.Active = hasPrice;
        goBlackFilter.Active = isBlocked;
        buttonUnread.Node.Active = isWaiting;
        buttonMore.Node.Active = !isWaiting;

        var button = isWaiting ? buttonUnread : buttonMore;
        button.Init(LocalizeManager.Get("CARDSTORY_DETAIL_MORE"), onMore, false);
        button.ButtonInteractable = !isBlocked;
        if (!isWaiting)
            button.Text!.Color = isReadable ? colorTextMessageOrigin : LockedTitle;
        // The label makes room for the price.
        var label = button.Text!.Node;
        label.OffsetMax = label.OffsetMax with { X = -label.OffsetMin.X - (hasPrice ? goCostRoot.Width : 0) };
    }
}
