namespace Tests.EngineTests;

using System.Text.Json;
using Engine;
using Shouldly;
using Xunit;

public sealed class PlatformTests : IDisposable, IStoreListener
{
    readonly string folder = Directory.CreateTempSubdirectory("platform").FullName;
    readonly List<string> log = [];

    public PlatformTests()
    {
        Host.Current = new HeadlessHost();
        Restart();
    }

    public void Dispose()
    {
        Browser.Instead = null;
        FrameLoop.Reset();
        Host.Current = null;
        Directory.Delete(folder, recursive: true);
    }

    void Restart()
    {
        FrameLoop.Reset();
        Files.Start("test", folder);
    }

    static void Tap(string button)
    {
        // A press on a panel that has only just appeared does nothing.
        FrameLoop.Run(20);
        var place = Scenes.Kept.Find(button).ShouldNotBeNull().ToScreen(default);
        DeviceState.PointerDown(place.X, place.Y);
        FrameLoop.Run(1);
        DeviceState.PointerUp(place.X, place.Y);
        FrameLoop.Run(1);
    }

    void Expect(params string[] lines)
    {
        FrameLoop.Run(2);
        log.ShouldBe(lines);
        log.Clear();
    }

    void IStoreListener.OnPurchased(StoreProduct p) => log.Add($"bought {p.Id}");

    void IStoreListener.OnPurchaseFailed(StoreProduct p, PurchaseFailure reason, string message) => log.Add($"{reason}");

    void IStoreListener.OnDeferred(StoreProduct p) => log.Add("later");

    StoreProduct Fetch(ProductKind kind = ProductKind.Consumable)
    {
        Platform.Store.Fetch([("gems", kind)], this, failure => log.Add($"ready {failure}"));
        return Platform.Store.Products[0];
    }

    static JsonElement SignedData(StoreProduct product)
    {
        var payload = JsonElement.Parse(product.Receipt).GetProperty("Payload").GetString()!;
        return JsonElement.Parse(JsonElement.Parse(payload).GetProperty("json").GetString()!);
    }

    [Theory, InlineData(null), InlineData("[{"), InlineData("[null]")]
    public void A_purchase_comes_again_until_it_is_confirmed(string? damage)
    {
        var gems = Fetch();
        Expect("ready ");
        Platform.Store.Buy(gems);
        Tap("SystemPanel/Panel/Button3");
        Expect("bought gems");
        Platform.Store.Buy(gems);
        Expect("DuplicateTransaction");

        if (damage != null)
            File.WriteAllText(Path.Combine(folder, "store.json"), damage);
        Restart();
        gems = Fetch();
        Expect("bought gems", "ready ");
        SignedData(gems).GetProperty("purchaseToken").GetString().ShouldBe(gems.TransactionId);
        Platform.Store.Confirm(gems);

        Restart();
        Fetch().Receipt.ShouldBe("");
        Expect("ready ");
    }

    [Fact]
    public void The_back_key_leaves_the_panel_and_not_the_game_behind_it()
    {
        InputSystem.BackKey += () => log.Add("game");
        var gems = Fetch();
        Expect("ready ");
        Platform.Store.Buy(gems);
        FrameLoop.Run(2);
        DeviceState.KeyDown(Key.Escape);
        Expect("UserCancelled");
        DeviceState.KeyDown(Key.Escape);
        Expect("game");
    }

    [Theory]
    [InlineData("SystemPanel/Panel/Button0", "UserCancelled", false)]
    [InlineData("SystemPanel/Panel/Button1", "PaymentDeclined", false)]
    [InlineData("SystemPanel/Panel/Button2", "later", true)]
    public void Only_a_deferred_payment_comes_later(string button, string told, bool comes)
    {
        var gems = Fetch();
        Expect("ready ");
        Platform.Store.Buy(gems);
        Tap(button);
        Expect(told);
        Fetch();
        Expect(comes ? ["bought gems", "ready "] : ["ready "]);
    }

    [Fact]
    public void What_is_still_to_come_follows_the_account_to_another_store()
    {
        string Order()
        {
            Platform.Store.Buy(Fetch());
            Tap("SystemPanel/Panel/Button2");
            log.Clear();
            return Store.OpenPurchases;
        }
        var first = Order();
        Platform.Store.Confirm(Fetch());
        var second = Order();

        // The same file may be opened twice, and another one may bring the same product.
        foreach (var open in new[] { first, second, first, "[null]" })
            Store.TakeOver(open).ShouldBeTrue();
        Restart();
        var gems = Fetch();
        Expect("bought gems", "bought gems", "ready ");
        var transaction = gems.TransactionId;
        Platform.Store.Confirm(gems);
        gems.TransactionId.ShouldNotBe(transaction);
        Platform.Store.Confirm(gems);
        gems.Receipt.ShouldBe("");
        Store.OpenPurchases.ShouldBe("[]");
    }

    static PanelStore Store => (PanelStore)Platform.Store;

    static readonly DateTimeOffset start = new(2027, 1, 10, 19, 0, 0, TimeSpan.Zero);

    /// <summary>Starts the game anew, that many days later. A plan for a month begins with a free week.</summary>
    StoreProduct FetchPlan(int day, AccountSubscription? known = null)
    {
        Restart();
        var store = (PanelStore)Platform.Store;
        store.Offer = id => new(id, 980) { TrialDays = 7 };
        store.Now = () => start.AddDays(day);
        store.Subscription = () => known;
        var plan = Fetch(ProductKind.Subscription);
        FrameLoop.Run(2);
        log.Clear();
        return plan;
    }

    void Buy(StoreProduct plan)
    {
        Platform.Store.Buy(plan);
        Tap("SystemPanel/Panel/Button3");
        Expect("bought gems");
        Platform.Store.Confirm(plan);
    }

    void Cancel()
    {
        Platform.Store.ManageSubscriptions(() => log.Add("back"));
        Tap("SystemPanel/Panel/Button1");
        Expect("back");
    }

    [Fact]
    public void A_subscription_renews_from_its_trial_on_until_it_is_cancelled()
    {
        Buy(FetchPlan(day: 0));
        var plan = FetchPlan(day: 6);
        (plan.ExpiryDate, plan.IsFreeTrial).ShouldBe((start.AddDays(7), true));
        plan = FetchPlan(day: 8);
        (plan.ExpiryDate, plan.IsFreeTrial).ShouldBe((start.AddDays(7).AddMonths(1), false));
        Platform.Store.Buy(plan);
        Expect("DuplicateTransaction");
        Cancel();
        FetchPlan(day: 9).ExpiryDate.ShouldBe(start.AddDays(7).AddMonths(1));
        FetchPlan(day: 60).Receipt.ShouldBe("");
    }

    [Fact]
    public void What_the_account_knows_of_its_subscription_goes_on_in_another_store()
    {
        var known = new AccountSubscription("gems", "t", start.AddDays(3), IsCancelled: false, IsTrial: false);
        var plan = FetchPlan(day: 4, known);
        (plan.TransactionId, plan.ExpiryDate).ShouldBe(("t", start.AddDays(3).AddMonths(1)));
        SignedData(plan).GetProperty("autoRenewing").GetBoolean().ShouldBeTrue();
        Cancel();
        SignedData(FetchPlan(day: 5, known)).GetProperty("autoRenewing").GetBoolean().ShouldBeFalse();
        // Cancelled on the other computer.
        FetchPlan(day: 2, known with { IsCancelled = true }).ExpiryDate.ShouldBe(start.AddDays(3));
        FetchPlan(day: 4, known with { IsCancelled = true }).Receipt.ShouldBe("");
    }

    [Fact]
    public void An_advertisement_rewards_who_stays_and_always_ends()
    {
        void Show() => Platform.Ads.Show("unit", () => log.Add("reward"), () => log.Add("hidden"));
        Platform.Ads.Load("unit", error => log.Add($"loaded {error}"));
        Expect("loaded ");
        Platform.Ads.IsReady("unit").ShouldBeTrue();
        Show();
        FrameLoop.Run(200);
        Expect("reward", "hidden");
        Show();
        Tap("SystemPanel/Panel/Button0");
        Expect("hidden");
        Show();
        Scenes.Kept.Find("SystemPanel")!.Destroy();
        Expect("hidden");
    }

    [Fact]
    public void A_sign_in_is_proved_by_name_and_passphrase()
    {
        string SignIn(string name, string passphrase)
        {
            string? id = null;
            Platform.Social.Login("Net", given => id = given);
            Tap("SystemPanel/Panel/Field");
            DeviceState.Text(name);
            Tap("SystemPanel/Panel/Secret");
            DeviceState.Text(passphrase);
            Tap("SystemPanel/Panel/Button1");
            for (var i = 0; i < 300 && id == null; i++)
                FrameLoop.Run(1);
            return id ?? "";
        }
        var id = SignIn("Mira", "over the harbour");
        id.Length.ShouldBe(64);
        Platform.Social.UserId("Net").ShouldBe(id);
        SignIn("mira", "over the harbour").ShouldBe(id);
        SignIn("Mira", "over the harbor").ShouldNotBe(id);
        SignIn("Mira", "short").ShouldBe("");
    }

    [Fact]
    public void An_installation_keeps_its_ids_to_itself()
    {
        var code = Platform.Account.AuthCode;
        var device = Platform.Account.DeviceHash;
        code.ShouldNotBeEmpty();
        Platform.Account.SetTermId("t").ShouldBe(0);
        Restart();
        (Platform.Account.AuthCode, Platform.Account.TermId, Platform.Account.DeviceHash).ShouldBe((code, "t", device));
        if (!OperatingSystem.IsWindows())
            File.GetUnixFileMode(Path.Combine(folder, "installation.json"))
                .ShouldBe(UnixFileMode.UserRead | UnixFileMode.UserWrite);
        Platform.Account.Delete();
        Platform.Account.AuthCode.ShouldNotBe(code);
        File.Delete(Path.Combine(folder, "installation.json"));
        Directory.CreateDirectory(Path.Combine(folder, "installation.json"));
        // One of the two files is enough.
        Platform.Account.SetTermId("kept").ShouldBe(0);
        Restart();
        (Platform.Account.TermId, Platform.Account.DeviceHash).ShouldBe(("kept", device));
        File.Delete(Path.Combine(folder, "installation.copy.json"));
        Directory.CreateDirectory(Path.Combine(folder, "installation.copy.json"));
        Platform.Account.SetTermId("lost").ShouldNotBe(0);
    }

    [Fact]
    public void An_account_file_that_another_program_holds_makes_no_new_account()
    {
        const string code = "code";
        Platform.Account.SetAuthCode(code).ShouldBe(0);
        FileStream Hold(string name) => new(Path.Combine(folder, name), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using (Hold("installation.json"))
        {
            Restart();
            Platform.Account.AuthCode.ShouldBe(code);
            Restart();
            using (Hold("installation.copy.json"))
                Should.Throw<IOException>(() => Platform.Account.AuthCode);
        }
        Platform.Account.AuthCode.ShouldBe(code);
    }

    const string Friend = "http://friend:8080",
        Moved = "https://friend:8080";

    /// <summary>As the login does with a server's answer.</summary>
    static void Take(string server, string codes)
    {
        Platform.Account.Server = server;
        Platform.Account.SetAuthCode(codes).ShouldBe(0);
        Platform.Account.SetTermId(codes + "'s id").ShouldBe(0);
    }

    static string[] Codes(IEnumerable<SignIn> codes) => [.. codes.Select(one => one.AuthCode)];

    [Fact]
    public void Each_server_has_its_own_codes_and_none_is_ever_dropped()
    {
        for (var i = 1; i <= 7; i++)
            Take(Friend, $"code {i}");
        Take("", "own");
        Restart();
        var account = Platform.Account;
        Codes(account.Candidates.SkipLast(1)).ShouldBe(["own"]);
        account.OtherServers.ShouldBeEmpty();
        account.Server = Friend;
        Codes(account.Candidates.SkipLast(1)).ShouldBe([.. Enumerable.Range(1, 7).Reverse().Select(i => $"code {i}")]);

        Take(Friend, "code 1");
        account.Candidates[0].ShouldBe(new("code 1", "code 1's id"));
        account.Delete();
        Codes(account.Candidates).ShouldNotContain("code 1");
    }

    [Fact]
    public void Codes_of_one_address_reach_another_only_by_name_and_then_belong_to_both()
    {
        Take(Friend, "code");
        var account = Platform.Account;
        account.Server = Moved;
        (account.HasSignedIn, account.Candidates.Count).ShouldBe((false, 1));
        account.OtherServers.ShouldBe([Friend]);
        Codes(account.CodesOf(Friend)).ShouldBe(["code"]);

        Take(Moved, "code");
        account.OtherServers.ShouldBeEmpty();
        account.Server = Friend;
        account.AuthCode.ShouldBe("code");
    }

    [Theory]
    [InlineData("""{"auth_code":"old","term_id":"old's id","device":"d"}""", IAccount.UnknownServer, "old")]
    [InlineData(
        """{"number":3,"device":"d","accounts":[{"server":"friend","auth_code":"old","term_id":"old's id"}]}""",
        "friend",
        null
    )]
    public void Codes_from_before_addresses_were_kept_get_one_from_the_server_that_knows_them(
        string file,
        string named,
        string? own
    )
    {
        File.WriteAllText(Path.Combine(folder, "installation.json"), file);
        var account = Platform.Account;
        account.DeviceHash.ShouldBe("d");
        Codes(account.Candidates.SkipLast(1)).ShouldBe(own == null ? [] : [own]);
        account.Server = Friend;
        account.Candidates.Count.ShouldBe(1);
        account.OtherServers.ShouldBe([named]);
        Take(Friend, "old");
        Restart();
        Platform.Account.Server = Moved;
        Platform.Account.OtherServers.ShouldBe([Friend]);
    }

    [Theory]
    [InlineData("""{"number":9,"accounts":null}""")]
    [InlineData("""{"number":9,"accounts":[null]}""")]
    [InlineData("""{"number":9,"accounts":[{"server":"","auth_code":null}]}""")]
    public void An_account_file_with_gaps_gives_way_to_its_copy(string damaged)
    {
        Platform.Account.SetAuthCode("code").ShouldBe(0);
        File.WriteAllText(Path.Combine(folder, "installation.json"), damaged);
        Restart();
        Platform.Account.AuthCode.ShouldBe("code");
    }

    [Theory]
    [InlineData("https://a.example/?q=a b", "https://a.example/?q=a%20b")]
    [InlineData("mailto:a@b.example?subject=Hi", "mailto:a@b.example?subject=Hi")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("javascript:alert(1)", null)]
    [InlineData("--help", null)]
    [InlineData("/bin/sh", null)]
    public void Only_web_and_mail_addresses_leave_the_game(string address, string? opened)
    {
        string? seen = null;
        Browser.Instead = a => seen = a;
        Browser.Open(address).ShouldBe(opened != null);
        seen.ShouldBe(opened);
    }

    [Fact]
    public void A_notification_comes_due_once_or_every_so_often()
    {
        var clock = new Tests.Server.TestClock();
        Platform.Time = clock;
        var told = Platform.Notifications;
        told.Schedule(new(1, "Soup", "", TimeSpan.FromSeconds(10)));
        told.Schedule(new(2, "Bell", "", TimeSpan.FromSeconds(20)) { Every = TimeSpan.FromDays(1) });
        int? After(double seconds)
        {
            clock.Now += TimeSpan.FromSeconds(seconds);
            return told.TakeDue()?.Id;
        }
        new[] { After(9), After(1), After(0), After(10), After(10), After(86400) }.ShouldBe([null, 1, null, 2, null, 2]);
    }

    [Theory]
    [InlineData("post={\"session_id\":\"abc\",\"x\":1}", "post={\"session_id\":***,\"x\":1}")]
    [InlineData("{\\\"auth_code\\\":\\\"a b\\\",\\\"x\\\":1}", "{\\\"auth_code\\\":***,\\\"x\\\":1}")]
    [InlineData("/?auth_code=abc&v=2", "/?auth_code=***&v=2")]
    [InlineData("Authorization: Basic abc= done", "Authorization: *** done")]
    [InlineData("responseCode=404 error=none", "responseCode=404 error=none")]
    public void The_log_holds_no_secrets(string line, string written)
    {
        Platform.Reports.Line(line);
        Restart();
        File.ReadAllText(Path.Combine(folder, "logs", "game.log")).TrimEnd().ShouldEndWith(" " + written);
    }

    /// <summary>Their folder is mostly called like them, and faults name the files in it.</summary>
    [Fact]
    public void The_log_does_not_name_the_user()
    {
        var file = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "saves", "game.db");
        The_log_holds_no_secrets($"{file} is locked", $"{Path.Combine("~", "saves", "game.db")} is locked");
    }

    sealed class Asker : Component
    {
        public string Answer = "";

        void Told(string text) => Answer = text;
    }

    [Fact]
    public void A_permission_is_answered_by_name_in_the_next_frame()
    {
        var asker = Node.Create("Asker").Add<Asker>();
        Platform.Permissions.Request("CAMERA", "Asker", "Told");
        asker.Answer.ShouldBe("");
        FrameLoop.Run(1);
        asker.Answer.ShouldBe("true");
    }
}
