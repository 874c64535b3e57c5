namespace Tests.Server;

using GameServer;
using Shouldly;
using Xunit;

/// <summary>The subscription, as the store's receipts begin, renew and end it.</summary>
public sealed partial class ShopTests
{
    async Task<int> Join(SignedReceipt receipt, int plan = MonthlyPlan) =>
        PlainClient.Status(
            await client.Send(
                "shop/subscriptionBuy",
                new
                {
                    lineup_id = plan,
                    product_id = receipt.Product,
                    purchase_token = receipt.Token,
                    original_json = receipt.Data,
                    signature = receipt.Signature,
                }
            )
        );

    async Task Show(SignedReceipt receipt) =>
        await client.Do("shop/setReceipt", new { receipt = receipt.Data, signature = receipt.Signature });

    async Task<bool> IsVip() => (int)(await Me())["is_vip"]! == 1;

    /// <summary>Fetches what the post brings for renewals, and returns what it says.</summary>
    async Task<string[]> FetchRenewals()
    {
        var presents = (await client.Do("info/getHomeData"))["present"]!["list"]!
            .AsArray()
            .Where(present => ((string)present!["message"]!).Contains("VIP"))
            .ToArray();
        await client.Do(
            "info/getPresent",
            new { present = presents.Select(present => new { present_id = (int)present!["id"]! }) }
        );
        return [.. presents.Select(present => (string)present!["message"]!)];
    }

    [Fact]
    public async Task Vip_begins_with_a_trial_renews_by_the_stores_receipts_and_ends_when_cancelled()
    {
        var maxAp = (int)(await Me())["max_ap"]!;
        var before = await Gems();
        (await Trade(VipTicket)).ShouldBe(NotOnSale);
        var trial = new SignedReceipt((string)(await Me())["friend_code"]!, "season_month", "t")
        {
            IsTrial = true,
            PaidUntil = clock.Now.AddDays(7),
        };
        (await Join(trial)).ShouldBe(Granted);
        ((int)(await Me())["max_ap"]!).ShouldBe(maxAp + 20);
        ((int)(await client.Do("shop/getList"))["shop"]!["pay_sum"]!).ShouldBe(0);
        (await client.Do("info/getLoginBonusList")).ToJsonString().ShouldContain("\"vip\"");
        (await Trade(VipTicket)).ShouldBe(Granted);
        (await Trade(VipTicket)).ShouldBe(NotOnSale);

        clock.Now += TimeSpan.FromDays(8);
        (await IsVip()).ShouldBeTrue("the next receipt comes when the game is started");
        var month = trial with { IsTrial = false, IsDelivered = true, PaidUntil = trial.PaidUntil.AddMonths(1) };
        await Show(month);
        await Show(month);
        (await FetchRenewals()).ShouldHaveSingleItem().ShouldContain("9 Mar (no charge)");
        (await Gems()).ShouldBe((before.Paid + 600, before.Free + 600 - 90 + 100));
        (await Trade(VipTicket)).ShouldBe(Granted, "it is back after the renewal");

        await Show(month with { Renews = false });
        clock.Now = month.PaidUntil.AddMinutes(-1);
        (await IsVip()).ShouldBeTrue();
        clock.Now += TimeSpan.FromMinutes(2);
        var me = (await client.Do("card/get", new { page_no = 1 }))["player"]!["list"]![0]!;
        ((int)me["is_vip"]!).ShouldBe(0, "whatever is asked next tells of the end");
        ((int)me["max_ap"]!).ShouldBe(maxAp);
    }

    [Fact]
    public async Task Vip_is_free_at_first_only_once()
    {
        var trial = Paid("season_month", "first") with { IsTrial = true, PaidUntil = clock.Now.AddDays(7) };
        (await Join(trial)).ShouldBe(Granted);
        clock.Now += TimeSpan.FromDays(11);
        var second = trial with { Token = "second", PaidUntil = clock.Now.AddDays(7) };
        (await Join(second)).ShouldBe(PlanAlreadyGranted);
        await Show(second with { IsDelivered = true });
        (await IsVip()).ShouldBeFalse();
    }

    [Fact]
    public async Task A_receipt_that_no_store_would_write_brings_nothing()
    {
        var before = await Gems();
        var plan = Paid("season_month") with { IsDelivered = true, PaidUntil = clock.Now.AddMonths(1) };
        await Show(plan with { Token = "" });
        await Show(plan with { PaidUntilMillis = long.MaxValue });
        (await Join(plan with { PaidUntil = DateTimeOffset.UnixEpoch })).ShouldBe(Refused, "there was no player yet");
        (await IsVip()).ShouldBeFalse();
        (await Gems()).ShouldBe(before);
    }

    [Theory]
    [InlineData(WeeklyPlan, "season_week", 150)]
    [InlineData(MonthlyPlan, "season_month", 600)]
    public async Task Vip_without_a_new_receipt_ends_and_comes_back_with_all_that_was_paid_meanwhile(
        int id,
        string product,
        int gems
    )
    {
        var start = clock.Now;
        DateTimeOffset After(int terms) => id == WeeklyPlan ? start.AddDays(7 * terms) : start.AddMonths(terms);
        var before = await Gems();
        var plan = Paid(product) with { PaidUntil = After(1) };
        await client.Do("user/setAge", new { age_id = 3 });
        (await Join(plan, id)).ShouldBe(Granted);
        clock.Now = After(1).AddDays(4);
        (await IsVip()).ShouldBeFalse();
        clock.Now = After(2).AddDays(4);
        await Show(plan with { IsDelivered = true, PaidUntil = After(3) });
        (await IsVip()).ShouldBeTrue();
        ((int)(await Held(ItemId.Ap))["free_count"]!).ShouldBe((int)(await Me())["max_ap"]!);
        (await FetchRenewals()).Length.ShouldBe(2);
        (await Gems()).ShouldBe((before.Paid + 3 * gems, before.Free + 2 * 100));
    }

    [Theory]
    [InlineData(true, 20, "store", true)]
    [InlineData(true, -1, "store", false)] // its time is over
    [InlineData(false, 20, "store", false)] // paid, but never delivered: it comes as a purchase
    [InlineData(true, 20, "forged", false)]
    public async Task Vip_that_the_account_has_lost_comes_back_for_the_rest_of_its_time_without_its_gems(
        bool isDelivered,
        int daysLeft,
        string key,
        bool isRestored
    )
    {
        var before = await Gems();
        var receipt = Paid("season_month") with { IsDelivered = isDelivered, PaidUntil = clock.Now.AddDays(daysLeft) };
        if (key == "forged")
            receipt = receipt with { Key = key };
        await Show(receipt);
        (await IsVip()).ShouldBe(isRestored);
        var answer = await client.Send("shop/subscriptionRestore", new { receipt = receipt.Data, signature = receipt.Signature });
        PlainClient.Status(answer).ShouldBe(isRestored ? Granted : NothingToRestore);
        (await Gems()).ShouldBe(before);
        if (!isRestored)
            return;
        ((string)(await Me())["vip_expires_datetime"]!).ShouldStartWith($"{receipt.PaidUntil:yyyy-MM-dd HH:mm}");
        clock.Now = receipt.PaidUntil.AddDays(4);
        (await IsVip()).ShouldBeFalse();
    }
}
