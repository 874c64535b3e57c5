namespace GameServer;

using System.Text.Json.Serialization;

/// <summary>Something given to the player: items, a card or a dress-up entry, named as the tables name them.</summary>
sealed class Reward
{
    public int item_id;
    public int count;
    public int card_id;
    public int card_type;
    public int card_lv;
    public int collection_id;

    /// <summary>Records list items and entries even where there is one at most.</summary>
    public RewardItem[] ItemList() => item_id > 0 ? [new() { item_id = item_id, count = count }] : [];

    public RewardCollection[] CollectionList() => collection_id > 0 ? [new() { collection_id = collection_id }] : [];
}

/// <summary>The one way by which anything reaches a player.</summary>
static class Rewards
{
    const int ScrapsForOwnedEntry = 10;

    /// <summary>What the player gets of a reward that may come more than once: golden scraps for a dress-up entry that they have.</summary>
    public static Reward Due(Call call, Reward reward) =>
        reward is { collection_id: > 0, card_id: 0, item_id: 0 } && call.Player.Get<Wardrobe>().Has(reward.collection_id)
            ? new() { item_id = ItemId.Exchange, count = ScrapsForOwnedEntry }
            : reward;

    /// <summary>Gives a reward; the result says what happened to a card, and is empty without one.</summary>
    public static CardResult Give(Call call, Reward reward)
    {
        if (reward.item_id > 0 && reward.count > 0)
            GiveItem(call, reward.item_id, reward.count);
        if (reward.collection_id > 0)
            Wardrobe.Give(call, reward.collection_id);
        return reward.card_id > 0 ? GiveCard(call, reward.card_type, reward.card_id, reward.card_lv) : new CardResult();
    }

    /// <summary>Gives what is <see cref="Due"/> and tells what that was.</summary>
    public static LoginBonusResult.List GiveDue(Call call, Reward reward)
    {
        var due = Due(call, reward);
        return new()
        {
            item_id = due.item_id,
            get_count = due.count,
            card_result = Give(call, due),
            collection_id = due.collection_id,
        };
    }

    public static void GiveItem(Call call, int item, int count, bool paid = false)
    {
        if (call.Game.Tables.Find<MasterFragment.List>(item) != null)
            call.Player.Get<Fragments>().Add(call, item, count);
        else
            call.Player.Get<Items>().Add(item, count, paid);
    }

    /// <summary>A new card is kept, a second copy raises the skill, and one copy too many turns into pieces.</summary>
    public static CardResult GiveCard(Call call, int type, int cardId, int level)
    {
        var result = new CardResult
        {
            card_id = cardId,
            card_type = type,
            card_lv = Math.Max(1, level),
        };
        var cards = call.Player.Get<Cards>();
        if (call.Game.Tables.Card(type, cardId) is not { } master)
            throw new InvalidOperationException($"the tables give out card {cardId}, which does not exist");

        if (cards.Find(type, cardId) is not { } card)
        {
            result.result_type = (int)GachaResultType.Gain;
            Keep(call, cards, master, type, result.card_lv);
        }
        else if (card.row.skill_level < CardCurve.TopSkillLevel)
        {
            result.result_type = (int)GachaResultType.Overlaid;
            result.card_lv = card.row.level;
            card.row.skill_level++;
            cards.Touched.Add(card);
        }
        else
        {
            result.result_type = (int)GachaResultType.Release;
            result.card_lv = card.row.level;
            var scraps = CardCurve.GoldenScrapsFor(master.rarity);
            result.item = [new() { id = ItemId.Exchange, count = scraps }];
            call.Player.Get<Items>().Add(ItemId.Exchange, scraps);
        }
        return result;
    }

    static void Keep(Call call, Cards cards, CardRow master, int type, int level)
    {
        var number = cards.All.Count + 1;
        var rank = Math.Clamp(CardMath.RankFor(level), 1, Math.Max(1, master.rarity));
        var card = new Card
        {
            type = type,
            row =
            {
                id = number,
                card_id = master.card_id,
                card_code = master.card_code,
                rank = rank,
                level = Math.Min(level, CardMath.CapOf(rank)),
                get_no = number,
                get_datetime = Wire.Date(call.Now),
            },
        };
        CardMath.Refresh(call.Game, card);
        Missions.Advance(call, Deed.Cards, () => cards.All.Add(card));
        cards.Touched.Add(card);
    }
}

/// <summary>Pieces of cards; enough of them make the card.</summary>
sealed class Fragments
{
    public List<Fragment> All { get; set; } = [];

    [JsonIgnore]
    public HashSet<Fragment> Touched { get; } = [];

    public int Count(int item) => All.Find(fragment => fragment.item_id == item)?.have_num ?? 0;

    public void Add(Call call, int item, int count)
    {
        var fragment = All.Find(fragment => fragment.item_id == item);
        if (fragment == null)
        {
            fragment = new Fragment
            {
                item_id = item,
                get_no = All.Count + 1,
                get_datetime = Wire.Date(call.Now),
            };
            All.Add(fragment);
        }
        fragment.have_num = (int)Math.Min(int.MaxValue, (long)fragment.have_num + count);
        Touched.Add(fragment);
    }

    public void Pay(int item, int count)
    {
        if (count < 0 || Count(item) < count)
            throw new Refusal(AppStatus.Ignore, $"not enough of fragment {item}");
        if (count == 0)
            return;
        var fragment = All.Find(fragment => fragment.item_id == item)!;
        fragment.have_num -= count;
        Touched.Add(fragment);
    }

    public Response.Fragment Record() => Record(All);

    /// <summary>Only what this call has changed.</summary>
    public Response.Fragment Changes() => Record(Touched);

    static Response.Fragment Record(IEnumerable<Fragment> fragments) =>
        new()
        {
            list =
            [
                .. fragments.Select(fragment => new Response.Fragment.List
                {
                    item_id = fragment.item_id,
                    have_num = fragment.have_num,
                    get_no = fragment.get_no,
                    get_datetime = fragment.get_datetime,
                }),
            ],
        };

    public sealed class Fragment
    {
        public int item_id;
        public int have_num;
        public int get_no;
        public string get_datetime = "";
    }
}
