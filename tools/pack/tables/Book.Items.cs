namespace Pack.Tables;

partial class Book
{
    sealed class ItemDesign
    {
        public Dictionary<string, int> types = [];
        public Dictionary<string, Words> uses = [];
        public List<Item> items = [];
    }

    sealed class Item
    {
        public int id,
            @event;
        public string type = "",
            code = "",
            name = "";
        public Words? title,
            detail;

        /// <summary>Whose glow stick it is.</summary>
        public string @for = "";

        /// <summary>What it counts as in a visit: food, remedy, gift or special.</summary>
        public string kind = "gift";
    }

    ItemDesign itemDesign => itemsRead ??= design.Read<ItemDesign>("items");
    ItemDesign? itemsRead;
    List<Item> items => itemDesign.items;

    Words TitleOf(Item item) => item.title ?? design.Name(item.name);

    Words DetailOf(Item item)
    {
        var words = item.detail ?? design.Text(item.name);
        if ((itemDesign.uses.GetValueOrDefault(item.code) ?? itemDesign.uses.GetValueOrDefault(item.type)) is not { } use)
            return words;
        if (item.@for is not ("" or "everyone"))
            use = use.Put("{who}", NameOf(PersonOf(item.@for)));
        return words.With(text => text + "\n{use}").Put("{use}", use);
    }

    Item ItemOf(string code) => items.Find(item => item.code == code) ?? throw design.Unknown("item", code);

    /// <summary>The gift that a person likes best.</summary>
    Item GiftFor(int person) => ItemOf("gift_" + people[person - 1].name);

    /// <summary>Items and how many of each, as rewards list them; "gift" is the person's own.</summary>
    IEnumerable<object> Gifts(Dictionary<string, int> gives, int person = 0) =>
        gives.Select(give => new { item_id = (give.Key == "gift" ? GiftFor(person) : ItemOf(give.Key)).id, count = give.Value });

    IEnumerable<object> Cost(Dictionary<string, int> cost) =>
        cost.Select(pay => new { item_id = ItemOf(pay.Key).id, need_count = pay.Value });

    void AddItems()
    {
        var scrap = new[] { design.Name("items/scrap_playbill"), design.Name("items/scrap_photo") };
        var use = new[] { design.Text("items/scrap_playbill"), design.Text("items/scrap_photo") };
        Add(
            "item",
            items
                .Select(item => new
                {
                    item_id = item.id,
                    item_code = item.code,
                    item_type = itemDesign.types.GetValueOrDefault(item.type) is > 0 and var type
                        ? type
                        : throw design.Unknown("kind of item", item.type),
                    title = TitleOf(item),
                    detail = DetailOf(item),
                })
                .Concat(
                    cards.Select(card => new
                    {
                        item_id = card.Id + ScrapId,
                        item_code = card.Type == 1 ? "scrap_playbill" : "scrap_photo",
                        item_type = itemDesign.types["scrap"],
                        title = new Words("{s}「{c}」", "{s}: {c}", "{s}：{c}", "{s}: {c}")
                            .Put("{s}", scrap[card.Type - 1])
                            .Put("{c}", card.Name),
                        detail = use[card.Type - 1],
                    })
                )
        );
        IEnumerable<Item> Of(string type) => items.Where(item => item.type == type);
        Add("debit_card", Of("gem").Select(item => new { item_id = item.id, is_paid = item.code == "gem" ? 1 : 0 }));
        Add("coin", Of("token").Select(item => new { item_id = item.id, is_paid = 0 }));
        Add("event_item", Of("points").Select(item => new { item_id = item.id, event_id = item.@event }));
        Add(
            "gacha_item",
            Of("ticket")
                .Select(item => new
                {
                    item_id = item.id,
                    type = item.code switch
                    {
                        "ticket_seal" => 2,
                        "ticket_silver" => 3,
                        "ticket_gold" => 4,
                        _ => 1,
                    },
                })
        );
        Add(
            "support_item",
            Of("glow")
                .OrderBy(item => item.@for == "everyone")
                .Select(item => new
                {
                    item_id = item.id,
                    character_id = item.@for == "everyone" ? -1 : PersonOf(item.@for),
                    is_event = 0,
                })
        );
        Add(
            "reaction_item",
            Of("gift")
                .Select(
                    (item, i) =>
                        new
                        {
                            item_id = item.id,
                            type = Visit.ItemTypes.GetValueOrDefault(item.kind) is > 0 and var type
                                ? type
                                : throw design.Unknown("kind of gift", item.kind),
                            special_type = item.kind == "special" ? 1 : 0,
                            sort_no = i + 1,
                        }
                )
        );
    }
}
