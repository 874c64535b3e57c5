namespace Tests.Client;

using KITRA.Data;
using KITRA.Network.Response;
using KITRA.SceneQuest;
using Shouldly;
using Xunit;
using Map = KITRA.Network.Response.Quest.List.Chapter.Mode;
using MasterMap = KITRA.Network.Response.MasterQuest.List.Chapter.Mode;

public class QuestStoreTests : StoreStage
{
    const int Battle = 1,
        Story = 3,
        Next = 4;

    /// <summary>Chapters 1 and 2 of the main quest: two battles, a story and the way on, which asks for either battle.</summary>
    public QuestStoreTests()
    {
        Master = new() { master_quest = new() { list = [Quest(1, "001"), Quest(9, "901")] } };

        static MasterQuest.List Quest(int id, string code) =>
            new()
            {
                quest_id = id,
                quest_code = code,
                chapter =
                [
                    .. new[] { 1, 2 }.Select(no => new MasterQuest.List.Chapter
                    {
                        no = no,
                        mode =
                        [
                            .. new[] { 1, 2 }.Select(map => new MasterMap
                            {
                                mode_type = map,
                                part =
                                [
                                    Part(1, Battle),
                                    Part(2, Battle, 2),
                                    Part(3, Story, 5),
                                    new()
                                    {
                                        id = -1,
                                        part_type = Next,
                                        prev_id_1 = Id(1),
                                        prev_id_2 = Id(2),
                                        prev_id_3 = -1,
                                    },
                                ],
                            }),
                        ],
                    }),
                ],
            };
        static int Id(int part) => part;
        static MasterMap.Part Part(int no, int type, int stars = 0) =>
            new()
            {
                id = no,
                part_type = type,
                need_star = stars,
            };
    }

    /// <summary>Gives each node of the table its own id and code: quest, chapter, map and node one after the other.</summary>
    static void Number()
    {
        foreach (var quest in Master.master_quest.list!)
        foreach (var chapter in quest.chapter)
        foreach (var map in chapter.mode)
        {
            var first = quest.quest_id * 1000 + chapter.no * 100 + map.mode_type * 10;
            foreach (var part in map.part.Where(x => x.id > 0))
            {
                part.part_code = $"{map.mode_type}{quest.quest_code}{chapter.no:000}{part.id:000}";
                part.id += first;
            }
            var next = map.part[^1];
            next.prev_id_1 = first + 1;
            next.prev_id_2 = first + 2;
        }
        Master.master_quest.Cache();
    }

    static Map Play(int type, params (int Id, int Clear, int Star)[] parts) =>
        new()
        {
            mode_type = type,
            part =
            [
                .. parts.Select(x => new Map.Part
                {
                    id = x.Id,
                    is_clear = x.Clear,
                    star = x.Star,
                }),
            ],
        };

    static void Take(int quest, int lastPart, params Map[][] chapters) =>
        new Quest
        {
            last_normal_part_id = lastPart,
            list =
            [
                new()
                {
                    id = quest,
                    chapter =
                    [
                        .. chapters.Select(
                            (maps, at) =>
                                new Quest.List.Chapter
                                {
                                    id = 70 + at,
                                    no = at + 1,
                                    mode = maps,
                                }
                        ),
                    ],
                },
            ],
        }.Cache();

    [Fact]
    public void A_map_is_cleared_by_one_of_its_last_battles_and_done_with_all()
    {
        Number();
        (
            QuestClearDataManager.GetIsClearMode("001", 1, 1),
            QuestClearDataManager.GetLatestClearChapterNum_Secret("001")
        ).ShouldBe((false, 1));
        Take(1, 1111, [Play(1, (1111, 0, 0), (1112, 1, 3)), Play(2, (1121, 1, 1), (1122, 0, 0))], [Play(1, (1211, 1, 2))]);
        QuestClearDataManager.GetIsClearMode("001", 1, 1).ShouldBeTrue();
        QuestClearDataManager.GetIsAllClearMode("001", 1, 1).ShouldBeFalse();
        QuestClearDataManager.GetIsAllClearMode("001", 2, 1).ShouldBeTrue(); // a battle that the player does not have does not count
        QuestClearDataManager.GetIsClearMode("001", 3, 1).ShouldBeFalse();
        (
            QuestClearDataManager.GetChapterMaxNum("001"),
            QuestClearDataManager.GetIsOpenChapterPartClearNum("001"),
            QuestClearDataManager.GetChapterID("001", 2)
        ).ShouldBe((2, 2, 71));
        (
            QuestClearDataManager.GetLatestClearChapterNum_Secret("001"),
            QuestClearDataManager.GetLatestClearChapterNum_Secret("901")
        ).ShouldBe((2, -1));
        (QuestClearDataManager.LastPlayChapterNum_Main, QuestClearDataManager.LastPlayModeType_Main).ShouldBe((1, 1));
        MasterQuestDataManager.GetMode("001", 1, 1)!.canGetStar.ShouldBe(6);
        // Only what the player has is told of the table.
        (MasterQuestDataManager.GetMode("001", 2, 2), MasterQuestDataManager.GetChapter("901", 1)).ShouldBe((null, null));
    }

    [Fact]
    public void A_play_shows_at_once_and_the_next_answer_replaces_it()
    {
        Number();
        Take(1, 1111, [Play(1, (1111, 1, 2), (1112, 0, 0)), Play(2, (1121, 0, 0))]);
        Take(9, 0, [Play(1, (9111, 0, 0))]);

        SceneQuest.Option.CacheNotOpenPartIDs(1111);
        SceneQuest.Option.notOpenPartIDs.ShouldBe([1113]); // it asks for 5 stars
        QuestClearDataManager.UpdatePartInfo_Local(1111, false, true, 1);
        QuestClearDataManager.UpdatePartInfo_Local(1112, true, false, 3);
        var won = QuestClearDataManager.GetPartClearInfo(1111)!;
        (won.is_clear, won.is_play, won.star, QuestClearDataManager.GetAllGetStar("001", 1, 1)).ShouldBe((1, 1, 2, 5));

        QuestClearDataManager.UpdatePartInfo_Local(9111, true, true, 3);
        (QuestClearDataManager.GetLastPlayPartID("901", 1, 1), QuestClearDataManager.GetLastPlayPartID("001", 1, 1)).ShouldBe(
            (9111, 1111)
        );

        QuestClearDataManager.UpdateLastPlayMapInfo(1121);
        (QuestClearDataManager.LastPlayModeType_Main, QuestClearDataManager.GetLastPlayPartID("001", 1, 2)).ShouldBe((2, 1121));

        Take(1, 1111, [Play(1, (1111, 0, 0))]);
        (QuestClearDataManager.GetAllGetStar("001", 1, 1), QuestClearDataManager.GetAllGetStar("901", 1, 1)).ShouldBe((0, 3));
    }
}
