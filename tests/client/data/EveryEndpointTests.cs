using System.Text;
using System.Text.Json;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using Shouldly;
using Tests.Server;
using Xunit;
using Call = KITRA.Network.Api.Base;
using Node = KITRA.Network.Response.MasterQuest.List.Chapter.Mode.Part;

namespace Tests.Client;

/// <summary>A player does all there is to do, with the game's own tables: every call is accepted, and the stores hold what it answered.</summary>
public class EveryEndpointTests : ClientStage
{
    readonly TestClock clock = new() { Now = new(2026, 1, 23, 10, 0, 0, TimeSpan.Zero) };
    readonly StoreMirror mirror = new();
    readonly HashSet<Type> asked = [];

    protected override string Profile => "played";
    protected override TimeProvider Time => clock;

    protected override void WriteTables()
    {
        new Pack.Tables.Book(new(Path.Combine(Pack.Source.FindRoot(), "content"))).WriteTo(Tables);
        // What the game does not have at present: popups, and stories that sell pictures.
        var rules = Directory.CreateDirectory(Path.Combine(Tables, "server")).FullName;
        File.WriteAllText(
            Path.Combine(rules, "popup.json"),
            """[ { "id": 1, "code": "welcome", "type": 1, "is_pop": 1, "target_id": 3 } ]"""
        );
        File.WriteAllText(
            Path.Combine(rules, "story.json"),
            """
            { "every": [ { "kind": "select", "code": "sel1", "cost": 10 }, { "kind": "lp", "code": "lp1", "lp": 10 },
                { "kind": "photo", "code": "photo1", "cost": 10 }, { "kind": "movie", "code": "movie1", "cost": 10 } ] }
            """
        );
    }

    static MetaGetData.ResponseData Master => ResponseCache.MetaGetData!;
    static int Me => UserManager.GetCurrentUser()!.id;

    /// <summary>Sends a call that the server must accept, and looks into the stores.</summary>
    T Ask<T>(T api)
        where T : Call
    {
        asked.Add(typeof(T));
        api.IsNoRetry = api.IsSkipMaintenanceAndAppUpdate = true;
        Send(api).Status.ShouldBe(Status.Success, $"{api.ApiPath} {api.PostToJson()}: {api.Response?.api_status.api_status}");
        using var json = JsonDocument.Parse(
            Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(NetworkManager.ApiTripleDesKey, api.RawDatas!))
        );
        mirror.Compare(api.ApiPath, json.RootElement, api.Response!.GetType());
        return api;
    }

    [Fact]
    public async Task Every_call_is_accepted_and_the_stores_hold_its_answer()
    {
        LogIn();
        Ask(
            new UserConnectPf
            {
                post_data =
                {
                    auth_code = authCode,
                    term_id = termId,
                    platform_id = 2,
                },
            }
        );
        Ask(
            new UserLogin
            {
                post_data =
                {
                    auth_code = authCode,
                    term_id = termId,
                    platform_id = 2,
                },
            }
        );
        ReadTables();
        PassHome();
        Play();
        Dress();
        ReadStories();
        Work();
        Shop();
        Draw();
        GrowCards();
        VisitEvents();
        ChangeProfile();
        await MeetFriends();
        Leave();

        typeof(Call)
            .Assembly.GetTypes()
            .Where(type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(Call)))
            .Except(asked)
            .ShouldBeEmpty();
        asked.Count.ShouldBe(150);
        mirror.Differences.Take(20).ShouldBeEmpty();
        // Only the server reads the kind of a film; and it tells more of a part than this answer needs.
        mirror.Unknown.ShouldBe([
            "cdn/getData master_movie.list.category_id",
            "meta/getData master_movie.list.category_id",
            "quest/resetBattleCount part_result.part.is_item_unlock",
        ]);
        mirror.Unseen.ShouldBeEmpty();
        Dialogs.Opened.ShouldBeEmpty();
    }

    void ReadTables()
    {
        Ask(new SystemGetUrl());
        Ask(new SystemGetAssetPath());
        Ask(new MetaGetInfo { post_data = { language_id = 2 } });
        Ask(new CdnGetData { post_data = { language_id = 2 } });
        Ask(new CdnSetCdnVersion());
        Ask(new MetaGetData { post_data = { language_id = 2 } });
        Ask(new SystemStepTutorial());
    }

    void PassHome()
    {
        Ask(new InfoGetTitleInfo { post_data = { language_id = 2 } });
        Ask(new CardGet { post_data = { page_no = 1 } });
        Ask(new InfoSetToast { post_data = { toast_type = 3, toast_id = 7 } });
        var home = Ask(new InfoGetHomeData()).response_data;
        Ask(
            new InfoViewToast
            {
                post_data =
                {
                    toast_type = 3,
                    toast_id = 7,
                    view_type = 1,
                },
            }
        );
        Ask(new InfoViewInfo { post_data = { info_id = home.info.list![0].id } });
        Ask(new InfoViewPopup { post_data = { popup_id = home.popup.list![0].id } });
        Ask(new InfoClosePopup { post_data = { popup_id = home.popup.list[0].id } });
        Ask(new InfoViewSale { post_data = { sale_id = home.sale.list![0].sale_id } });
        Ask(
            new InfoGetPresent
            {
                post_data =
                {
                    present =
                    [
                        .. PresentDataManager.GetsByUnGetPresent().Select(x => new InfoGetPresent.Present { present_id = x.ID }),
                    ],
                },
            }
        )
            .response_data.present_result.list.ShouldNotBeEmpty();
        Ask(new SuggestionStart { post_data = { suggestion_id = home.start_suggestion.id } });
        Ask(new SuggestionTouch { post_data = { suggestion_id = home.start_suggestion.id, ll = 30 } });
        Ask(new SuggestionRetire { post_data = { suggestion_id = home.start_suggestion.id } });
        // The profile has fetched today's bonuses.
        clock.Now += TimeSpan.FromDays(1);
        var bonus = Ask(new InfoGetLoginBonusList()).response_data.login_bonus.list!;
        Ask(new InfoReceiveLoginBonusList { post_data = { login_bonus_id = bonus[0].login_bonus_id } });
        Ask(new InfoGetTargetAccess());
        Ask(new InfoViewReview());
        Ask(new InfoSetLocalNotification { post_data = { local_notification_id = 1 } });
        Ask(new InfoViewLocalNotification { post_data = { local_notification_id = 1 } });
        Ask(new UserShare());
        Ask(new UserRecoveryAp());
        Ask(new UserImport());
        Ask(new UserSetDeviceToken { post_data = { device_token = "none" } });

        var movie = Ask(new InfoGetMovieList()).response_data.movie.list![0].movie_id;
        Ask(new InfoGetMovieInfo { post_data = { movie_id = movie } });
        Ask(new InfoViewMovie { post_data = { movie_id = movie } });
        Ask(new InfoStartMovie { post_data = { movie_id = movie } });
        Ask(new InfoBreakMovie { post_data = { movie_id = movie, progress = 40 } });
        Ask(new InfoEndMovie { post_data = { movie_id = movie, progress = 100 } });
    }

    /// <summary>All parts of a chapter's map, in order.</summary>
    static Node[] Map(int quest, int map) =>
        [.. Master.GetQuest(quest)!.chapter[0].mode[map - 1].part.Where(x => x.part_type <= 3)];

    static bool IsBattle(Node part) => part.part_type < 3;

    void Win(Node part, int score = 1_000_000, int suggestion = 0)
    {
        Ask(new ShopSupply { post_data = { type = 1, quantity = 1 } });
        Ask(new QuestStartPart { post_data = { part_id = part.id } });
        if (IsBattle(part))
        {
            Ask(new QuestStartBattle { post_data = { part_id = part.id, team_no = 1 } });
            Ask(
                new QuestEndBattle
                {
                    post_data =
                    {
                        part_id = part.id,
                        result_type = 1,
                        star = 3,
                        score = score,
                        is_suggestion = suggestion,
                    },
                }
            );
        }
        Ask(new QuestEndPart { post_data = { part_id = part.id } });
    }

    void Play()
    {
        Ask(new QuestGetChapter());
        var main = Map(1, 1);
        foreach (var part in main.Where(x => QuestClearDataManager.GetPartClearInfo(x.id) is not { is_clear: 1 }))
            Win(part);
        Win(main.First(IsBattle), suggestion: 1);
        Ask(new QuestGetChapter());

        var secret = Map(1, 2);
        Ask(new QuestGetBattleInfo { post_data = { part_id = secret[0].id } });
        for (var day = 0; day < 3; day++)
            Win(secret[0]);
        Ask(
            new QuestResetBattleCount
            {
                post_data =
                {
                    part_id = secret[0].id,
                    reset_cost_type = 1,
                    quantity = 1,
                },
            }
        );
        Ask(new QuestStartPart { post_data = { part_id = secret[0].id } });
        Ask(new QuestStartBattle { post_data = { part_id = secret[0].id, team_no = 1 } });
        Ask(new QuestRetireBattle { post_data = { part_id = secret[0].id } });
        Ask(new QuestRetirePart { post_data = { part_id = secret[0].id } });
        Ask(new ShopTrade { post_data = { lineup_id = 204 } }); // a key
        Ask(
            new QuestOpenPart
            {
                post_data =
                {
                    part_id = Master
                        .master_quest.list!.SelectMany(x => x.chapter)
                        .SelectMany(x => x.mode)
                        .SelectMany(x => x.part)
                        .First(x => x.IsUnlockItem)
                        .id,
                },
            }
        );
        Ask(new QuestQuickBattle { post_data = { part_id = main.First(IsBattle).id, count = 2 } });
        var team = TeamDataManager.teamList[0].team;
        Ask(
            new QuestSetTeam
            {
                post_data =
                {
                    team =
                    [
                        new()
                        {
                            team_no = 2,
                            title = "Second",
                            chara_card =
                            [
                                .. team.chara_id_list.Select(
                                    (x, no) => new QuestSetTeam.CharaCard { no = no + 1, card_id = x.id }
                                ),
                            ],
                        },
                    ],
                },
            }
        );
        while (ItemDataManager.GetAp()!.TotalCount > 15)
            Ask(new QuestQuickBattle { post_data = { part_id = main.First(IsBattle).id, count = 1 } });
        Ask(new QuestRecoveryApByAd());

        var week = Ask(new WeekQuestGetList())
            .response_data.week_quest_map.week.Single(x => x.week_no == (int)clock.Now.AddHours(9).DayOfWeek);
        var order = week.location.Single(x => x.difficulty_type == 1).week_quest[0].week_quest_id;
        Ask(new WeekQuestStart { post_data = { week_quest_id = order } });
        Ask(new WeekQuestRetire { post_data = { week_quest_id = order } });
        Ask(new WeekQuestStart { post_data = { week_quest_id = order } });
        Ask(new WeekQuestEnd { post_data = { week_quest_id = order, success_count = 3 } });
        Ask(
            new WeekQuestQuickClear
            {
                post_data =
                {
                    week_quest_id = order,
                    skip_type = 2,
                    count = 1,
                },
            }
        );
        Ask(new WeekQuestResetCount { post_data = { quantity = 1 } });
        Ask(new WeekQuestViewUnlock { post_data = { week_no = week.week_no, difficulty_type = 2 } });

        Ask(new InfoGetMissionTabList());
        var missions = Ask(new InfoGetMissionList()).response_data.mission;
        Ask(new InfoViewMission { post_data = { mission_tab_id = missions.tab![0].mission_tab_id } });
        Ask(
            new InfoReceiveMission
            {
                post_data =
                {
                    mission =
                    [
                        .. missions
                            .list!.SelectMany(x => x.order)
                            .Where(x => x.mission_status == 1)
                            .Select(x => new InfoReceiveMission.Mission { mission_order_id = x.order_id }),
                    ],
                },
            }
        )
            .response_data.mission_result.list.ShouldNotBeEmpty();
        Ask(new InfoReceiveMissionTimeLimit());
    }

    void GrowCards()
    {
        // A card of the lowest kind can leave its first limit behind as soon as it has reached it.
        var card = CardDataManager.chara.First(x => x.charaCard is { level: 1, max_level: > 1 } && x.IsMaxRank).charaCard;
        Ask(new CardSelect { post_data = { card_id = card.card_id } });
        Ask(new CardGetLvInfo { post_data = { card_id = card.card_id } })
            .response_data.card_lv.list!.Length.ShouldBe(card.max_level);
        Ask(new CardUpLv { post_data = { card_id = card.card_id, lv_count = card.max_level - 1 } });
        var limit = Ask(new CardGetExceed { post_data = { card_id = card.card_id } })
            .response_data.card_exceed.exceed.Single(x => x.unlock_status == 1);
        Ask(new CardUnlockExceed { post_data = { exceed_id = limit.exceed_id } });
        var tree = Ask(new CardGetTree { post_data = { card_id = card.card_id } }).response_data.card_tree.tree;
        Ask(new CardOpenNode { post_data = { node_id = tree.First(x => x.unlock_status == 1).node_id } });
        Ask(new CardSetImage { post_data = { card_id = card.card_id } });
        Ask(new CardSetGoodCount { post_data = { card = [new() { card_id = card.card_id, value = 1 }] } });
        var storied = ResponseCache.MetaGetData!.master_card_story.list![0].card_id;
        Ask(new CardOnStoryFavorite { post_data = { card_id = storied } });
        Ask(new CardOffStoryFavorite { post_data = { card_id = storied } });
    }

    void Dress()
    {
        var things = Ask(new CharacterGetCollection()).response_data.collection.list![0];
        var costume = things.costume_list.First(x => x.is_get == 1).id;
        Ask(new CharacterSetCollection { post_data = { character_id = things.id, collection_id = costume } });
        Ask(new CharacterSetCharacter { post_data = { character_id = things.id, collection = [new() { id = costume }] } });
        Ask(new CharacterSelectCollection { post_data = { collection_id = costume } });
    }

    void ReadStories()
    {
        Ask(new CharacterGetPhone());
        var chat = Ask(new CharacterGetChat()).response_data.chat.timeline_list![0];
        Ask(new CharacterSetCurrentChat { post_data = { collection_id = chat.current_collection_id } });
        Ask(new CharacterInsertChat { post_data = { collection_id = chat.current_collection_id } });
        var own = Ask(new CharacterGetCardStory())
            .response_data.card_story.list!.SelectMany(x => x.story!)
            .First(x => x.need_card.All(card => card.is_get == 1));
        Ask(new ScenarioOpen { post_data = { scenario_id = own.scenario_id } });

        var id = Master.GetChat(chat.current_collection_id)!.scenario_id;
        var story = Ask(new ScenarioStart { post_data = { scenario_id = id } }).response_data.scenario;
        var friend = CharacterManager.All[0].CharaId;
        Ask(new ScenarioSelect { post_data = { select_id = story.select[0].id } });
        Ask(new ScenarioLpPoint { post_data = { lp_point_id = story.lp_point[0].id, character_id = friend } });
        Ask(new ScenarioBuyPhoto { post_data = { photo_id = story.photo[0].id, character_id = friend } });
        Ask(new ScenarioBuyMovie { post_data = { movie_id = story.movie[0].id, character_id = friend } });
        Ask(
            new ScenarioBreak
            {
                post_data =
                {
                    scenario_id = id,
                    progress = 5,
                    last_message = "…",
                    scenario_value = [new() { key = "lamp", value = "lit" }],
                },
            }
        );
        Ask(new ScenarioResume { post_data = { scenario_id = id } })
            .response_data.scenario_save.list![0]
            .scenario_value.ShouldHaveSingleItem()
            .value.ShouldBe("lit");
        Ask(new ScenarioEnd { post_data = { scenario_id = id, progress = 9 } });
        Ask(new ScenarioSkip { post_data = { scenario = [new() { scenario_id = id }] } });
    }

    void Work()
    {
        var job = Ask(new InfoGetJobList()).response_data.job.list!.First(x => x.is_open == 1).job_id;
        Ask(
            new InfoSetJob
            {
                post_data = { job_id = job, character = [new() { character_id = CharacterManager.All[0].CharaId }] },
            }
        );
        clock.Now += TimeSpan.FromHours(2);
        Ask(new InfoReceiveJob { post_data = { job_id = job } });
    }

    void Shop()
    {
        Ask(new ShopGetList());
        Ask(new UserSetAge { post_data = { age_id = 3 } });
        Ask(new ShopCheck { post_data = { yen = 100 } });
        var lines = Master.master_shop.list!.SelectMany(x => x.lineup).ToList();
        var season = lines.First(x => x.subscription_type > 0);
        foreach (var gems in lines.Where(x => x is { cost_type: 1, subscription_type: 0 }))
        {
            var paid = new SignedReceipt(Me, gems.product_id, $"t{gems.lineup_id}");
            Ask(
                new ShopBuy
                {
                    post_data =
                    {
                        lineup_id = gems.lineup_id,
                        product_id = gems.product_id,
                        transaction_id = paid.Token,
                        signature_items = paid.Data,
                        signature = paid.Signature,
                    },
                }
            );
        }
        Ask(new ShopSetReceipt());
        var joined = new SignedReceipt(Me, season.product_id, "s");
        Ask(
            new ShopSubscriptionBuy
            {
                post_data =
                {
                    lineup_id = season.lineup_id,
                    product_id = season.product_id,
                    purchase_token = joined.Token,
                    original_json = joined.Data,
                    signature = joined.Signature,
                },
            }
        );
        Ask(new ShopSubscriptionRestore { post_data = { receipt = joined.Data } });
        Ask(new ShopSelect { post_data = { lineup = [new() { lineup_id = season.lineup_id }] } });
        Ask(new ShopSupply { post_data = { type = 2, quantity = 10 } });
    }

    void Draw()
    {
        var gacha = Ask(new GachaGetList()).response_data.gacha.list!.SelectMany(x => x.type_gacha).Last(x => x.IsDisplay);
        Ask(new GachaView { post_data = { gacha_id = gacha.id } });
        Ask(new GachaViewSpecify { post_data = { gacha_id = gacha.id } });
        Ask(new GachaBuy { post_data = { mode_id = 302 } });
    }

    void VisitEvents()
    {
        const int running = 2,
            past = 1;
        var list = Ask(new EventGetRevivalList()).response_data.revival_event.list!;
        list.ShouldContain(x => x.event_id == past);
        Ask(new EventViewRevival { post_data = { event_list = [new() { id = past }] } });
        Ask(new EventSelectRevival { post_data = { event_list = [new() { id = past }] } });
        Ask(new EventGetRevivalDetail { post_data = { event_id = past } });
        Ask(new EventStartRevivalEvent { post_data = { event_id = past } });
        Ask(new InfoViewEventUrl { post_data = { event_id = running } });
        foreach (var part in Map(101, 1))
            Win(part);
        Ask(new ShopSupply { post_data = { type = 1, quantity = 300 } });
        Ask(new QuestQuickBattle { post_data = { part_id = Map(101, 1).First(IsBattle).id, count = 50 } });
        Ask(
            new CardComposeFragment
            {
                post_data =
                {
                    card_id = Master
                        .master_fragment.list!.First(x =>
                            CardDataManager.GetCardFragmentByItemId(x.item_id).fragment.have_num >= x.need_num
                        )
                        .card_id,
                },
            }
        );
        Ask(
            new InfoReceiveHuntEventReward
            {
                post_data = { hunt_event_reward = EventDataManager.GetByEventID(past)!.CanGetAllHantReward! },
            }
        );
        Ask(new RankingGetList { post_data = { event_id = past, ranking_no = 1 } });
        Ask(new RankingViewPopup { post_data = { event_id = past } });

        var box = Ask(new GachaGetBoxList { post_data = { event_id = past } }).response_data.box_gacha;
        Ask(new GachaViewBox { post_data = { event_id = past } });
        Ask(new GachaBuyBox { post_data = { box_id = box.box_id, count = 39 } });
        Ask(new GachaResetBox { post_data = { box_id = box.box_id } });
    }

    void ChangeProfile()
    {
        Ask(new SystemNgWordCheck { post_data = { word = "Mira" } }).response_data.ng_check.is_ok.ShouldBe(1);
        Ask(new UserSetUserName { post_data = { name = "Mira" } });
        Ask(new UserSetUserIntroduction { post_data = { introduction = "Good evening" } });
        var icons = Ask(new UserGetIconList()).response_data.icon;
        Ask(new UserSetIcon { post_data = { collection_id = icons.list!.First(x => x.is_get == 1).id } });
        Ask(new UserSetIconFrame { post_data = { collection_id = 80000 } });
        Ask(new UserSetConfig { post_data = { config = [new() { id = 3, value = 0 }] } });
        Ask(new UserGetConfig()).response_data.user_config.Get((ConfigTypeId)3).ShouldBe(0);
        Ask(new UserGetDebugUser());
        Ask(new UserViewTerm());
        Ask(new UserUpdateTakeoverPassword { post_data = { password = "lantern" } });
        Ask(new UserUpdateTakeoverCode { post_data = { takeover_type = 2, takeover_code = "linked" } });
        Ask(new UserGetTakeoverCodeOther { post_data = { takeover_type = 2, takeover_code = "linked" } })
            .response_data.takeover_status.status.ShouldBe(1);
        Ask(new UserInputTakeoverCode { post_data = { takeover_type = 2, takeover_code = "linked" } })
            .response_data.takeover_user.id.ShouldBe(Me);
    }

    async Task MeetFriends()
    {
        using var other = new PlainClient(ServerUrl);
        var code = (string)(await other.Login())["user"]!["list"]![0]!["friend_code"]!;
        var id = Ask(new UserSearchFriend { post_data = { friend_code = code } })
            .response_data.friend.list.ShouldHaveSingleItem()
            .id;
        Ask(new UserRequestFriend { post_data = { friend_id = id } }).response_data.friend_request_result.result.ShouldBe(1);
        await other.Do("user/rejectionFriend", new { friend_id = Me });
        await other.Do("user/requestFriend", new { friend_id = Me });
        Ask(new UserViewRequestCount());
        Ask(new UserRejectionFriend { post_data = { friend_id = id } });
        await other.Do("user/requestFriend", new { friend_id = Me });
        Ask(new UserAwaitingApprovalFriend()).response_data.friend.list.ShouldHaveSingleItem();
        Ask(new UserAddFriend { post_data = { friend_id = id } }).response_data.friend_add_result.result.ShouldBe(1);
        await other.Do("user/sendFriendAp", new { friend = new[] { new { id = Me } } });
        Ask(new UserGetFriendList());
        Ask(new UserSendFriendAp { post_data = { friend = [new() { id = id }] } });
        Ask(new UserGetFriendAp());
        Ask(new UserDeleteFriend { post_data = { friend_id = id } }).response_data.friend.GetFriendsWithoutMe().ShouldBeEmpty();
    }

    void Leave()
    {
        Ask(new UserDisconnectPf());
        Ask(new UserDeleteUser());
    }
}
