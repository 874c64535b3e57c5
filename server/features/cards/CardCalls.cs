namespace GameServer;

/// <summary>Reading the card collection and making cards stronger.</summary>
static class CardCalls
{
    const int PageSize = 100;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["card/get"] = Get;
        routes["card/getLvInfo"] = GetLvInfo;
        routes["card/getExceed"] = Exceeds.Get;
        routes["card/unlockExceed"] = Exceeds.Unlock;
        routes["card/getTree"] = Trees.Get;
        routes["card/openNode"] = Trees.Open;
        routes["card/upLv"] = UpLv;
        routes["card/composeFragment"] = Compose;
        routes["card/select"] = call =>
        {
            call.Player.Get<Cards>().Change(call.Read<CardSelectRequest>().card_id).row.new_flag = 0;
            return [];
        };
        routes["card/setImage"] = SetImage;
        routes["card/setGoodCount"] = _ => []; // the count follows from the favourites
    }

    static Answer Get(Call call)
    {
        var cards = call.Player.Get<Cards>();
        var last = Math.Max(1, (cards.All.Count + PageSize - 1) / PageSize);
        var page = Math.Clamp(call.Read<CardGetRequest>().page_no, 1, last);
        var rows = cards.All.Skip((page - 1) * PageSize).Take(PageSize).ToList();
        return new()
        {
            Cards.Characters(rows),
            Cards.Memories(rows),
            page == 1 ? call.Player.Get<Fragments>().Record() : new(),
            // An opening story that was left goes on from the title, before home has asked for the bonds.
            page == 1
                ? call.Player.Look<Bonds>().Record()
                : new(),
            new CardPage { current = page, max_page_no = last },
        };
    }

    static Answer GetLvInfo(Call call)
    {
        var card = call.Player.Get<Cards>().Get(call.Read<CardGetLvInfoRequest>().card_id);
        CardLv.List At(int level)
        {
            var values = CardMath.ParametersAt(call.Game, card, level);
            return new()
            {
                lv = level,
                param_glutony = values[0],
                param_lust = values[1],
                param_greed = values[2],
                param_wrath = values[3],
                param_sloth = values[4],
                param_pride = values[5],
                param_envy = values[6],
            };
        }
        return new() { new CardLv { list = [.. Enumerable.Range(1, card.row.max_level).Select(At)] } };
    }

    static Answer UpLv(Call call)
    {
        var request = call.Read<CardUpLvRequest>();
        var card = call.Player.Get<Cards>().Change(request.card_id);
        var levels = request.lv_count;
        if (levels < 1 || levels > card.row.max_level - card.row.level)
            throw new Refusal(AppStatus.Ignore, $"the card cannot rise by {levels} levels");

        call.Player.Get<Items>().Pay(ItemId.Money, PriceOf(call, card, levels));
        card.row.level += levels;
        card.row.exp = 0;
        CardMath.Refresh(call.Game, card);
        Missions.Count(call, Deed.CardLevel, levels);
        return [];
    }

    static long PriceOf(Call call, Card card, int levels)
    {
        long exp = card.row.next_need_exp;
        for (var level = card.row.level + 1; level < card.row.level + levels; level++)
            exp += CardMath.NeedExp(call.Game, level);
        return (exp * call.Game.Rules.Setting(ServerSettingType.ExpUpSc) + 99) / 100;
    }

    /// <summary>The card is below its highest level, and the player can pay for one more.</summary>
    public static bool CanRise(Call call, Card card) =>
        card.row.level < card.row.max_level && call.Player.Look<Items>().Count(ItemId.Money) >= PriceOf(call, card, levels: 1);

    /// <summary>Experience from battles; it stops at the level cap.</summary>
    public static void GainExp(Call call, Card card, int exp)
    {
        var row = card.row;
        if (exp <= 0 || row.level >= row.max_level)
            return;
        row.exp = (int)Math.Min(int.MaxValue, (long)row.exp + exp);
        while (row.level < row.max_level && CardMath.NeedExp(call.Game, row.level) is > 0 and var need && row.exp >= need)
        {
            row.exp -= need;
            row.level++;
        }
        if (row.level >= row.max_level)
            row.exp = 0;
        CardMath.Refresh(call.Game, card);
        call.Player.Get<Cards>().Touched.Add(card);
    }

    static Answer Compose(Call call)
    {
        var cardId = call.Read<CardComposeFragmentRequest>().card_id;
        var fragment = call.Game.Tables.All<MasterFragment.List>().Find(row => row.card_id == cardId)
            ?? throw new Refusal(AppStatus.Ignore, $"card {cardId} has no fragments");
        call.Player.Get<Fragments>().Pay(fragment.item_id, fragment.need_num);
        call.Player.Get<Items>().Pay(ItemId.Money, fragment.need_money);
        var result = Rewards.GiveCard(call, fragment.card_type, cardId, 1);
        return new()
        {
            new ComposeResult { result_type = result.result_type, card_result = result },
        };
    }

    static Answer SetImage(Call call)
    {
        var request = call.Read<CardSetImageRequest>();
        var card = call.Player.Get<Cards>().Change(request.card_id);
        if (request.image_no < 0 || request.image_no > card.row.max_image_no)
            throw new Refusal(AppStatus.Ignore, $"picture {request.image_no} is not open");
        card.row.image_no = request.image_no;
        return [];
    }
}
