namespace Tests.Client;

using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Util.Ad.Placement;
using KITRA.Util.PushNofitication;
using KITRA.Util.SNS;
using Shouldly;
using VemraUtil.Share;
using Xunit;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>The client's way to a phone's services, with the desktop's stand-ins behind it.</summary>
public sealed class PlatformServiceTests : StoreStage
{
    public PlatformServiceTests()
    {
        Master = new();
        AppLovinManager.Forget();
        Hub.Forget();
        SaveData.Instance.userData.IsNotificationNews = true;
        ResponseCache.InfoGetHomeData = null;
        PushNotificationManager.Reserve(new());
        PushNotificationManager.SetServetTime(new());
    }

    readonly List<string> reported = [];

    string Events()
    {
        var events = string.Join("; ", reported.Where(x => !x.StartsWith("Attribution")));
        reported.Clear();
        return events;
    }

    [Fact]
    public void Levels_and_spendings_are_counted_one_by_one()
    {
        Platform.Reports = new Reports(reported);
        Hub.PlayerLevelUP(8, 31);
        Hub.PlayerLevelUP(10, 19);
        Events().ShouldBe("Player_Level_Achieved 10; Player_Level_Achieved 20; Player_Level_Achieved 30");
        Hub.CharacterBondsLevelUP(7, 1, 4);
        Events().ShouldBe("Chara_Bonds_Level_Achieved 7 2; Chara_Bonds_Level_Achieved 7 4");
        Master.master_item.list =
        [
            new() { item_id = 1, title = "Gem" },
            new() { item_id = 5, title = "AP" },
            new() { item_id = 9, item_type = (int)ItemType.ContactsTree },
        ];
        ItemDataManager.Set(new() { list = [new() { id = 9, free_count = 10 }] });
        ItemDataManager.Set(new() { list = [new() { id = 9, free_count = 7 }] });
        Hub.UseItem(99, 1);
        Hub.PurchaseAP(20);
        Events().ShouldBe("Use_item_Other 9 3; Purchase_item AP AP Gem 20");
    }

    [Theory, InlineData("kitra://open?popupid=42", 42), InlineData("kitra://open?popupid=", 0), InlineData("", 0)]
    public void A_link_may_name_a_popup(string link, int popup)
    {
        Hub.OpenLink("popupid=7");
        Hub.OpenLink(link);
        Hub.PopupId.ShouldBe(popup);
    }

    // ---- advertisements

    [Theory, InlineData(true), InlineData(false)]
    public void An_advertisement_rewards_who_watches_it_to_the_end_and_music_is_silent_meanwhile(bool isWatched)
    {
        AppLovinManager.Init(null);
        FrameLoop.Run(1);
        var show = Node.Create("Stage").Add<Stage>().StartRoutine(Manager.Show(Kind.ApRecovery));
        FrameLoop.Run(10);
        (Scenes.Kept.Find("SystemPanel") != null, global::Sound.Manager.IsMuteBGM).ShouldBe((true, true));
        if (isWatched)
            FrameLoop.Run(200);
        else
            Scenes.Kept.Find("SystemPanel")!.Destroy();
        FrameLoop.Run(5);
        (show.IsFinished, Manager.IsLastContentSucceed, global::Sound.Manager.IsMuteBGM).ShouldBe((true, isWatched, false));
        AppLovinManager.IsLoadSucceedVideo(Kind.ApRecovery).ShouldBeTrue();
    }

    sealed class Stage : Component;

    // ---- notifications

    static string Leave()
    {
        PushNotificationManager.Initialize();
        FrameLoop.Pause(true);
        var scheduled = string.Join(" ", Platform.Notifications.Scheduled.Select(x => $"{x.Id}@{x.After.TotalSeconds}"));
        FrameLoop.Pause(false);
        Platform.Notifications.Scheduled.ShouldBeEmpty();
        return scheduled;
    }

    static ApiResponseBase.LocalPush.List Row(int type, double after, string title = "") =>
        new()
        {
            type = type,
            notice_time = After(after),
            title = title,
        };

    [Fact]
    public void The_next_six_of_each_kind_are_told_while_the_player_is_away()
    {
        PushNotificationManager.Reserve(
            new()
            {
                list = [Row(5, 80), .. Enumerable.Range(1, 7).Select(i => Row(5, i * 10)), Row(5, 10), Row(5, -5), Row(4, 15)],
            }
        );
        Leave().ShouldBe("40006@15 50000@10 50001@20 50002@30 50003@40 50004@50 50005@60");
        SaveData.Instance.userData.IsNotificationNews = false;
        Leave().ShouldBe("40000@15");
    }

    [Fact]
    public void Full_AP_and_finished_jobs_are_told()
    {
        Master.master_item.list = [new() { item_id = 5, item_type = (int)ItemType.Ap }];
        ResponseCache.InfoGetHomeData = new() { user = { list = [new() { max_ap = 50 }] } };
        PushNotificationManager.SetServetTime(new() { base_time = After(0), full_time = After(600) });
        JobDataManager.Set(
            new()
            {
                list =
                [
                    new()
                    {
                        job_id = 1,
                        is_end = 1,
                        end = After(60),
                    },
                    new() { job_id = 2, end = After(60) },
                ],
                columns = [],
            }
        );
        ItemDataManager.Set(new() { list = [new() { id = 5, free_count = 49 }] });
        Leave().ShouldBe("10001@600 20000@60");
        ItemDataManager.Set(new() { list = [new() { id = 5, free_count = 50 }] });
        Leave().ShouldBe("20000@60");
    }

    [Theory, InlineData(9, 4, 9), InlineData(12, 3, 12)]
    public void A_new_player_is_called_back_at_the_hour_after_so_many_days(int hour, int day, int at)
    {
        var created = new DateTime(2026, 1, 1, 10, 0, 0);
        var now = new DateTime(2026, 1, 1, 10, 5, 0);
        PushNotificationManager
            .BeginnerDate(created.AddDays(3), TimeSpan.FromHours(hour), now.AddDays(3))
            .ShouldBe(new DateTime(2026, 1, 1 + day, at, 0, 0));
    }

    // ---- sharing and signing in

    [Fact]
    public void A_shared_screen_is_kept_and_one_that_is_not_says_so()
    {
        Environment.SetEnvironmentVariable("XDG_PICTURES_DIR", Folder);
        var own = Path.Combine(Folder, "shared");
        Directory.CreateDirectory(own);
        File.WriteAllText(Path.Combine(own, "older.mp4"), "");
        Host.Current = new HeadlessHost(64, 36);
        var stage = Node.Create("Stage").Add<Stage>();
        stage.StartRoutine(Share.ShareScreenShot("Look"));
        Share.IsFinished.ShouldBeFalse();
        FrameLoop.Run(5);
        Share.IsFinished.ShouldBeTrue();
        var pictures = Path.Combine(UserFolders.Pictures, "KITRA");
        var kept = Directory.GetFiles(pictures, "KITRA *.png").ShouldHaveSingleItem();
        File.ReadAllBytes(kept)[1..4].ShouldBe("PNG"u8.ToArray());
        Device.Clipboard.ShouldBe("Look");
        File.Exists(Path.Combine(pictures, "older.mp4")).ShouldBeTrue("what lay with the game's files joins it");

        // Where the system keeps the game out of the player's pictures.
        Directory.Delete(pictures, recursive: true);
        File.WriteAllText(pictures, "");
        stage.StartRoutine(Share.ShareScreenShot("Look"));
        FrameLoop.Run(5);
        Directory.GetFiles(own).ShouldHaveSingleItem();

        File.Delete(Path.Combine(Folder, "screenshot.png"));
        Directory.CreateDirectory(Path.Combine(Folder, "screenshot.png"));
        while (Scenes.Kept.Find("SystemPanel") is { } earlier)
            earlier.Destroy();
        Device.Clipboard = "Mine";
        stage.StartRoutine(Share.ShareScreenShot("Look"));
        FrameLoop.Run(5);
        Share.IsFinished.ShouldBeTrue();
        Scenes.Kept.Find("SystemPanel")!.Find("Title")!.Get<Text>()!.Value.ShouldBe("Not saved");
        (Directory.GetFiles(own).Length, Device.Clipboard).ShouldBe((1, "Mine"));
        Host.Current = null;
    }

    [Fact]
    public void Posting_without_a_login_posts_nothing()
    {
        bool? isPosted = null;
        TwitterManager.PostMessage("Hello", answer => isPosted = answer);
        Scenes.Kept.Find("SystemPanel")!.Destroy();
        (isPosted, Scenes.Kept.Find("SystemPanel")).ShouldBe((false, null));
    }
}
