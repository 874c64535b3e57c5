namespace KITRA.Modal.Pickup;

using KITRA.Common.Card;
using KITRA.Network.Response;
using Route = KITRA.Network.Response.TargetAccess.Target.Access;

/// <summary>A reward of a card's tree: an item id or a collection id.</summary>
public sealed record TreeReward(TreeRewardType type, int id);

/// <summary>A featured card of either kind, with the ways to get it.</summary>
public abstract class ICardData
{
    readonly List<Route> accesses = [];

    protected ICardData(CardFace face, TargetAccess? targetAccess, int movieStillType)
    {
        Face = face;
        MovieStillType = (MovieStillType)movieStillType;
        accesses.AddRange(targetAccess?.GetTypeAndId(TaTargetType.Card, CardId)?.access ?? []);
        foreach (var scrap in ResponseCache.MetaGetData?.master_fragment.list ?? [])
            if (scrap.card_id == CardId)
                accesses.AddRange(targetAccess?.GetTypeAndId(TaTargetType.Item, scrap.item_id)?.access ?? []);
    }

    public CardFace Face { get; }
    public int CardId => Face.CardId;
    public string CardCode => Face.Code;
    public string CardName => Face.Name;
    public int Attribute => Face.Sin;
    public int Rarity => Face.Rarity;
    public MovieStillType MovieStillType { get; }

    public abstract bool IsAnime { get; }

    /// <summary>The dancer whose poses the card brings; 0 for none.</summary>
    public abstract int BattleImageNo { get; }
    public abstract string BattleImageName { get; }
    public abstract TreeReward[] TreeRewards { get; }

    /// <summary>The route to show: an open one before a closed one, and among those an event's first.</summary>
    public Route? Access =>
        accesses.OrderBy(x => x.is_able == 0).ThenBy(x => x.access_type != (int)TaAccessType.Hunt).FirstOrDefault();

    public bool IsTreeReward(TreeRewardType type) => TreeRewards.Any(x => x.type == type);

    public List<TreeReward> GetTreeRewards(TreeRewardType type) => [.. TreeRewards.Where(x => x.type == type)];

    /// <summary>The cards of a list that are in their period and known, in its order.</summary>
    public static List<ICardData> ListOf(AppealCard? appealCard)
    {
        List<ICardData> cards = [];
        foreach (var row in (appealCard?.list ?? []).Where(x => x.IsInPeriod()).OrderBy(x => x.sort_no))
            if (ResponseCache.MetaGetData?.GetCharaCard(row.id) is { } chara)
                cards.Add(new CharaCardData(chara, appealCard!.target_access, row.movie_still_type));
            else if (ResponseCache.MetaGetData?.GetMemoryCard(row.id) is { } memory)
                cards.Add(new MemoryCardData(memory, appealCard!.target_access, row.movie_still_type));
        return cards;
    }
}

/// <summary>A featured character card.</summary>
public sealed class CharaCardData(MasterCharaCard.List master, TargetAccess? targetAccess, int movieStillType)
    : ICardData(CardFace.Find(master.card_id, true, true), targetAccess, movieStillType)
{
    public override bool IsAnime => master.IsAnim();
    public override int BattleImageNo => master.battle_image_no;
    public override string BattleImageName => master.battle_image_name;
    public override TreeReward[] TreeRewards => [.. master.tree_reward.Select(x => new TreeReward((TreeRewardType)x.type, x.id))];
}

/// <summary>A featured memory card.</summary>
public sealed class MemoryCardData(MasterMemoryCard.List master, TargetAccess? targetAccess, int movieStillType)
    : ICardData(CardFace.Find(master.card_id, false, true), targetAccess, movieStillType)
{
    public override bool IsAnime => false;
    public override int BattleImageNo => master.battle_image_no;
    public override string BattleImageName => master.battle_image_name;
    public override TreeReward[] TreeRewards => [.. master.tree_reward.Select(x => new TreeReward((TreeRewardType)x.type, x.id))];
}
