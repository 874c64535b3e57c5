namespace Tests.Client;

using System.Text;
using System.Text.Json;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using Shouldly;
using Tests.Server;
using Xunit;
using Call = KITRA.Network.Api.Base;
using Node = KITRA.Network.Response.MasterQuest.List.Chapter.Mode.Part;

/// <summary>A player does all there is to do, with the game's own tables: every call is accepted, and the stores hold what it answered.</summary>
public partial class EveryEndpointTests : ClientStage
{
    readonly TestClock clock = new() { Now = new(2026, 1, 23, 10, 0, 0, TimeSpan.Zero) };
    readonly StoreMirror mirror = new();
    readonly HashSet<Type> asked = [];

    /// <summary>Calls that count as reading, but answer something else the second time.</summary>
    readonly SortedSet<string> givingOnce = [];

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
            { "every": [ { "kind": "select", "code": "sel1", "cost": 10 }, { "kind": "select", "code": "sel2" },
                { "kind": "lp", "code": "lp1", "lp": 10 },
                { "kind": "photo", "code": "photo1", "cost": 10 }, { "kind": "movie", "code": "movie1", "cost": 10 } ] }
            """
        );
    }

    static MetaGetData.ResponseData Master => ResponseCache.MetaGetData!;
    static int Me => UserManager.GetCurrentUser()!.id;

    /// <summary>Sends a call that the server must accept, and looks into the stores.</summary>
    T Ask<T>(T api)
        where T : Call, new()
    {
        asked.Add(typeof(T));
        api.IsNoRetry = true;
        api.IsSkipMaintenanceAndAppUpdate = true;
        Send(api).Status.ShouldBe(Status.Success, $"{api.ApiPath} {api.PostToJson()}: {api.Response?.api_status.api_status}");
        using var json = AnswerOf(api);
        mirror.Compare(api.ApiPath, json.RootElement, api.Response!.GetType());
        if (api.OnlyReads)
        {
            var again = new T();
            again.PostFromJson(api.PostToJson());
            using var second = AnswerOf(Send(again));
            if (Records(second) != Records(json))
                givingOnce.Add(api.ApiPath);
        }
        return api;
    }

    static JsonDocument AnswerOf(Call api) =>
        JsonDocument.Parse(Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(NetworkManager.ApiTripleDesKey, api.RawDatas!)));

    /// <summary>What an answer tells beside its header, which has the time.</summary>
    static string Records(JsonDocument answer) =>
        string.Join('\n', answer.RootElement.EnumerateObject().Where(x => typeof(ApiResponseBase).GetField(x.Name) == null));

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
        mirror.Differences.Take(20).ShouldBeEmpty();
        mirror.Unknown.ShouldBeEmpty();
        mirror.Unseen.ShouldBeEmpty();
        givingOnce.ShouldBeEmpty("The game may send a call again that only reads, as Protocol.reading says of these.");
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
                        .. PresentDataManager
                            .GetsByUnGetPresent()
                            .Select(x => new InfoGetPresentRequest.Present { present_id = x.ID }),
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
                                    (x, no) => new QuestSetTeamRequest.Slot { no = no + 1, card_id = x.id }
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
                            .list!.Where(x =>
                                ResponseCache.MetaGetData!.GetMission(x.mission_id)!.mission_type != (int)MissionType.Panel
                            )
                            .SelectMany(x => x.order)
                            .Where(x => x.mission_status == 1)
                            .Select(x => new InfoReceiveMissionRequest.Mission { mission_order_id = x.order_id }),
                    ],
                },
            }
        )
            .response_data.mission_result.list.ShouldNotBeEmpty();
        Ask(new InfoReceiveMissionTimeLimit());
    }
}
