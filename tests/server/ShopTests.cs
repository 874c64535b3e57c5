namespace Tests.Server;

using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>Purchase data as the store writes and signs it.</summary>
sealed record SignedReceipt(string Account, string Product, string Token)
{
    public bool Renews { get; init; } = true;
    public bool IsDelivered { get; init; }
    public bool IsTrial { get; init; }
    public DateTimeOffset PaidUntil { get; init; }

    /// <summary>In place of a date that there is.</summary>
    public long? PaidUntilMillis { get; init; }
    public string Key { get; init; } = KITRA.App.Deployment.Key("store");

    public string Data =>
        JsonSerializer.Serialize(
            new
            {
                productId = Product,
                purchaseToken = Token,
                obfuscatedAccountId = Account,
                acknowledged = IsDelivered,
                autoRenewing = Renews,
                freeTrial = IsTrial,
                expiryTimeMillis = PaidUntilMillis ?? PaidUntil.ToUnixTimeMilliseconds(),
            }
        );

    public string Signature =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(Key), Encoding.UTF8.GetBytes(Data)));
}

/// <summary>Receipts, limits, VIP and offers that turn with the calendar, with the game's own tables. It starts on a Monday.</summary>
public sealed partial class ShopTests : IAsyncLifetime
{
    const int Granted = 1,
        AlreadyGranted = -6,
        PlanAlreadyGranted = -13,
        NotOnSale = -7,
        Refused = -9,
        NothingToRestore = -10,
        OverLimit = -15;
    const int Bag = 102,
        Crate = 105,
        Trunk = 106,
        WeeklyPlan = 501,
        MonthlyPlan = 502,
        VipTicket = 210,
        KeddosScraps = 312,
        WendelsScraps = 314,
        StarterSet = 402,
        Letter = 301,
        OfferAfterLetters = 602;

    readonly string folder = Directory.CreateTempSubdirectory("shop").FullName;
    readonly TestClock clock = new();
    Host host = null!;
    PlainClient client = null!;

    public async ValueTask InitializeAsync() => await Start(options => options);

    async Task Start(Func<HostOptions, HostOptions> change)
    {
        if (host != null)
            await Stop();
        host = await Host.StartAsync(
            change(
                new()
                {
                    DataFolder = folder,
                    Profile = "played",
                    Time = clock,
                    Townsfolk = false,
                }
            )
        );
        client = new PlainClient(host.BaseUrl);
        await client.Login();
    }

    async Task Stop()
    {
        client.Dispose();
        await host.StopAsync();
    }

    public async ValueTask DisposeAsync()
    {
        await Stop();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>As older games wrote it, with the player's number.</summary>
    SignedReceipt Paid(string product, string token = "t") => new($"{client.PlayerId}", product, token);

    async Task<int> Buy(int lineup_id, string product_id, SignedReceipt receipt, string? transaction = null) =>
        PlainClient.Status(
            await client.Send(
                "shop/buy",
                new
                {
                    lineup_id,
                    product_id,
                    transaction_id = transaction ?? receipt.Token,
                    signature_items = receipt.Data,
                    signature = receipt.Signature,
                }
            )
        );

    async Task<int> Trade(int lineup_id) => PlainClient.Status(await client.Send("shop/trade", new { lineup_id }));

    async Task<(int Paid, int Free)> Gems()
    {
        var row = await Held(1);
        return ((int)row["paid_count"]!, (int)row["free_count"]!);
    }

    async Task<JsonNode> Held(int id) =>
        (await client.Do("shop/getList"))["item"]!["list"]!.AsArray().Single(item => (int)item!["id"]! == id)!;

    async Task<JsonNode> Me() => (await client.Do("shop/getList"))["user"]!["list"]![0]!;

    [Fact]
    public async Task A_receipt_counts_once_and_only_as_the_store_made_it()
    {
        var before = await Gems();
        var receipt = Paid("gems_310");
        (await Buy(Bag, "gems_310", receipt with { Key = "forged" })).ShouldBe(Refused);
        (await Buy(Bag, "gems_310", receipt with { Account = "61000" })).ShouldBe(Refused);
        (await Buy(Crate, "gems_2400", receipt)).ShouldBe(Refused);
        (await Buy(Crate, "gems_310", receipt)).ShouldBe(Refused);
        (await Gems()).ShouldBe(before);

        (await Buy(Bag, "gems_310", receipt)).ShouldBe(Granted);
        (await Buy(Bag, "gems_310", receipt)).ShouldBe(AlreadyGranted);
        (await Buy(Bag, "gems_310", receipt, transaction: "another")).ShouldBe(Refused);
        (await Gems()).ShouldBe((before.Paid + 300, before.Free + 10));
        await client.Do("shop/supply", new { type = 2, quantity = 15 });
        (await Gems()).ShouldBe((before.Paid + 300, before.Free + 10 - 15), "free ones are spent first");
    }

    [Fact]
    public async Task Scraps_are_sold_only_while_their_card_can_use_them()
    {
        await Start(options => options with { Profile = "veteran", DataFolder = Path.Combine(folder, "veteran") });
        (await Trade(KeddosScraps)).ShouldBe(NotOnSale, "its skill is at the top");
        foreach (var level in Enumerable.Range(6, 5))
            (await Trade(WendelsScraps)).ShouldBe(Granted, $"they raise its skill to {level}");
        (await Trade(WendelsScraps)).ShouldBe(NotOnSale, "those that are held will bring it to the top");
    }

    [Fact]
    public async Task What_was_paid_for_is_in_the_copy_at_once()
    {
        await Start(options => options with { IsPersonal = true });
        (await Buy(Bag, "gems_310", Paid("gems_310"))).ShouldBe(Granted);
        var gems = host.ReadBalances(client.PlayerId).Items[1];
        for (var end = Environment.TickCount64 + 10_000; GemsInCopy() != gems; await Task.Delay(20))
            Environment.TickCount64.ShouldBeLessThan(end);

        int? GemsInCopy()
        {
            if (new Backups(folder).FindLatest() is not { } copy)
                return null;
            using var accounts = Database.OpenFile(copy.File);
            return Balances.Of(new(accounts, client.PlayerId), host.game).Items.GetValueOrDefault(1);
        }
    }

    [Fact]
    public async Task The_months_limit_holds_when_selling_and_a_held_purchase_arrives_next_month()
    {
        (await Buy(Trunk, "gems_6500", Paid("gems_6500"))).ShouldBe(OverLimit, "who names no age counts as the youngest");
        await client.Do("user/setAge", new { age_id = 1 });
        (await Buy(Crate, "gems_2400", Paid("gems_2400", "first"))).ShouldBe(Granted);
        (await Buy(Crate, "gems_2400", Paid("gems_2400", "second"))).ShouldBe(OverLimit);
        clock.Now = clock.Now.AddMonths(1);
        (await Buy(Crate, "gems_2400", Paid("gems_2400", "second"))).ShouldBe(Granted);
    }

    [Fact]
    public async Task What_was_paid_for_on_two_computers_arrives_although_one_was_the_limit()
    {
        var before = await Gems();
        foreach (var token in (string[])["first", "second"])
            (await Buy(StarterSet, "starter_set", Paid("starter_set", token))).ShouldBe(Granted);
        (await Gems()).Paid.ShouldBe(before.Paid + 600);
    }

    [Theory]
    [InlineData(false, Refused)]
    [InlineData(true, Granted)]
    public async Task An_open_server_takes_play_money_only_when_told_to(bool isTold, int status)
    {
        await Start(options => options with { OpenToNetwork = true, TakesPlayMoney = isTold });
        PlainClient
            .Status(await client.Send("shop/check", new { yen = 610 }))
            .ShouldBe(isTold ? Granted : NotOnSale, "before it is paid");
        (await Buy(Bag, "gems_310", Paid("gems_310"))).ShouldBe(status);
        var lineups = (await client.Do("shop/getList"))["shop"]!["list"]!
            .AsArray()
            .SelectMany(shop => shop!["lineup"]!.AsArray());
        var plan = lineups.Single(lineup => (int)lineup!["id"]! == MonthlyPlan)!;
        ((int)plan["is_purchase"]!).ShouldBe(isTold ? 1 : 0);
        var films = (await client.Do("info/getMovieList")).ToJsonString();
        films.Contains("\"is_vip\":1").ShouldBe(isTold, "nobody can become a subscriber to see them");
    }

    [Fact]
    public async Task The_ways_to_an_item_name_only_offers_that_are_left_and_weekly_quests_of_today_as_open()
    {
        const int freeOffer = 401,
            lineup = 3,
            weekQuest = 10;
        async Task<int[]> OpenWays(int kind) =>
            [
                .. from target in (await client.Do("info/getTargetAccess"))["target_access"]!["target"]!.AsArray()
                from way in target!["access"]!.AsArray()
                where (int)way!["access_type"]! == kind && (int)way["is_able"]! == 1
                select (int)way!["id"]!,
            ];

        var shown =
            from shop in (await client.Do("shop/getList"))["shop"]!["list"]!.AsArray()
            from line in shop!["lineup"]!.AsArray()
            where (int)line!["is_display"]! == 1
            select (int)line["id"]!;
        (await OpenWays(lineup)).ShouldBeSubsetOf(shown, "a reduced price hides the usual one");
        (await OpenWays(lineup)).ShouldContain(freeOffer);
        await Trade(freeOffer);
        (await OpenWays(lineup)).ShouldNotContain(freeOffer);
        await client.Do("gacha/buy", new { mode_id = Letter });
        (await OpenWays(lineup)).ShouldNotContain(OfferAfterLetters, "no shelf of the shop holds it");

        // Past the days of the month on which every weekday is open.
        clock.Now += TimeSpan.FromDays(14);
        var today = await OpenWays(weekQuest);
        today.ShouldNotBeEmpty();
        clock.Now += TimeSpan.FromDays(1);
        (await OpenWays(weekQuest)).Intersect(today).ShouldBeEmpty();
    }

    [Theory]
    [InlineData(401, 1, 1, 1)] // the day's free offer
    [InlineData(202, 1, 7, 7)] // one a week
    [InlineData(404, 2, 4, 7)] // the sale from Monday to Thursday
    public async Task A_limit_starts_again_with_the_next_round(int lineup, int limit, int daysLeft, int days)
    {
        var line = (await client.Do("shop/getList"))["shop"]!["list"]!
            .AsArray()
            .SelectMany(shop => shop!["lineup"]!.AsArray())
            .First(line => (int)line!["id"]! == lineup)!;
        Wire.Date((string?)line["close"])!.Value.Date.ShouldBe(clock.Now.Date.AddDays(daysLeft));
        for (var i = 0; i < limit; i++)
            (await Trade(lineup)).ShouldBe(Granted);
        (await Trade(lineup)).ShouldBe(NotOnSale);
        clock.Now += TimeSpan.FromDays(days - 1);
        (await Trade(lineup)).ShouldBe(NotOnSale);
        clock.Now += TimeSpan.FromDays(1);
        (await Trade(lineup)).ShouldBe(Granted);
    }

    [Fact]
    public async Task The_days_free_offer_is_news_again_every_day()
    {
        const int freebie = 401;
        async Task<bool> IsNew() =>
            (await client.Do("shop/getList"))["shop"]!["list"]!
                .AsArray()
                .SelectMany(shop => shop!["lineup"]!.AsArray())
                .Any(line => (int)line!["id"]! == freebie && (int)line["is_new"]! == 1);

        (await IsNew()).ShouldBeTrue();
        await client.Do("shop/select", new { lineup = new[] { new { lineup_id = freebie } } });
        (await IsNew()).ShouldBeFalse();
        clock.Now += TimeSpan.FromDays(1);
        (await IsNew()).ShouldBeTrue();
    }

    [Fact]
    public async Task The_usual_price_waits_until_the_reduced_one_is_sold_out()
    {
        const int usual = 206,
            reduced = 208;
        async Task<bool> IsShown() =>
            (await client.Do("shop/getList"))["shop"]!["list"]!
                .AsArray()
                .SelectMany(shop => shop!["lineup"]!.AsArray())
                .Single(line => (int)line!["id"]! == usual)!["is_display"]!.GetValue<int>() == 1;

        for (var i = 0; i < 3; i++)
        {
            (await IsShown()).ShouldBeFalse();
            (await Trade(reduced)).ShouldBe(Granted);
        }
        (await IsShown()).ShouldBeTrue();
    }

    [Fact]
    public async Task An_offer_that_opening_letters_brings_can_be_bought_for_two_hours_each_time_it_comes()
    {
        // At three in the morning the game day is yesterday's, but the offer ends on the new one.
        clock.Now += TimeSpan.FromHours(18);
        await client.Do("gacha/buy", new { mode_id = Letter });
        (await Trade(OfferAfterLetters)).ShouldBe(Granted);
        (await Trade(OfferAfterLetters)).ShouldBe(NotOnSale);
        foreach (var (minutes, status) in ((int, int)[])[(119, Granted), (120, NotOnSale)])
        {
            clock.Now += TimeSpan.FromHours(17);
            await client.Do("gacha/buy", new { mode_id = Letter });
            clock.Now += TimeSpan.FromMinutes(minutes);
            (await Trade(OfferAfterLetters)).ShouldBe(status, $"after {minutes} minutes");
        }
    }
}

/// <summary>What the shop takes for its goods, from a player who can pay for nearly all of them.</summary>
public sealed class PriceTests() : PlayerTests("veteran", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task Each_offer_takes_its_price_and_hands_over_its_goods()
    {
        await JoinVip();
        var shops = (await Client.Do("shop/getList"))["shop"]!["list"]!.AsArray();
        var onSale = shops
            .SelectMany(shop => shop!["lineup"]!.AsArray())
            .Where(line => (int)line!["is_purchase"]! == 1)
            .Select(line => (int)line!["id"]!)
            .ToHashSet();
        const int storeProduct = 1;
        var offers = Host
            .game.Tables.All<MasterShop.List>()
            .SelectMany(shop => shop.lineup)
            .Where(line => onSale.Contains(line.lineup_id) && line.cost_type != storeProduct)
            .ToList();
        offers.Count.ShouldBeGreaterThan(40);
        foreach (var offer in offers)
            (await Changes(() => Client.Do("shop/trade", new { offer.lineup_id }))).ShouldBe(
                Owed([
                    Item(offer.cost_item_id, -offer.cost_count),
                    .. offer.reward_item.Select(item => Item(item.item_id, item.count)),
                    .. offer.reward_collection.Select(entry => Entry(entry.collection_id)),
                ]),
                $"{offer.lineup_id}"
            );
    }

    /// <summary>Players compare: a set costs less than its things one by one, and never claims to have been dearer than they are.</summary>
    [Fact]
    public void A_discount_is_measured_by_what_the_same_things_cost_one_by_one()
    {
        const int tea = 6,
            apOfTea = 30;
        var all = Host.game.Tables.All<MasterShop.List>().SelectMany(shop => shop.lineup).ToList();
        var lines = all.FindAll(line => line.cost_item_id == Gem);
        var usual = lines.FindAll(line => line.original_count == 0);
        var ap = 1.0 / Host.game.Rules.Setting(ServerSettingType.ApRecoveryHc);
        var token = 1.0 / Host.game.Rules.Setting(ServerSettingType.ScRecoveryHc);

        // Nobody buys ten to have one.
        double PriceOf(MasterShop.List.Lineup.RewardItem item, IEnumerable<MasterShop.List.Lineup> offers) =>
            item.item_id switch
            {
                Gem => item.count,
                Money => item.count * token,
                Purse.Ap => item.count * ap,
                tea => item.count * apOfTea * ap,
                _ => offers
                    .Where(line => line.reward_item is [var only] && only.item_id == item.item_id && only.count <= item.count)
                    .Min(line => (double)line.cost_count / line.reward_item[0].count * item.count),
            };
        double OneByOne(MasterShop.List.Lineup line, IEnumerable<MasterShop.List.Lineup> offers) =>
            line.reward_item.Sum(item => PriceOf(item, offers));

        var reduced = lines.Except(usual).ToList();
        reduced.ShouldNotBeEmpty();
        foreach (var line in reduced)
        {
            ((double)line.original_count).ShouldBeLessThanOrEqualTo(OneByOne(line, usual), $"{line.lineup_id}");
            ((double)line.cost_count).ShouldBeLessThan(OneByOne(line, lines.Where(other => other != line)), $"{line.lineup_id}");
        }

        // Sets for money name only the percentage; a gem costs as much as in the smallest pack.
        const int percentOff = 1;
        double Yen(MasterShop.List.Lineup line) =>
            Host.game.Rules.Get<ShopRules>("shop").prices.Find(price => price.product_id == line.product_id)!.yen;
        var gem = all.Where(line => line.reward_item is [{ item_id: Gem }]).Max(line => Yen(line) / line.reward_item[0].count);
        foreach (var set in all.Where(line => line.product_id != "" && line.best_type == percentOff))
            Yen(set).ShouldBeLessThanOrEqualTo(OneByOne(set, usual) * gem * (100 - set.best_value) / 100, $"{set.lineup_id}");
    }

    /// <summary>Both give a day's tries: the ticket here, the gems in the duel's own dialog.</summary>
    [Fact]
    public void A_ticket_for_more_tries_costs_no_more_than_the_tries()
    {
        var ticket = Host.game.Tables.All<MasterItem.List>().Single(item => item.Type == ItemType.BattleRecovery).item_id;
        Host.game.Tables.All<MasterShop.List>()
            .SelectMany(shop => shop.lineup)
            .Single(line => line.reward_item is [var only] && only.item_id == ticket)
            .cost_count.ShouldBeLessThanOrEqualTo(Host.game.Rules.Setting(ServerSettingType.BattleResetHc));
    }

    [Theory]
    [InlineData(1, ServerSettingType.ApRecoveryHc, Purse.Ap)]
    [InlineData(2, ServerSettingType.ScRecoveryHc, Money)]
    public async Task A_top_up_gives_for_each_gem_what_its_dialog_counts(int type, ServerSettingType perGem, int item)
    {
        var settings = (await Client.Do("info/getHomeData"))["server_setting"]!["list"]!.AsArray();
        var rate = (int)settings.Single(row => (int)row!["id"]! == (int)perGem)!["value"]!;
        (await Changes(() => Client.Do("shop/supply", new { type, quantity = 3 }))).ShouldBe(
            Owed(Item(Gem, -3), Item(item, 3 * rate))
        );
    }
}
