namespace GameServer;

// The cards of a fresh account, and what comes with them.
static partial class Starter
{
    static readonly CollectionType[] collectedTypes =
    [
        CollectionType.Costume,
        CollectionType.Image,
        CollectionType.Bgm,
        CollectionType.Icon,
        CollectionType.MovieStill,
        CollectionType.Still,
        CollectionType.Frame,
    ];

    static void GiveCards(Call call, StartRule rule)
    {
        var characters = GiveCards(
            call,
            rule,
            (int)CardType.Character,
            call.Game.Tables.All<MasterCharaCard.List>(),
            rule.chara_cards
        );
        var memories = GiveCards(
            call,
            rule,
            (int)CardType.Memory,
            call.Game.Tables.All<MasterMemoryCard.List>(),
            rule.memory_cards
        );
        List<int> Slots(List<int> cards) => [.. cards.Concat(new int[Teams.Slots]).Take(Teams.Slots)];
        call.Player.Get<Teams>().All[1] = new() { chara = Slots(characters), memory = Slots(memories) };
        GiveScraps(call, rule);
    }

    /// <summary>One card of each character before a second of anyone, the best first; returns their ids in that order.</summary>
    static List<int> GiveCards(Call call, StartRule rule, int type, IEnumerable<CardRow> cards, int count)
    {
        var chosen = cards
            .Where(card => card.rarity <= rule.top_rarity && !card.IsRival)
            .GroupBy(card => card.chara_id)
            .SelectMany(group => group.OrderByDescending(card => card.rarity).Index())
            .OrderBy(card => card.Index)
            .ThenBy(card => card.Item.card_id)
            .Select(card => card.Item.card_id)
            .Take(count)
            .ToList();
        foreach (var (index, id) in chosen.Index())
        {
            Rewards.GiveCard(call, type, id, 1);
            if (rule.growth.Count > 0)
                Grow(call, call.Player.Get<Cards>().Get(id), rule.growth[index % rule.growth.Count]);
        }
        return chosen;
    }

    /// <summary>Raises a card as its player would have: level by level, with the tree and the stages that this takes.</summary>
    static void Grow(Call call, Card card, StartRule.Growth growth)
    {
        var master = call.Game.Tables.Card(card.type, card.row.card_id)!;
        card.row.skill_level = growth.skill;
        card.row.new_flag = 0;
        while (card.row.level < growth.level)
        {
            if (card.row.level < card.row.max_level)
                card.row.level++;
            else if (Trees.OpenNextForFree(call, card))
                continue;
            else if (card.row.rank >= master.rarity && card.row.exceed_rest_num > 0)
                card.exceeds++;
            else
                break;
            CardMath.Refresh(call.Game, card);
        }
        CardMath.Refresh(call.Game, card);
    }

    /// <summary>Of cards owned and not; for every second one enough to make the card.</summary>
    static void GiveScraps(Call call, StartRule rule)
    {
        var all = call.Game.Tables.All<MasterFragment.List>();
        var step = Math.Max(1, all.Count / Math.Max(1, rule.scraps));
        foreach (var (index, scrap) in all.Where((_, i) => i % step == 0).Take(rule.scraps).Index())
            Rewards.GiveItem(call, scrap.item_id, index % 2 == 0 ? scrap.need_num * 2 : scrap.need_num / 2 + 1);
    }

    static void GiveCollections(Call call, StartRule rule)
    {
        var cards = call.Player.Get<Cards>();
        var wardrobe = call.Player.Get<Wardrobe>();
        var within = call
            .Game.Tables.All<MasterCollection.List>()
            .FindAll(entry =>
                !wardrobe.Has(entry.collection_id)
                && entry.collection_id != Profile.NoFrame
                && (entry.card_id == 0 || cards.Find(entry.card_type, entry.card_id) != null)
            );
        foreach (var type in collectedTypes)
        foreach (var entry in within.Where(entry => entry.Type == type).Take(rule.collections))
            Wardrobe.Give(call, entry.collection_id);

        // Somebody who has come this far has looked at all but the latest of each kind.
        var unseen = wardrobe.Owned.Where(entry => entry.Value.seen == 0).Select(entry => entry.Key);
        foreach (var kind in unseen.GroupBy(id => call.Game.Tables.Get<MasterCollection.List>(id).Type))
        foreach (var id in kind.SkipLast(1))
            wardrobe.See(id);
    }
}
