namespace Tests.Client;

using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Debug;
using KITRA.Network;
using KITRA.SceneQuest;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI;
using KITRA.Tutorial;
using Shouldly;
using Tests.Screens;
using Xunit;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>The quest scene opened as other screens open it: for an item, or on an event's map.</summary>
public sealed class QuestRequestTests : IDisposable
{
    const int Key = 25,
        MasteredDuel = 11106;

    readonly Stage stage = new();

    void SignIn(string profile = "played", string date = "2027-01-13 19:00")
    {
        LocalServer.Options = new()
        {
            Headless = true,
            Profile = profile,
            Seed = 1,
            Date = GameServer.HostOptions.ReadDate(date),
        };
        LocalServer.Start();
        Stage.Run(() => LocalServer.Started.IsFinished, 20000);
        Stage.Load(SceneId.SceneTitle);
        Play("home");
    }

    public void Dispose()
    {
        LocalServer.Stop();
        stage.Dispose();
    }

    void Play(params string[] steps)
    {
        var drive = new Drive(new StringReader(string.Join('\n', steps)), seed: 1, shots: Files.Persistent);
        Host.Current = new HeadlessHost();
        Host.Current.Run(() =>
            {
                drive.Update();
                FrameLoop.RunHosted();
            })
            .ShouldBe(0, string.Join(", ", [.. steps, .. stage.Faults]));
    }

    [Fact]
    public void An_items_link_opens_its_duel_and_tells_once_that_there_is_enough()
    {
        SignIn();
        // As after a lost duel, whose advice leads to the cards.
        Option.toLoadScene = SceneQuest.SceneOption.ToLoadScene.Battle;
        Option.SetWishItemInfo(Key, 2, MasteredDuel, isInitialize: false);
        Play("app SceneQuest", "until QuickClearModal", "until Toasts");
        Option.isItemWish.ShouldBeFalse();
        Play("frames 30", "key escape", "gone QuickClearModal", "tap chapterSelectButton", "until ChapterSelect");
    }

    [Fact]
    public void The_maps_lessons_wait_while_a_duel_is_prepared_again()
    {
        SignIn();
        TutorialManager.SetTutorialStep(TutorialType.Home, TutorialStep.Start, false);
        Option.SetWishItemInfo_AlreadyHave(MasteredDuel, isInitialize: false);
        Play("app SceneQuest", "until QuickClearModal", "frames 60", "gone Modal_Tutorial", "key escape", "gone QuickClearModal");
    }

    [Fact]
    public void A_link_to_an_unknown_part_leaves_a_usable_map()
    {
        SignIn();
        Option.SetWishItemInfo_AlreadyHave(1, isInitialize: false);
        Play("app SceneQuest", "tap chapterSelectButton", "until ChapterSelect");
    }

    [Fact]
    public void A_map_that_opens_without_its_pictures_gets_them_once_they_can_be_had()
    {
        SignIn();
        var server = ServerConfig.AssetUrl;
        TakeFilesFrom("http://127.0.0.1:1/");
        Play([.. Enumerable.Repeat("expect DownloadFailed", 99), "tap Icon_Quest", "until 2-1/Ring"]);
        var lantern = Stage.Find("2-1").Get<BaseComa>()!.comaImage!;
        var scenery = QuestUI.Instance!.questMapControlUI.haze;
        (lantern.Texture, scenery.Texture).ShouldBe((null, null));
        TakeFilesFrom(server);
        Stage.Run(() => lantern.Texture != null && scenery.Texture != null, 2000);
    }

    static void TakeFilesFrom(string server)
    {
        ServerConfig.SetAssetUrl(server);
        ServerConfig.SetApiAssetUrl(server);
    }

    [Fact]
    public void An_events_map_gives_way_to_the_first_chapter_when_the_event_ends()
    {
        SignIn();
        var running = EventDataManager.GetNowOpenEvents(true)!.First(one => one.Data!.quest_id > 0);
        Option.LoadEventTopFromHowToGetCard(running.EventId);
        Option.eventTopModalBootInfo.isOpenEventTopModal = false;
        Play("app SceneQuest", "until 1-1", "frames 60");
        ComaDataManager.Map.IsMain.ShouldBeFalse();
        Play($"away {(int)(running.Data!.End - GameTimer.Now).TotalSeconds + 1}", "until Modal_Common", "tap buttonPositive");
        Play("until EndMark");
        ComaDataManager.Map.ShouldBe(MapId.First);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(0, "tap vipButton", "tap \"Try 7 days for free\"", "tap \"Buy\"", "until \"Trial running\"", "key escape")]
    public void Skipping_a_duel_of_the_special_event_costs_gems_until_one_joins_vip(int cost, params string[] join)
    {
        const int fogBall = 4;
        SignIn("veteran", "2027-02-03 19:00");
        var quest = MasterQuestDataManager.GetQuestCode(EventDataManager.GetByEventID(fogBall)!.Data!.quest_id);
        Option.SetBootInfo(quest, 1, 1, NoPart, isInitialize: false);
        Play("app SceneQuest", "tap 1-1", "scene SceneAdv", "tap toggleMenu", "tap buttonSkip", "scene SceneQuest");
        Play(["tap 1-2", "tap SkipButton", .. join, "until playButton"]);
        var gems = ItemDataManager.RurerEdevTotalCount;
        Play("tap playButton", "until okBtn");
        ItemDataManager.RurerEdevTotalCount.ShouldBe(gems - cost);
    }
}
