namespace Tests.Client;

using Engine;
using KITRA.Common;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneRoot;
using Shouldly;
using Xunit;

public class TroubleTests : ClientStage
{
    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        LogIn();
    }

    [Theory]
    [InlineData(AppStatus.Maintenance, "MODAL_MAINTENANCES_MSG")]
    [InlineData(AppStatus.AppUpdate, "NETWORK_OLD_GAME")]
    [InlineData(AppStatus.Reboot, "NETWORK_00006")]
    [InlineData(AppStatus.SessionExpired, "NETWORK_00006")]
    [InlineData(AppStatus.RequestDuplicate, "NETWORK_00006")]
    [InlineData(AppStatus.BanTarget, "NETWORK_00027")]
    public async Task These_answers_end_in_one_dialog_and_a_new_start(AppStatus status, string text)
    {
        await Order(new { status = (int)status });
        var api = new UserGetConfig();
        api.Send(false);
        FrameLoop.Run(30);
        Dialogs.Opened.ShouldBe([text]);
        (Dialogs.Returned, api.IsFinished, NetworkManager.PlayerId).ShouldBe((1, false, 0));

        // The new start: everything works again.
        LogIn();
        NetworkManager.PlayerId.ShouldBeGreaterThan(0);
    }

    [Theory, InlineData(-1, "NETWORK_OLD_SERVER"), InlineData(1, "NETWORK_OLD_GAME")]
    public async Task Game_and_server_of_different_builds_say_which_one_is_older(int difference, string text)
    {
        await RestartServer(static () => { }, Protocol.Version + difference);
        Send(new SystemGetUrl()).Status.ShouldBe(Status.Success);
        new UserGetConfig().Send(false);
        FrameLoop.Run(30);
        Dialogs.Opened.ShouldBe([text]);
    }

    [Fact]
    public async Task An_answer_that_waited_while_the_game_was_minimised_does_not_set_the_clock_back()
    {
        await Order(new { fault = "late" });
        var before = KITRA.App.GameTimer.Now;
        var api = new UserGetConfig();
        api.Send(false);
        FrameLoop.Run(1);
        api.IsFinished.ShouldBeFalse();
        Clock.Skip(3600);
        Run(Until(api));
        (KITRA.App.GameTimer.Now - before).TotalSeconds.ShouldBeGreaterThanOrEqualTo(3600);
    }

    [Fact]
    public async Task A_reading_that_a_change_has_overtaken_is_asked_for_again()
    {
        await Order(new { fault = "late", path = "info/getHomeData" });
        var home = new InfoGetHomeData();
        home.Send(false);
        FrameLoop.Run(1);
        var change = new UserSetUserIntroduction { post_data = { introduction = "New" } };
        change.Send(true);
        Run(Until(change));
        home.IsFinished.ShouldBeFalse();
        Run(Until(home));
        home.post_data.request_counter.ShouldBeGreaterThan(change.post_data.request_counter);
        home.response_data.user.list!.Single().introduction.ShouldBe("New");
    }

    [Fact]
    public async Task Nor_does_it_give_the_AP_of_that_time_again()
    {
        Send(new InfoGetHomeData());
        var few = UserManager.GetCurrentUser()!.max_ap - 20;
        ItemDataManager.SetTotalCount(ItemType.Ap, few);
        var now = KITRA.App.GameTimer.Now;
        const int interval = 300;
        APRecoveryManager.SetServerTimeParameter(
            new() { base_time = now.ToDateText(), full_time = now.AddSeconds(20 * interval).ToDateText() }
        );
        await Order(new { fault = "late" });
        var api = new UserGetConfig();
        api.Send(false);
        FrameLoop.Run(1);
        Clock.Skip(2.5 * interval);
        Run(Until(api));
        FrameLoop.Run(1);
        ItemDataManager.TotalCountByItemType(ItemType.Ap).ShouldBe(few + 2);
    }

    [Fact]
    public async Task The_title_can_take_maintenance_as_an_answer()
    {
        await Order(new { status = (int)AppStatus.Maintenance });
        var api = Send(new UserGetConfig { IsSkipMaintenanceAndAppUpdate = true });
        (api.Status, api.response_data.api_status.Is(AppStatus.Maintenance), Dialogs.Returned).ShouldBe(
            (Status.ApiError, true, 0)
        );
    }

    [Theory]
    [InlineData(AppStatus.Ignore, true, true), InlineData(AppStatus.ShopRefresh, true, true)]
    [InlineData(AppStatus.Ignore, false, false), InlineData(AppStatus.OverPay, true, false)]
    public async Task A_refusal_is_told_before_the_caller_goes_on(AppStatus status, bool withDialogs, bool isTold)
    {
        await Order(new { status = (int)status, count = 2 });
        Send(new UserGetConfig { IsDisplayModalIfFailed = withDialogs }).Status.ShouldBe(Status.ApiError);
        Send(new UserGetConfig { HandledStatuses = [status] }).Status.ShouldBe(Status.ApiError);
        Dialogs.Opened.ShouldBe(isTold ? ["NETWORK_REFUSED_TEXT"] : []);
    }

    [Fact]
    public void Who_has_tried_too_many_codes_reads_that_it_goes_on_tomorrow()
    {
        Status Try() =>
            Send(
                new UserGetTakeoverCodeOther
                {
                    post_data =
                    {
                        takeover_type = (int)TakeoverType.TakeoverCode,
                        takeover_code = "KBJGPTXGRJH9",
                        password = "guessed",
                    },
                }
            ).Status;

        for (var i = 0; i < 10; i++)
            Try().ShouldBe(Status.Success);
        Try().ShouldBe(Status.ApiError);
        Dialogs.Opened.ShouldBe(["NETWORK_TOO_OFTEN_TEXT"]);
    }

    [Fact]
    public void A_cleared_queue_is_empty_and_the_call_on_its_way_still_ends()
    {
        UserGetConfig running = new(),
            waiting = new();
        FrameLoop.Run(2);
        running.Send(false);
        waiting.Send(false);
        NetworkManager.ClearQueue(false);
        NetworkManager.IsConnecting.ShouldBeFalse();
        Run(Until(running));
        (running.Status, waiting.Status).ShouldBe((Status.Success, Status.None));
    }

    [Fact]
    public async Task A_retry_status_asks_the_player_and_sends_again()
    {
        await Order(new { status = (int)AppStatus.Retry });
        Send(new UserGetConfig()).Status.ShouldBe(Status.Success);
        Dialogs.Opened.ShouldBe(["NETWORK_00024"]);
    }

    [
        Theory,
        InlineData("cut"),
        InlineData("error"),
        InlineData("garbage"),
        InlineData("lost"),
        InlineData("half"),
        InlineData("late")
    ]
    public async Task A_spoilt_answer_is_asked_for_again_in_silence(string fault)
    {
        await Order(
            new
            {
                fault,
                count = 3,
                seconds = .05,
            }
        );
        Send(new UserGetConfig()).Status.ShouldBe(Status.Success);
        Dialogs.Opened.ShouldBeEmpty();
    }

    [Fact]
    public async Task After_eleven_tries_the_player_is_asked_once_and_the_call_goes_on()
    {
        await Order(new { fault = "garbage", count = 11 });
        Send(new UserGetConfig()).Status.ShouldBe(Status.Success);
        Dialogs.Opened.ShouldBe(["NETWORK_00018"]);
    }

    [Fact]
    public async Task A_damaged_answer_leaves_nothing_of_an_earlier_one()
    {
        var api = Send(new UserGetConfig { IsNoRetry = true });
        await Order(new { fault = "garbage" });
        Run(Until(api, send: true));
        (api.Status, api.response_data.user_config.list).ShouldBe((Status.ZeroStatus, null));
        ResponseCache.UserGetConfig!.user_config.list.ShouldNotBeNull();
    }

    [Fact]
    public async Task A_silent_server_ends_in_a_time_out()
    {
        var first = NetworkManager.TimeoutSecFirst;
        var later = NetworkManager.TimeoutSec;
        try
        {
            NetworkManager.TimeoutSecFirst = .05f;
            NetworkManager.TimeoutSec = .05f;
            await Order(new { fault = "timeout", count = 12 });
            Send(new UserGetConfig { IsDisplayModalIfFailed = false }).Status.ShouldBe(Status.Timeout);
            Send(new UserGetConfig { IsNoRetry = true }).Status.ShouldBe(Status.Timeout);
            Dialogs.Opened.ShouldBeEmpty();
            await Order(new { fault = "timeout", count = 11 });
            Dialogs.OnOpen = () => NetworkManager.TimeoutSec = 5;
            Send(new UserGetConfig()).Status.ShouldBe(Status.Success);
            Dialogs.Opened.ShouldBe(["NETWORK_00015"]);
        }
        finally
        {
            NetworkManager.TimeoutSecFirst = first;
            NetworkManager.TimeoutSec = later;
        }
    }

    /// <summary>The player chose the address, and is told what is wrong with it until it is right.</summary>
    [Fact]
    public async Task A_shared_server_that_cannot_be_reached_is_named_with_the_reason()
    {
        using var signed = Server.SelfSigned.Make(Folder);
        await using var untrusted = await GameServer.Host.StartAsync(
            new()
            {
                DataFolder = Path.Combine(Folder, "untrusted"),
                TablesFolder = Tables,
                ContentFolder = Content,
                Townsfolk = false,
                Certificate = signed.File,
                CertificateKey = signed.KeyFile,
            }
        );
        foreach (
            var (address, reason) in new[]
            {
                ("http://127.0.0.1:1", "NETWORK_NO_SERVER"),
                (untrusted.BaseUrl, "NETWORK_UNTRUSTED"),
                (ServerUrl.Replace("http", "https"), "NETWORK_OTHER_SERVER"),
                (untrusted.BaseUrl.Replace("https", "http"), "NETWORK_OTHER_SERVER"),
            }
        )
        {
            Platform.Account.Server = address.TrimEnd('/');
            ServerConfig.UseServer(address);
            Dialogs.Opened.Clear();
            Dialogs.OnOpen = () => ServerConfig.UseServer(ServerUrl);
            Send(new SystemGetUrl()).Status.ShouldBe(Status.Success);
            Dialogs.Opened.ShouldBe([reason], address);
            Dialogs.Address.ShouldBe(Platform.Account.Server);
        }
    }

    [Fact]
    public void Without_a_network_the_player_is_asked_until_it_is_back()
    {
        Internet.Forced = false;
        Send(new UserGetConfig { IsDisplayModalIfFailed = false }).Status.ShouldBe(Status.NetworkNoReachable);
        Dialogs.OnOpen = () => Internet.Forced = Dialogs.Opened.Count < 2 ? false : null;
        Send(new UserGetConfig()).Status.ShouldBe(Status.Success);
        Dialogs.Opened.ShouldBe(["NETWORK_00021", "NETWORK_00021"]);
    }

    [Fact]
    public async Task Two_queues_in_trouble_show_their_dialogs_one_after_the_other()
    {
        await Order(new { status = (int)AppStatus.Retry, count = 2 });
        var one = new UserGetConfig();
        var two = new UserSetConfig();
        two.Send(true);
        Run(Until(one, send: true));
        Run(Until(two));
        (Dialogs.Opened.Count, Dialogs.Most).ShouldBe((2, 1));
    }

    [Fact]
    public void A_newer_list_call_ends_the_older_ones_and_their_callers_go_on()
    {
        var older = Enumerable.Range(0, 3).Select(_ => new QuestGetChapter()).ToList();
        foreach (var api in older)
            api.Send(false);
        var newest = new QuestGetChapter { IsNoRetry = true };
        newest.Send(false);
        older.ForEach(api => Run(Until(api)));
        older.ShouldAllBe(api => api.Status == Status.None);
        Run(Until(newest));
        newest.Status.ShouldNotBe(Status.None);
        NetworkManager.IsConnecting.ShouldBeFalse();
    }

    [Fact]
    public void A_callback_that_fails_does_not_stop_the_queue()
    {
        var api = new UserGetConfig { OnRequestFinish = _ => throw new InvalidOperationException("on purpose") };
        Run(Until(api, send: true));
        Send(new UserGetConfig()).Status.ShouldBe(Status.Success);
    }

    [Fact]
    public void Downloads_go_on_without_the_list_of_files_when_it_will_not_come()
    {
        var answers = 0;
        AssetPathManager.IsValid = true;
        for (var queue = QueueType.AsyncQueue1; queue <= QueueType.AsyncQueue5; queue++)
            new UserGetConfig().Send(queue);
        AssetPathManager.Request(() => answers++); // behind the first of them
        NetworkManager.ClearQueue(true);
        answers.ShouldBe(1);
        AssetPathManager.Request(() => answers++);
        ResetList.Run();
        answers.ShouldBe(2);
    }

    [Fact]
    public void Reports_show_no_secret()
    {
        var json = new ShopBuy
        {
            post_data =
            {
                session_id = "S1",
                receipt = "R\"2\\",
                signature = "S3",
                lineup_id = 7,
            },
        }.PostToJson();
        var shown = NetworkManager.WithoutSecrets(json);
        shown.ShouldContain("\"lineup_id\":7");
        new[] { "S1", "R\\", "S3" }.ShouldAllBe(secret => !shown.Contains(secret));
    }

    /// <summary>The log goes to whoever helps with a fault.</summary>
    [Fact]
    public void Reports_do_not_tell_who_plays()
    {
        var name = new UserSetUserName { post_data = { name = "Zoe", birthday = "2000-05-03 00:00:00 +00:00" } };
        var check = new SystemNgWordCheck { post_data = { word = "Zoe" } };
        var introduction = new UserSetUserIntroduction { post_data = { introduction = "From Zoe" } };
        var shown = NetworkManager.WithoutSecrets(name.PostToJson() + check.PostToJson() + introduction.PostToJson());
        shown.ShouldNotContain("Zoe");
        shown.ShouldNotContain("2000-05-03");
    }

    [Fact]
    public async Task Lines_of_a_failed_call_go_out_with_the_next_and_survive_a_pause()
    {
        Send(new UserGetConfig());
        for (var i = 0; i < 25; i++)
            NetworkManager.AddNetworkLog($"line {i}");
        await Order(new { fault = "cut" });
        var api = Send(new UserGetConfig { IsNoRetry = true });
        api.post_data.log_text.ShouldContain("line 24");
        api.post_data.log_text.ShouldNotContain("line 4\"");

        FrameLoop.Pause(true);
        FrameLoop.Pause(false);
        StartClient();
        LogIn();
        Send(new UserGetConfig()).post_data.log_text.ShouldContain("line 24");
    }
}
