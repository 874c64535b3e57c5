namespace Tests.Client;

using KITRA.App;
using KITRA.Data;
using KITRA.Network.Response;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.MapInfo;
using KITRA.SceneQuest.UI;
using Shouldly;
using Xunit;
using static KITRA.Network.Response.MasterQuest;
using static KITRA.Network.Response.PartSave;
using static KITRA.SceneQuest.SceneQuest;
using MasterMap = KITRA.Network.Response.MasterQuest.List.Chapter.Mode;
using Progress = KITRA.Network.Response.Quest.List.Chapter;

/// <summary>Which map is shown, what hangs on it, and where an interrupted part goes on.</summary>
public class QuestMapTests : StoreStage
{
    static readonly int[] chapters = [1, 2, 3],
        sides = [1, 2],
        parts = [1, 2, 3];

    /// <summary>Three chapters of two maps with two duels and the way on. Part 213 is the third on chapter 2's main map.</summary>
    public QuestMapTests() =>
        Master = new()
        {
            master_quest = new()
            {
                list =
                [
                    new()
                    {
                        quest_id = 1,
                        quest_code = MainQuest,
                        chapter =
                        [
                            .. chapters.Select(no => new List.Chapter
                            {
                                no = no,
                                mode = [.. sides.Select(side => Map(no, side))],
                            }),
                        ],
                    },
                ],
            },
        };

    static int Id(int chapter, int side, int part) => chapter * 100 + side * 10 + part;

    static MasterMap Map(int chapter, int side) =>
        new()
        {
            mode_type = side,
            part =
            [
                .. parts.Select(no => new MasterMap.Part
                {
                    id = Id(chapter, side, no),
                    part_code = $"{side}001{chapter:000}{no:000}",
                    part_type = (int)(no == 3 ? PartType.CHAPTER_NEXT : PartType.BATTLE_NORMAL),
                    prev_id_1 = no == 1 ? NoPart : Id(chapter, side, no - 1),
                    prev_id_2 = NoPart,
                    prev_id_3 = NoPart,
                }),
            ],
        };

    static void Cleared(params int[] ids)
    {
        Progress.Mode.Part Part(int id) => new() { id = id, is_clear = ids.Contains(id) ? 1 : 0 };
        Progress.Mode Side(int no, int side) =>
            new() { mode_type = side, part = [.. parts.Select(part => Part(Id(no, side, part)))] };
        Progress Chapter(int no) => new() { no = no, mode = [.. sides.Select(side => Side(no, side))] };
        new Quest
        {
            last_normal_part_id = ids.LastOrDefault(),
            list = [new() { id = 1, chapter = [.. chapters.Select(Chapter)] }],
        }.Cache();
    }

    static MapId At(int chapter, int side) => new(MainQuest, chapter, (MapType)side);

    [Theory]
    [InlineData(new[] { -1, -1, -1 }, -1, false, true)]
    [InlineData(new[] { 0, -1, -1 }, -1, false, false)]
    [InlineData(new[] { 111, -1, -1 }, -1, false, true)]
    [InlineData(new[] { 121, -1, -1 }, -1, false, false)]
    [InlineData(new[] { 211, -1, -1 }, -1, false, true)] // after the sign that leads back
    [InlineData(new[] { 112, -1, -1 }, 112, false, false)] // the rope is still to reach it
    [InlineData(new[] { 112, -1, -1 }, 112, true, true)]
    [InlineData(new[] { 111, 112, -1 }, 112, false, true)]
    [InlineData(new[] { 112, 111, -1 }, 112, false, true)] // the other way has reached it before
    public void ALanternHangsOnceAPartBeforeItIsCleared(int[] previous, int justPlayed, bool wasCleared, bool isShown)
    {
        Cleared(111, 112);
        Option.nowPlayPartID = justPlayed;
        Option.isClearNowPlayPart = wasCleared;
        ComaDataManager
            .IsReached(999, previous, id => id == 211 ? PartType.CHAPTER_BACK : PartType.BATTLE_NORMAL)
            .ShouldBe(isShown);
    }

    [Fact]
    public void ARequestComesBeforeTheLastPlayedMapAndThatBeforeTheLastShown()
    {
        Cleared(112, 221);
        MapChoice.Shown().ShouldBe(MapId.First);
        MapInfo.SaveLastPlayMapInfo(At(3, 1));
        MapChoice.Shown().ShouldBe(At(3, 1));
        Option.isFromHomeOrLauncher = true;
        MapChoice.Shown().ShouldBe(At(2, 2));
        Option.SetBootInfo(bootPartID: 122);
        MapChoice.Shown().ShouldBe(At(1, 2));
        Option.SetBootInfo(bootModeType: 1, bootChapterNum: 3);
        MapChoice.Shown().ShouldBe(At(2, 2), "chapter 3 is still closed");
        Option.SetBootInfo("777", 2, 2, NoPart, false);
        MapChoice.Shown().ShouldBe(MapId.First, "the quest of an unknown event");
    }

    [Theory]
    [InlineData(new[] { 112 }, true)]
    [InlineData(new[] { 112, 211 }, false)]
    [InlineData(new[] { 112, 211, 122 }, false)] // a secret duel was played since
    [InlineData(new[] { 112, 212, 312 }, false)] // the season is over
    public void AChapterIsNewUntilItsFirstSceneIsOver(int[] cleared, bool isNew)
    {
        KITRA.Network.ResponseCache.UserLogin = new() { login = new() { id = 7 } };
        UserManager.Set(new() { list = [new() { id = 7, level = 1 }] });
        Cleared(cleared);
        new ToastInfo { toast_type = KITRA.Network.ToastType.Chapter }.IsDone.ShouldBe(!isNew);
    }

    [Theory]
    [InlineData(new[] { 112, 212 }, 1)]
    [InlineData(new[] { 112, 122, 212 }, 2)]
    [InlineData(new[] { 112, 122, 212, 312 }, 2)]
    [InlineData(new[] { 112, 122, 212, 222, 312 }, 3)]
    public void TheCornerLeadsToTheLatestSecretMapThatIsOpen(int[] cleared, int chapter)
    {
        Cleared(cleared);
        MapChangeButtonUI.OtherSideOf(At(3, 1)).ShouldBe(At(chapter, 2));
    }

    [Fact]
    public void TheSecretMapsCornerLeadsBackToTheMapItWasOpenedFrom()
    {
        Cleared(112, 212);
        MapInfo.Turned = (At(2, 1), At(1, 2));
        MapChangeButtonUI.OtherSideOf(At(1, 2)).ShouldBe(At(2, 1));
        MapInfo.Reset();
        MapChangeButtonUI.OtherSideOf(At(1, 2)).ShouldBe(At(1, 1));
    }

    [Fact]
    public void APlayAndAKeptRequestOutliveTheSceneButNothingElseDoes()
    {
        Cleared(111);
        Option.SetWishItemInfo(25, 3, 111, isInitialize: true);
        Option.SavePlayBattleInfo(111, isBoss: false);
        Option.notOpenPartIDs = [112];
        Option.toLoadScene = SceneOption.ToLoadScene.Battle;
        EndScene().ShouldBe((111, true, true, true, true));
        Option.questBootInfo.isInitialize = false;
        Option.toLoadScene = SceneOption.ToLoadScene.Promo;
        EndScene().ShouldBe((NoPart, false, false, true, false));
        Option.Init_ToLoadScene();
        EndScene().ShouldBe((NoPart, false, false, false, false));

        static (int, bool, bool, bool, bool) EndScene()
        {
            Option.InitInfo();
            Option.InitBootInfo();
            Option.InitNotOpenPartIDs();
            return (
                Option.nowPlayPartID,
                Option.isClearNowPlayPart,
                Option.notOpenPartIDs != null,
                Option.isItemWish,
                Option.questBootInfo.isBootInfo
            );
        }
    }

    [Theory]
    [InlineData(new int[0], 1, -1, PartBootStatus.BATTLE)]
    [InlineData(new int[0], 2, 1, PartBootStatus.TOUCH)]
    [InlineData(new int[0], 0, -1, PartBootStatus.NONE)]
    [InlineData(new[] { 1 }, -1, -1, PartBootStatus.SCENARIO_1)]
    [InlineData(new[] { 2 }, -1, -1, PartBootStatus.NONE)]
    [InlineData(new[] { 1, 0 }, 1, -1, PartBootStatus.SCENARIO_1)]
    [InlineData(new[] { 2, 0 }, 1, -1, PartBootStatus.BATTLE)]
    [InlineData(new[] { 2, 0 }, 2, 1, PartBootStatus.TOUCH)]
    [InlineData(new[] { 2, 1 }, 2, 2, PartBootStatus.SCENARIO_2)]
    [InlineData(new[] { 1, 1 }, 2, -1, PartBootStatus.SCENARIO_2)]
    [InlineData(new[] { 2, 0 }, 3, -1, PartBootStatus.NONE)]
    public void AnInterruptedPartGoesOnWithItsFirstUnfinishedStep(int[] stories, int battle, int touch, PartBootStatus step) =>
        QuestPartSaveSystem.BootStatusOf(Saved(stories, battle, touch)).ShouldBe(step);

    [Fact]
    public void HomeIsToldWhenNothingCanBeResumed()
    {
        PartSaveDataManager.Set(Saved([2, 0], battle: 3, touch: -1));
        bool? isBooting = null;
        QuestPartSaveSystem.instance.Boot(answer => isBooting = answer);
        isBooting.ShouldBe(false);
        Option.isNowAdvBattle.ShouldBeFalse();
    }

    static PartSave Saved(int[] stories, int battle, int touch) =>
        new()
        {
            id = 112,
            scenario = [.. stories.Select(status => new PartSave.Scenario { status = status })],
            battle_status = battle,
            suggestion_status = touch,
        };

    [Fact]
    public void TriesOfTheNextDayShowAsSoonAsItBegins()
    {
        var duel = Id(1, 2, 1);
        Cleared(duel);
        var part = QuestClearDataManager.GetPartClearInfo(duel)!;
        (part.tries_left, part.tries_next_day) = (1, 4);
        part.tries_end = GameTimer.Now.AddMinutes(1).ToDateText();
        DailyTries.Left(duel).ShouldBe(1);
        part.tries_end = GameTimer.Now.AddMinutes(-1).ToDateText();
        DailyTries.Left(duel).ShouldBe(4);
    }
}
