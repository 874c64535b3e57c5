namespace Pack.Tables;

using System.Text.Json;

partial class Book
{
    sealed class ShopDesign
    {
        public List<Shop> shops = [];
        public List<Sale> sales = [];
        public List<Banner> banners = [];
        public List<Age> ages = [];
        public List<Words> surprises = [];
    }

    sealed class Shop
    {
        public int id;
        public JsonElement title;
        public List<Line> lines = [];
    }

    sealed class Line
    {
        public int id,
            limit,
            badge,
            look,
            was,
            off,
            scraps,
            collection,
            season;

        /// <summary>The name of a store product, "free", or an item and how many of it.</summary>
        public JsonElement pay;
        public Dictionary<string, int> gives = [];
        public string card = "",
            picture = "";

        /// <summary>A card that is sold whole beside the items; <see cref="card"/> sells scraps of one.</summary>
        public string with = "";
        public bool pickup,
            vip;
        public Words? title,
            detail;
    }

    sealed class Sale
    {
        public int id,
            type,
            tap,
            line;
        public int[] more = [];
        public Words? title;
        public string code = "";
    }

    sealed class Banner
    {
        public int id,
            line;
        public string code = "";
    }

    sealed class Age
    {
        public int id,
            age,
            yen;
    }

    void AddShops()
    {
        var rules = design.Read<ShopDesign>("shops");
        Words Title(JsonElement title) =>
            title.ValueKind == JsonValueKind.String ? design.Name(title.GetString()!) : title.Deserialize<Words>(Design.Json)!;
        Add(
            "shop",
            rules.shops.Select(shop => new
            {
                shop_id = shop.id,
                shop_type = shop.id,
                shop_title = Title(shop.title),
                lineup = shop.lines.Select(Lineup),
            })
        );
        Add(
            "sale",
            rules.sales.Select(sale => new
            {
                sale_id = sale.id,
                sale_code = sale.code,
                sale_type = sale.type,
                icon_type = sale.tap,
                lineup_id = sale.line,
                is_buy = 1,
                url = "",
                lineup = sale.more.Prepend(sale.line).Select(lineup_id => new { lineup_id }),
            })
        );
        Add(
            "banner",
            rules.banners.Select(
                (banner, i) =>
                    new
                    {
                        bannar_id = banner.id,
                        banner_code = banner.code,
                        sort_no = i + 1,
                        lineup_id = banner.line,
                    }
            )
        );
        Add(
            "age",
            rules.ages.Select(age => new
            {
                age_id = age.id,
                age.age,
                limited_pay = age.yen,
            })
        );
    }

    object Lineup(Line line)
    {
        const int product = 1,
            item = 2,
            free = 3;
        var card = line.card == "" ? null : CardOf(line.card);
        var whole = line.with == "" ? null : CardOf(line.with);
        var first = line.gives.Count == 0 ? null : ItemOf(line.gives.Keys.First());
        var paid =
            line.pay.ValueKind == JsonValueKind.Object
                ? line.pay.EnumerateObject().Select(pay => (Item: ItemOf(pay.Name).id, Count: pay.Value.GetInt32())).First()
                : default;
        var hung =
            line.collection == 0
                ? null
                : Wardrobe.backdrops.Concat(Wardrobe.music).FirstOrDefault(one => one.id == line.collection)
                    ?? throw design.Unknown("collection", $"{line.collection}");
        var hungTitle = hung == null ? null : hung.title ?? design.Name(hung.name);
        var percentOff = line.was > 0 ? (line.was - paid.Count) * 100 / line.was : line.off;
        var bonus = line.gives.GetValueOrDefault("gem_bonus");
        var name = line.pay.ValueKind == JsonValueKind.String ? line.pay.GetString()! : "";
        return new
        {
            lineup_id = line.id,
            lineup_title = line.title ?? card?.Name ?? hungTitle ?? TitleOf(first!),
            lineup_code = FormattableString.Invariant($"line_{line.id}"),
            display_type = 1,
            badge_type = line.badge,
            background_type = line.look > 0 ? line.look
            : percentOff > 0 ? 2
            : 1,
            is_vip = line.vip ? 1 : 0,
            is_vip_reset = line.vip ? 1 : 0,
            is_pickup = line.pickup ? 1 : 0,
            best_type = percentOff > 0 ? 1
            : bonus > 0 ? 2
            : 0,
            best_value = percentOff > 0 ? percentOff : bonus,
            limit_count = name == "free" ? 1 : line.limit,
            cost_type = name == "free" ? free
            : name != "" ? product
            : item,
            cost_item_id = paid.Item,
            cost_count = paid.Count,
            original_count = line.was,
            is_free = name == "free" ? 1 : 0,
            product_id = name is "" or "free" ? "" : name,
            detail = line.detail
                ?? hungTitle
                ?? (
                    card == null
                        ? DetailOf(first!)
                        : design.Text((card.Type == 1 ? "character_cards/" : "memory_cards/") + card.Code)
                ),
            image = line.picture,
            subscription_type = line.season,
            reward_item = card == null ? Gifts(line.gives) : [new { item_id = card.Id + ScrapId, count = line.scraps }],
            card_id = whole?.Id ?? 0,
            card_type = whole?.Type ?? 0,
            card_lv = whole == null ? 0 : 1,
            collection_id = 0,
            reward_collection = hung == null ? [] : new[] { new { collection_id = hung.id } },
        };
    }
}
