namespace GameServer;

/// <summary>The enhancement trees: what each node needs and gives.</summary>
static class Trees
{
    const int IdsPerCard = 100;

    public sealed class Plan
    {
        /// <summary>Cards name their plan by tree_code; the others take the plan of their rarity.</summary>
        public string code = "";
        public int rarity;
        public List<Node> nodes = [];
    }

    public sealed class Node
    {
        public int no;
        public NodeType type;

        /// <summary>Where the node stands; the client's layout table is made from these.</summary>
        public float x,
            y;
        public List<int> pre = [];
        public int level,
            skill,
            money;

        /// <summary>Tree items needed: which of them, counted from one (the last for all beyond), and how many.</summary>
        public int item,
            count;

        /// <summary>The card's strongest attribute is 1, the next 2…; it grows by so many percent of its top value.</summary>
        public int sin,
            percent;

        /// <summary>Which of the card's tree rewards the node gives, counted from one.</summary>
        public int slot;

        /// <summary>Surplus pieces that come with a rank-up.</summary>
        public int gift;
    }

    public static Plan PlanOf(Game game, CardRow card)
    {
        var plans = game.Rules.Get<List<Plan>>("tree");
        return plans.Find(plan => plan.code != "" && plan.code == card.tree_code)
            ?? plans.Find(plan => plan.code == "" && plan.rarity == card.rarity)
            ?? plans[0];
    }

    /// <summary>Share of the tree that is open, in percent.</summary>
    public static int Progress(Game game, Card card)
    {
        var master = game.Tables.Card(card.type, card.row.card_id)!;
        var count = NodesOf(game, master).Count(node => node.type != NodeType.start);
        return count == 0 ? 100 : card.nodes.Count * 100 / count;
    }

    public static Answer Get(Call call) =>
        new() { Record(call, call.Player.Get<Cards>().Get(call.Read<CardGetTreeRequest>().card_id)) };

    public static Answer Open(Call call)
    {
        var id = call.Read<CardOpenNodeRequest>().node_id;
        var card = call.Player.Get<Cards>().Change(id / IdsPerCard);
        var master = call.Game.Tables.Card(card.type, card.row.card_id)!;
        var node = NodesOf(call.Game, master).Find(node => node.no == id % IdsPerCard);
        if (node == null || !IsOpenable(card, node))
            throw new Refusal(AppStatus.Ignore, $"node {id} cannot be opened");

        var items = call.Player.Get<Items>();
        items.Pay(ItemId.Money, Birthdays.GrowthPrice(call, node.money));
        if (CostOf(call.Game, node) is { } cost)
            items.Pay(cost, node.count);
        Apply(call, card, master, node);
        if (node.gift > 0)
            Rewards.GiveItem(call, ItemId.Exchange, node.gift);
        Missions.Count(call, Deed.TreeNode);
        return new() { Record(call, card, node.no) };
    }

    /// <summary>Opens the first node that can be opened, for an account that starts with grown cards; false if there is none.</summary>
    public static bool OpenNextForFree(Call call, Card card)
    {
        var master = call.Game.Tables.Card(card.type, card.row.card_id)!;
        if (NodesOf(call.Game, master).Find(node => IsOpenable(card, node)) is not { } next)
            return false;
        Apply(call, card, master, next);
        return true;
    }

    static void Apply(Call call, Card card, CardRow master, Node node)
    {
        card.nodes.Add(node.no);
        if (node.type == NodeType.enhance)
            card.bonus[SinOf(master, node)] += BonusOf(master, node);
        if (node.type == NodeType.rankup)
            card.row.rank++;
        if (node.type == NodeType.blooming)
        {
            card.row.max_image_no = 1;
            card.row.image_no = 1;
        }
        if (RewardOf(master, node) is { } reward)
            Rewards.Give(call, Rewards.Due(call, reward));
        CardMath.Refresh(call.Game, card);
    }

    /// <summary>The plan's nodes for one card: reward places it has no reward for fall away.</summary>
    static List<Node> NodesOf(Game game, CardRow card) =>
        PlanOf(game, card).nodes.FindAll(node => node.type != NodeType.reward || RewardOf(card, node) != null);

    static Reward? RewardOf(CardRow card, Node node) =>
        card.tree_reward.ElementAtOrDefault(node.slot - 1) is not { } reward ? null
        : reward.type == (int)TreeRewardType.Item ? new() { item_id = reward.id, count = 1 }
        : new() { collection_id = reward.id };

    static bool IsOpenable(Card card, Node node) =>
        node.type != NodeType.start
        && !card.nodes.Contains(node.no)
        && node.pre.TrueForAll(no => no == 1 || card.nodes.Contains(no))
        && card.row.level >= node.level
        && card.row.skill_level >= node.skill;

    static bool IsPayable(Call call, Node node)
    {
        var items = call.Player.Look<Items>();
        return items.Count(ItemId.Money) >= Birthdays.GrowthPrice(call, node.money)
            && (CostOf(call.Game, node) is not { } cost || items.Count(cost) >= node.count);
    }

    /// <summary>The player can pay for a step on the card's tree that adds power or gives it a star.</summary>
    public static bool CanGrow(Call call, Card card) =>
        NodesOf(call.Game, call.Game.Tables.Card(card.type, card.row.card_id)!)
            .Exists(node => node.type is NodeType.enhance or NodeType.rankup && IsOpenable(card, node) && IsPayable(call, node));

    static int? CostOf(Game game, Node node)
    {
        var kinds = game.Tables.All<MasterItem.List>().FindAll(item => item.Type == ItemType.ContactsTree);
        return node.count > 0 && kinds.Count > 0 ? kinds[Math.Clamp(node.item, 1, kinds.Count) - 1].item_id : null;
    }

    /// <summary>Index of the attribute that a node raises.</summary>
    static int SinOf(CardRow card, Node node) =>
        Enumerable
            .Range(0, Sins.Names.Length)
            .OrderByDescending(i => card.MaxAttributes()[i])
            .ElementAt(Math.Max(0, node.sin - 1));

    static int BonusOf(CardRow card, Node node) => Math.Max(1, card.MaxAttributes()[SinOf(card, node)] * node.percent / 100);

    static CardTree Record(Call call, Card card, int pin = 0)
    {
        var master = call.Game.Tables.Card(card.type, card.row.card_id)!;
        return new()
        {
            is_open = Tutorials.IsPrologueOver(call) ? 1 : 0,
            card_id = master.card_id,
            pin_position = master.card_id * IdsPerCard + (pin > 0 ? pin : card.nodes.LastOrDefault(1)),
            tree = [.. NodesOf(call.Game, master).Select(node => Row(call, card, master, node))],
        };
    }

    static CardTree.Tree Row(Call call, Card card, CardRow master, Node node)
    {
        var cost = CostOf(call.Game, node);
        var price = Birthdays.GrowthPrice(call, node.money);
        var reward = RewardOf(master, node);
        if (reward != null && !card.nodes.Contains(node.no))
            reward = Rewards.Due(call, reward);
        return new()
        {
            node_id = master.card_id * IdsPerCard + node.no,
            node_no = node.no,
            // A node that hands out an item is drawn as an item, one that hands out an entry as a reward.
            node_type = (int)(reward?.item_id > 0 ? NodeType.item : node.type),
            need_level = node.level,
            need_skill_level = node.skill,
            money = price,
            cost = cost == null ? [] : [new() { item_id = cost.Value, need_count = node.count }],
            reward =
                reward?.item_id > 0 ? [new() { item_id = reward.item_id, get_count = reward.count }]
                : node.gift > 0 ? [new() { item_id = ItemId.Exchange, get_count = node.gift }]
                : [],
            collection_id = reward?.collection_id ?? 0,
            sin_bonus =
                node.type != NodeType.enhance
                    ? []
                    : [new() { sin = Sins.Numbers[SinOf(master, node)], bonus_count = BonusOf(master, node) }],
            unlock_status = (int)(
                node.type == NodeType.start || card.nodes.Contains(node.no) ? UnlockStatus.released
                : IsOpenable(card, node) && IsPayable(call, node) ? UnlockStatus.releaseable
                : UnlockStatus.unreleseable
            ),
        };
    }
}
