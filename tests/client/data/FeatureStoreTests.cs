namespace Tests.Client;

using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using Shouldly;
using VemraUtil.Scene;
using Xunit;

/// <summary>Bonds, dress-up, jobs, videos, calls and chats.</summary>
public sealed class FeatureStoreTests : StoreStage
{
    public FeatureStoreTests() => Master = new();

    public override void Dispose()
    {
        SceneManager.CurrentSceneId = SceneId.SceneRoot;
        BattleSystem.IsInBattle = false;
        base.Dispose();
    }

    [Theory]
    [InlineData(1, 40, 100, 40), InlineData(2, 180, 150, 80), InlineData(3, 260, 0, 10)]
    public void A_bond_knows_how_far_its_level_has_come(int level, int points, int need, int gained)
    {
        Master.master_ll.list = [new() { ll = 1, need_exp = 100 }, new() { ll = 2, need_exp = 250 }];
        CharacterManager.Set(
            new()
            {
                list =
                [
                    new()
                    {
                        id = 5,
                        ll = level,
                        lp = points,
                    },
                ],
            }
        );
        var bond = CharacterManager.GetById(5)!;
        (bond.NeedExp, bond.GetLlRatio()).ShouldBe((need, need == 0 ? 0 : (float)gained / need));
    }

    // ---- dress-up

    static Collection.List Wardrobe(int character) =>
        new()
        {
            id = character,
            costume_list =
            [
                new()
                {
                    id = 101,
                    is_get = 1,
                    is_set = 1,
                },
                new() { id = 102, is_get = 1 },
            ],
            home_image_list =
            [
                new()
                {
                    id = 201,
                    is_get = 1,
                    is_set = 1,
                },
            ],
            movie_still_list = [new() { id = 301 }],
        };

    [Fact]
    public void Something_is_always_worn_but_a_still_can_be_taken_away()
    {
        DressupCollectionManager.SetData(new() { list = [Wardrobe(1)] });
        var data = DressupCollectionManager.GetDataFromCharaID(1)!;
        DressupCollectionManager.SetCostumeData(1, 999);
        data.CurrentCostumeID.ShouldBe(101);
        DressupCollectionManager.SetCostumeData(1, 102);
        data.CurrentCostumeID.ShouldBe(102);
        DressupCollectionManager.SetMovieStillData(1, 301);
        data.CurrentMovieStillID.ShouldBe(301);
        DressupCollectionManager.SetMovieStillData(1, 0);
        data.CurrentMovieStillID.ShouldBe(-1);
    }

    [Fact]
    public void A_picture_seen_with_one_character_is_seen_with_all()
    {
        DressupCollectionManager.SetData(new() { list = [Wardrobe(1), Wardrobe(2)] });
        DressupCollectionManager.GetNewViewCollections().ShouldBe(6);
        DressupCollectionManager.SetViewCollection(1, 101, (int)CollectionType.Costume);
        DressupCollectionManager.GetNewViewCollections().ShouldBe(5);
        DressupCollectionManager.SetViewCollection(1, 201, (int)CollectionType.Image);
        DressupCollectionManager.GetNewViewCollections().ShouldBe(3);
    }

    [Fact]
    public void Other_items_in_the_master_data_make_the_collection_old()
    {
        void Load(params int[] ids)
        {
            Master.master_collection.list =
            [
                .. ids.Select(id => new MasterCollection.List
                {
                    collection_id = id,
                    collection_type = (int)CollectionType.Costume,
                }),
            ];
            DressupCollectionManager.CheckMaster();
        }
        Load(1, 2);
        Load(2, 1);
        DressupCollectionManager.IsUpdateCollection.ShouldBeFalse();
        Load(1, 3);
        DressupCollectionManager.SetData(new() { list = [] });
        DressupCollectionManager.IsUpdateCollection.ShouldBeTrue();
        DressupCollectionManager.SetData(new() { list = [Wardrobe(1)] });
        DressupCollectionManager.IsUpdateCollection.ShouldBeFalse();
    }

    // ---- jobs

    static void Jobs(int isEnd, double end = 0, int isOpen = 1) =>
        JobDataManager.Set(
            new()
            {
                list =
                [
                    new()
                    {
                        job_id = 3,
                        is_open = isOpen,
                        is_end = isEnd,
                        end = After(end),
                        character = [new() { character_id = 5 }, new()],
                    },
                ],
                columns =
                [
                    new()
                    {
                        no = 1,
                        is_open = 1,
                        character_id = 5,
                    },
                    new() { no = 2, is_open = 1 },
                    new() { no = 3 },
                ],
            }
        );

    [Fact]
    public void The_end_of_a_job_is_told_once_for_each_run_and_keeps_its_place_taken()
    {
        Jobs(1, end: 60);
        Pass(59);
        (NewNotices(), JobDataManager.GetFinishedJobs().Count).ShouldBe(("", 0));
        Pass(1);
        Pass(1);
        (NewNotices(), JobDataManager.GetUnSetColumnsCount()).ShouldBe(("Job", 1));
        Pass(1);
        NewNotices().ShouldBeEmpty();
        var notice = new KITRA.SceneHome.UI.NoticeWid.ToastInfo { toast_type = ToastType.Job };
        notice.IsDone.ShouldBeFalse();

        Jobs(0);
        notice.IsDone.ShouldBeTrue("the wages were collected");
        Pass(1);
        JobDataManager.GetUnSetColumnsCount().ShouldBe(2);
        Jobs(1);
        SceneManager.CurrentSceneId = SceneId.SceneJOBS;
        Pass(1);
        SceneManager.CurrentSceneId = SceneId.SceneHome;
        Pass(1);
        NewNotices().ShouldBeEmpty();
    }

    [Fact]
    public void A_job_that_ended_while_the_game_was_closed_is_told_with_its_own_time()
    {
        DateTime? told = null;
        void Listen(ToastType type, DateTime time, int optionId, int count) => told = time;
        KITRA.Notice.Notices.Raised += Listen;
        Jobs(1, end: -3600);
        Pass(1);
        KITRA.Notice.Notices.Raised -= Listen;
        told.ShouldBe(After(-3600).ToDateTime());
    }

    [Fact]
    public void Jobs_that_opened_are_kept_until_they_are_shown()
    {
        Jobs(0, isOpen: 0);
        Jobs(0);
        JobDataManager.IsNewOpenJob(3).ShouldBeTrue();
        Jobs(0);
        JobDataManager.IsNewOpenJob(3).ShouldBeTrue();
        JobDataManager.ReleaseNewOpenJobs();
        JobDataManager.NewOpenJobs.ShouldBeEmpty();
    }

    [Fact]
    public void A_bond_that_grows_in_a_story_before_the_wages_never_seems_to_shrink()
    {
        static void Bond(int points, int level) =>
            CharacterManager.Set(
                new()
                {
                    list =
                    [
                        new()
                        {
                            id = 5,
                            lp = points,
                            ll = level,
                        },
                    ],
                }
            );
        Master.master_ll = new() { list = [new() { ll = 1, need_exp = 10 }, new() { ll = 2, need_exp = 30 }] };
        Jobs(1);
        Bond(8, 1);
        JobDataManager.AddBeforeResult(5, 1).ShouldBeNull();
        JobDataManager.SetBeforeCharaData(3);
        JobDataManager.SetResult(new());
        Bond(15, 2); // the job's 7 points
        Bond(19, 2); // the story's 4
        var seen = JobDataManager.AddBeforeResult(5, 4)!;
        (seen.Ll, seen.RelativeLp).ShouldBe((1, 8));
        var beforeWages = JobDataManager.GetBeforeCharaData(5)!;
        (beforeWages.Ll, beforeWages.RelativeLp).ShouldBe((2, 2));
        JobDataManager.ResetCurrentResult();
    }

    // ---- videos

    [Fact]
    public void Videos_bring_their_categories_and_the_chosen_quality()
    {
        Master.master_movie.category_list = [new() { id = 1, sort_no = 2 }, new() { id = 2, sort_no = 1 }, new() { id = 3 }];
        Master.master_movie.list = [new() { movie_id = 1, movie_code = "m1" }, new() { movie_id = 2, end = After(-1) }];
        MovieDataManager.IsNeedApi().ShouldBeTrue();
        MovieDataManager.Set(
            new()
            {
                list =
                [
                    new()
                    {
                        movie_id = 1,
                        category_id = 1,
                        url = "m1/m1.mp4",
                    },
                    new()
                    {
                        movie_id = 8,
                        category_id = 2,
                        url = "m1",
                    },
                    new() { movie_id = 9, category_id = 1 },
                ],
            }
        );
        MovieDataManager
            .Categories.Select(x => x.id)
            .ShouldBe([MovieDataManager.CategoryId_All, MovieDataManager.CategoryId_History, 2, 1]);
        MovieDataManager.IsNeedApi().ShouldBeFalse();
        SaveData.Instance.userData.ZuderirirMovieQuality = UserData.ZuderirirQuality.High;
        (MovieDataManager.Get(1)!.UrlWithQuality, MovieDataManager.Get(8)!.UrlWithQuality).ShouldBe(("m1_hi/m1_hi.mp4", "m1"));
    }

    [Fact]
    public void The_next_video_is_told_when_it_is_out()
    {
        ResponseCache.InfoGetHomeData = new() { movie_save = { release_datetime = After(5), next_movie_id = 4 } };
        KITRA.Notice.ZuderirirNoticeManager.Create();
        Pass(4);
        NewNotices().ShouldBeEmpty();
        Pass(1);
        Pass(1);
        NewNotices().ShouldBe("Zuderirir");
        Pass(1);
        NewNotices().ShouldBeEmpty();
    }

    // ---- calls and chats

    [Fact]
    public void A_chat_is_unlocked_when_its_time_has_come_but_not_during_a_battle()
    {
        Master.master_collection.list =
        [
            new() { collection_id = 1, collection_type = (int)CollectionType.Chat },
            new() { collection_id = 2, collection_type = (int)CollectionType.Phone },
        ];
        CallCollectionManager.Set(
            new()
            {
                list =
                [
                    new() { collection_id = 1, release_datetime = After(10) },
                    new() { collection_id = 2, release_datetime = After(10) },
                    new() { collection_id = 0 },
                ],
            }
        );
        int[] Waiting() => [.. CallCollectionManager.GetReleasedCallCollections(true, true, true)!.Select(x => x.CollectionID)];
        void PassSeconds(int seconds)
        {
            for (var i = 0; i < seconds * 20; i++)
                Pass(.05);
        }
        PassSeconds(9);
        Waiting().ShouldBeEmpty();
        SceneManager.CurrentSceneId = SceneId.SceneBattle;
        BattleSystem.IsInBattle = true;
        PassSeconds(3);
        Waiting().ShouldBe([1, 2]);
        BattleSystem.IsInBattle = false;
        PassSeconds(2);
        Waiting().ShouldBe([2]);
        CallCollectionManager.Unlock(2);
        Waiting().ShouldBeEmpty();
    }

    [Fact]
    public void Calls_stay_with_the_player_whom_they_are_for()
    {
        new KITRA.Network.Response.Login { id = 71 }.Cache();
        CallCollectionManager.Set(new() { list = [new() { collection_id = 1, release_datetime = After(-1) }] });
        new KITRA.Network.Response.Login { id = 71 }.Cache();
        CallCollectionManager.GetReleasedCallCollections(true, true, true)!.Count.ShouldBe(1);
        new KITRA.Network.Response.Login { id = 72 }.Cache();
        CallCollectionManager.GetReleasedCallCollections(true, true, true).ShouldBeNull();
    }

    [Fact]
    public void The_lists_of_calls_and_chats_are_old_when_the_server_has_others()
    {
        ChatDataManager.IsNeedApi().ShouldBeTrue();
        new KITRA.Network.Api.ApiResponseBase.Talks { version = 5 }.Cache();
        ChatDataManager.Set(new());
        PhoneDataManager.Set(new());
        (ChatDataManager.IsNeedApi(), PhoneDataManager.IsNeedApi()).ShouldBe((false, false));
        new KITRA.Network.Api.ApiResponseBase.Talks { version = 6 }.Cache();
        (ChatDataManager.IsNeedApi(), PhoneDataManager.IsNeedApi()).ShouldBe((true, true));
    }
}
