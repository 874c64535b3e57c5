namespace Tests.Client;

using Engine;
using KITRA;
using KITRA.Common;
using KITRA.Common.Header;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>The header's numbers follow what the player owns.</summary>
public sealed class CounterTests : IDisposable
{
    readonly Stage stage = new();
    readonly HeaderCommon header;

    public CounterTests()
    {
        ResponseCache.MetaGetData = new()
        {
            master_item = new()
            {
                list =
                [
                    .. new[] { ItemType.Ap, ItemType.Virtual, ItemType.RurerEdev }.Select(
                        (type, i) => new KITRA.Network.Response.MasterItem.List { item_id = Id(type), item_type = (int)type }
                    ),
                ],
            },
        };
        new MetaGetData { response_data = ResponseCache.MetaGetData }.CacheResponse();
        Own(ItemType.Ap, 50);
        Own(ItemType.Virtual, 5000);
        ResponseCache.InfoGetHomeData = new()
        {
            user = new() { list = [new() { max_ap = 120 }] },
            server_setting = new() { list = [new() { id = 1, value = 300 }] },
        };
        ResponseCache.UserLogin = new() { login = new() { id = 7 } };
        UserManager.Set(new() { list = [new() { id = 7, max_ap = 120 }] });
        Stage.Load(SceneId.Test_SceneHomeApp);
        header = Stage.Find("title").Get<HeaderCommon>()!;
        foreach (var type in new[] { CurrencyType.AP, CurrencyType.Virtual })
            header.SetCurrencyVisible(type, true);
        FrameLoop.Run(2);
    }

    public void Dispose() => stage.Dispose();

    static int Id(ItemType type) => 1000 + (int)type;

    static void Own(ItemType type, int count) =>
        ItemDataManager.Set(new() { list = [new() { id = Id(type), free_count = count }] });

    string Shown(CurrencyType type) =>
        System.Text.RegularExpressions.Regex.Replace(header.GetCurrency(type)!.textNumHave!.Value, "<.*?>", "");

    [Fact]
    public void A_number_counts_to_where_the_store_is()
    {
        Shown(CurrencyType.Virtual).ShouldBe("5,000");
        Own(ItemType.Virtual, 3000);
        FrameLoop.Run(30);
        Shown(CurrencyType.Virtual).ShouldBe("5,000");
        FrameLoop.Run(30);
        int.Parse(Shown(CurrencyType.Virtual).Replace(",", "")).ShouldBeInRange(3500, 4500);
        FrameLoop.Run(60);
        Shown(CurrencyType.Virtual).ShouldBe("3,000");

        using (new Hold(Off.Counters))
        {
            Own(ItemType.Virtual, 9000);
            FrameLoop.Run(120);
            Shown(CurrencyType.Virtual).ShouldBe("3,000");
        }
        FrameLoop.Run(200);
        Shown(CurrencyType.Virtual).ShouldBe("9,000");
    }

    [Fact]
    public void A_gain_that_flies_to_its_counter_is_counted_when_it_hits()
    {
        var counter = FollowingCounter.Shown(ItemType.Virtual)!;
        Own(ItemType.Virtual, 5500);
        FrameLoop.Run(1);
        counter.Await();
        FrameLoop.Run(120);
        Shown(CurrencyType.Virtual).ShouldBe("5,000");
        counter.Hit(null);
        FrameLoop.Run(60);
        Shown(CurrencyType.Virtual).ShouldBe("5,500");
    }

    [Fact]
    public void A_screen_that_refreshes_its_header_does_not_disturb_the_counting()
    {
        var seen = new List<int>();
        foreach (var owned in new[] { 3000, 2000 })
        {
            Own(ItemType.Virtual, owned);
            for (var frame = 0; frame < 60; frame++)
            {
                FrameLoop.Run(1);
                header.UpdateHeaderInfo();
                seen.Add(int.Parse(Shown(CurrencyType.Virtual).Replace(",", "")));
            }
        }
        FrameLoop.Run(120);
        seen.ShouldBe(seen.OrderDescending());
        Shown(CurrencyType.Virtual).ShouldBe("2,000");
    }

    [Fact]
    public void Action_points_come_back_one_an_interval_until_they_are_full()
    {
        Shown(CurrencyType.AP).ShouldBe("50/120");
        Tell(0, 70 * 300 - 150);
        APRecoveryManager.recoveryTime.ShouldBe(150, .1);
        Stage.Find("textNumCountdown").Get<Text>()!.Value.ShouldNotBeEmpty();
        // A thousand seconds after the last point: three are due, and 100 seconds of the fourth have passed.
        FrameLoop.Step(850);
        FrameLoop.Run(2);
        Shown(CurrencyType.AP).ShouldBe("53/120");
        APRecoveryManager.recoveryTime.ShouldBe(200, 1);

        // An answer that was written just before a point, and read just after it, brings it neither twice nor never.
        const double full = 70 * 300 - 150;
        FrameLoop.Step(201);
        Tell(1049, full);
        FrameLoop.Step(2);
        FrameLoop.Run(2);
        Shown(CurrencyType.AP).ShouldBe("54/120");
        Tell(1351, full);
        FrameLoop.Run(2);
        Shown(CurrencyType.AP).ShouldBe("55/120");

        FrameLoop.Step(100_000);
        FrameLoop.Run(2);
        (Shown(CurrencyType.AP), APRecoveryManager.IsRecoverying).ShouldBe(("120/120", false));

        // A new level raises the maximum long before home is told.
        UserManager.Set(new() { list = [new() { id = 7, max_ap = 121 }] });
        Tell(0, 300);
        APRecoveryManager.IsRecoverying.ShouldBeTrue();
    }

    [Fact]
    public void The_countdown_gives_way_to_a_gain_that_is_written_in_its_place()
    {
        Tell(0, 70 * 300 - 150);
        var countdown = Stage.Find("textNumCountdown");
        countdown.ActiveInTree.ShouldBeTrue();
        RewardFlight.Send(Id(ItemType.Ap), 30);
        FrameLoop.Run(2);
        countdown.ActiveInTree.ShouldBeFalse();
        FrameLoop.Run(120);
        countdown.ActiveInTree.ShouldBeTrue();
    }

    [Fact]
    public void A_subscribers_extra_points_stand_beside_the_usual_maximum()
    {
        ServerSettingManager.Set(new() { list = [new() { id = (int)ServerSettingType.SubscriptionBonusAp, value = 20 }] });
        UserManager.Set(
            new()
            {
                list =
                [
                    new()
                    {
                        id = 7,
                        max_ap = 120,
                        is_vip = 1,
                    },
                ],
            }
        );
        var counter = (AP)header.GetCurrency(CurrencyType.AP)!;
        counter.SetHaveNum(50);
        (Shown(CurrencyType.AP), counter.textNumVip!.Value).ShouldBe(("50/100", "+20"));
    }

    [Fact]
    public void Back_from_the_background_the_server_is_asked_for_the_points()
    {
        Tell(0, 600);
        DeviceState.Post(new(DeviceEventKind.Minimised));
        FrameLoop.RunHosted();
        NetworkManager.ExistQueue<UserRecoveryAp>().ShouldBeFalse();
        DeviceState.Post(new(DeviceEventKind.Restored));
        FrameLoop.RunHosted();
        NetworkManager.ExistQueue<UserRecoveryAp>().ShouldBeTrue();
    }

    static void Tell(double now, double full)
    {
        var start = new DateTime(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        var time = new ApiResponseBase.ServerTime
        {
            base_time = Date(start.AddSeconds(now)),
            full_time = Date(start.AddSeconds(full)),
        };
        KITRA.App.GameTimer.SettingServerBaseTime(time.base_time);
        APRecoveryManager.SetServerTimeParameter(time);
        FrameLoop.Run(1);
    }

    static string Date(DateTime time) => time.ToDateText();
}
