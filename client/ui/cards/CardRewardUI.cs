namespace KITRA.Common.Card;

using KITRA.Network.Response;

/// <summary>A row of icons for all that comes with a card; template "ui/CardRewards".</summary>
public sealed class CardRewardUI : UIBase
{
    public enum RewardIconType
    {
        Anime,
        BattleCostume,
        Item,
        Icon,
        Bgm,
        BgImage,
        Costume,
        Voice,
        Chat,
        Phone,
        MovieStill,
        Frame,
        MAX,
    }

    public static readonly SortedDictionary<TreeRewardType, RewardIconType> treeRewardTypeToRewardIconType = new()
    {
        [TreeRewardType.Item] = RewardIconType.Item,
        [TreeRewardType.Icon] = RewardIconType.Icon,
        [TreeRewardType.Bgm] = RewardIconType.Bgm,
        [TreeRewardType.Image] = RewardIconType.BgImage,
        [TreeRewardType.Costume] = RewardIconType.Costume,
        [TreeRewardType.Voice] = RewardIconType.Voice,
        [TreeRewardType.Chat] = RewardIconType.Chat,
        [TreeRewardType.Phone] = RewardIconType.Phone,
        [TreeRewardType.MovieStill] = RewardIconType.MovieStill,
        [TreeRewardType.Frame] = RewardIconType.Frame,
    };

    static readonly Dictionary<RewardIconType, int> iconTypeToResourceNo = new()
    {
        [RewardIconType.Phone] = 1,
        [RewardIconType.Chat] = 2,
        [RewardIconType.Voice] = 3,
        [RewardIconType.Costume] = 4,
        [RewardIconType.BgImage] = 5,
        [RewardIconType.Bgm] = 6,
        [RewardIconType.Icon] = 7,
        [RewardIconType.Item] = 8,
        [RewardIconType.BattleCostume] = 9,
        [RewardIconType.Anime] = 10,
        [RewardIconType.MovieStill] = 11,
        [RewardIconType.Frame] = 13,
    };

    public required RawPicture imageIconPrefab;
    readonly List<RawPicture> icons = [];

    public static Texture? GetRewardIconTexture(RewardIconType rewardIconType) =>
        iconTypeToResourceNo.TryGetValue(rewardIconType, out var number)
            ? Assets.Texture($"Icon/icon_reward_s/icon_reward_s_{number:00}")
            : null;

    public void Init(MasterCharaCard.List? charaCard)
    {
        RemoveAll();
        if (charaCard == null)
            return;
        if (charaCard.IsAnim())
            AddItem(RewardIconType.Anime);
        if (charaCard.battle_image_no != 0)
            AddItem(RewardIconType.BattleCostume);
        if (charaCard.is_movie_still == 1)
            AddItem(RewardIconType.MovieStill);
        AddTreeRewards(charaCard.IsTreeReward);
    }

    public void Init(MasterMemoryCard.List? memoryCard)
    {
        RemoveAll();
        if (memoryCard == null)
            return;
        if (memoryCard.battle_image_no != 0)
            AddItem(RewardIconType.BattleCostume);
        AddTreeRewards(memoryCard.IsTreeReward);
    }

    void AddTreeRewards(Func<int, bool> isTreeReward)
    {
        foreach (var (reward, icon) in treeRewardTypeToRewardIconType)
            if (isTreeReward((int)reward))
                AddItem(icon);
    }

    void AddItem(RewardIconType type)
    {
        if (
            GetRewardIconTexture(type) is not { } texture
            || Instantiate(imageIconPrefab, imageIconPrefab.Node.Parent) is not { } icon
        )
            return;
        icon.Texture = texture;
        icon.Node.Active = true;
        icons.Add(icon);
    }

    void RemoveAll()
    {
        foreach (var icon in icons)
            icon.Node.Destroy();
        icons.Clear();
    }
}
