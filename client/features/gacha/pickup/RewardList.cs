namespace KITRA.Modal.Pickup;

using KITRA.Common;
using KITRA.Common.Card;
using IconType = KITRA.Common.Card.CardRewardUI.RewardIconType;

/// <summary>What comes with the card, a row for each kind.</summary>
public sealed class RewardList : UIBase
{
    public required RewardItem rewardBarPrefab;
    public required ScrollView scroll;

    /// <summary>The frame around the rows; it ends with them.</summary>
    public required Node panel;

    /// <summary>The panel's highest, and what it is higher than its rows.</summary>
    float room,
        frame;

    readonly List<RewardItem> items = [];

    public void Init(ICardData cardData)
    {
        foreach (var item in items)
            item.Node.Destroy();
        items.Clear();
        if (cardData.BattleImageNo != 0)
            Add(IconType.BattleCostume, cardData, [cardData.BattleImageNo]);
        foreach (var (reward, icon) in CardRewardUI.treeRewardTypeToRewardIconType)
            if (cardData.GetTreeRewards(reward) is { Count: > 0 } rewards)
                Add(icon, cardData, [.. rewards.Select(x => x.id)]);
        scroll.StopMovement();
        scroll.VerticalPosition = 1;
    }

    protected override void OnCreate()
    {
        room = panel.Size.Y;
        frame = room - scroll.Node.Size.Y;
    }

    protected override void OnLateFrame() =>
        panel.SizeDelta = panel.SizeDelta with { Y = Math.Min(room, scroll.Content!.Size.Y + frame) };

    void Add(IconType type, ICardData cardData, int[] ids)
    {
        if (Instantiate(rewardBarPrefab, rewardBarPrefab.Node.Parent) is not { } item)
            return;
        ListEntrance.Show(item.Node, items.Count);
        item.Init(type, cardData, ids);
        items.Add(item);
    }
}

/// <summary>One kind of reward, with as many names or profile icons as the row has places for.</summary>
public sealed class RewardItem : UIBase
{
    static readonly Dictionary<IconType, string> rewardTitleLabels = new()
    {
        [IconType.Anime] = "PICKUP_REWARD_TITLE_ANIME",
        [IconType.BattleCostume] = "PICKUP_REWARD_TITLE_BATTLECOSTUME",
        [IconType.Item] = "PICKUP_REWARD_TITLE_ITEM",
        [IconType.Icon] = "PICKUP_REWARD_TITLE_ICON",
        [IconType.Bgm] = "PICKUP_REWARD_TITLE_BGM",
        [IconType.BgImage] = "PICKUP_REWARD_TITLE_IMAGE",
        [IconType.Costume] = "PICKUP_REWARD_TITLE_COSTUME",
        [IconType.Voice] = "PICKUP_REWARD_TITLE_VOICE",
        [IconType.Chat] = "PICKUP_REWARD_TITLE_CHAT",
        [IconType.Phone] = "PICKUP_REWARD_TITLE_PHONE",
        [IconType.MovieStill] = "PICKUP_REWARD_TITLE_MOVIE_STILL",
        [IconType.Frame] = "PICKUP_REWARD_TITLE_FRAME",
    };

    public required Text textTitle;
    public required RawPicture imageIcon;
    public required Node goIconRoot;
    public List<Text?> textRewardTitles = [];
    public List<RawPicture?> imageUserIcons = [];

    /// <summary>Fills a fresh copy of the row.</summary>
    public void Init(IconType iconType, ICardData cardData, int[] ids)
    {
        imageIcon.Texture = CardRewardUI.GetRewardIconTexture(iconType);
        textTitle.Value = LocalizeManager.Get(rewardTitleLabels[iconType]);
        if (iconType == IconType.Icon)
        {
            goIconRoot.Active = true;
            foreach (var (slot, id) in imageUserIcons.Zip(ids))
                UserIconLoader.Load(UserIconLoader.IconType.Small, id, slot, null);
            return;
        }
        foreach (var (slot, name) in textRewardTitles.Zip(NamesOf(iconType, cardData, ids).Where(name => name != "")))
        {
            SetActive(slot, true);
            slot.SetShortened(name);
        }
    }

    static IEnumerable<string> NamesOf(IconType type, ICardData cardData, int[] ids)
    {
        var titles = ids.Select(id => ResponseCache.MetaGetData?.GetCollection(id)?.title).OfType<string>();
        return type switch
        {
            IconType.BattleCostume => [cardData.BattleImageName],
            IconType.Item => [LocalizeManager.Get("PICKUP_REWARD_ITEMNAME")],
            IconType.Chat => titles.Select(title => LocalizeManager.Format("PICKUP_REWARD_TEXT_CHAT", title)),
            _ => titles,
        };
    }
}
