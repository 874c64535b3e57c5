namespace Tests.Client;

using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using Shouldly;
using Tests.Server;

public partial class EveryEndpointTests
{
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
        var answer = story.select[1].id;
        Ask(
            new ScenarioEnd
            {
                post_data =
                {
                    scenario_id = id,
                    progress = 9,
                    select = [new() { select_id = answer }],
                },
            }
        )
            .response_data.scenario_save.list![0]
            .select[1]
            .is_select.ShouldBe(1);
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
            var paid = new SignedReceipt($"{Me}", gems.product_id, $"t{gems.lineup_id}");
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
        var joined = new SignedReceipt($"{Me}", season.product_id, "s") { PaidUntil = clock.Now.AddDays(7) };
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
        Ask(new ShopSubscriptionRestore { post_data = { receipt = joined.Data, signature = joined.Signature } });
        Ask(new ShopSelect { post_data = { lineup = [new() { lineup_id = season.lineup_id }] } });
        Ask(new ShopSupply { post_data = { type = 2, quantity = 10 } });
    }

    void Draw()
    {
        // The client marks free letters as seen when it gives notice of them: here that has happened before.
        const int eventBoard = 6;
        Ask(new GachaView { post_data = { gacha_id = eventBoard } });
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

        Ask(new GachaViewBox { post_data = { event_id = past } });
        // Drawers can be left once their special letter is drawn. If that is their last one, the next follow by themselves.
        var drawers = Master.master_box_gacha.list!.SelectMany(gacha => gacha.box).ToDictionary(box => box.box_id);
        BoxGachaResult drawn;
        int current;
        do
        {
            current = Ask(new GachaGetBoxList { post_data = { event_id = past } }).response_data.box_gacha.box_id;
            drawn = Ask(new GachaBuyBox { post_data = { box_id = current, count = 1 } }).response_data.box_gacha_result;
        } while (drawn.is_finish == 1 || !drawers[current].GetReward(drawn.list![0].reward_id)!.IsSpecial);
        Ask(new GachaResetBox { post_data = { box_id = current } });
    }

    void ChangeProfile()
    {
        Ask(new SystemNgWordCheck { post_data = { word = "Mira" } }).response_data.ng_check.is_ok.ShouldBe(1);
        Ask(new UserSetUserName { post_data = { name = "Mira" } });
        Ask(new UserSetUserIntroduction { post_data = { introduction = "Good evening" } });
        var icons = Ask(new UserGetIconList()).response_data.icon;
        Ask(new UserSetIcon { post_data = { collection_id = icons.list!.First(x => x.is_get == 1).id } });
        Ask(new UserSetIconFrame { post_data = { collection_id = 80000 } });
        SpeakJapanese();
        Ask(new UserSetConfig { post_data = { config = [new() { id = 3, value = 0 }] } });
        Ask(new UserGetConfig()).response_data.user_config.Get((ConfigTypeId)3).ShouldBe(0);
        Ask(new UserGetDebugUser());
        Ask(new UserViewTerm());
        Ask(new UserUpdateTakeoverPassword { post_data = { password = "lantern" } });
        var signIn = new string('a', 64);
        Ask(new UserUpdateTakeoverCode { post_data = { takeover_type = 2, takeover_code = signIn } });
        Ask(new UserGetTakeoverCodeOther { post_data = { takeover_type = 2, takeover_code = signIn } })
            .response_data.takeover_status.status.ShouldBe(1);
        Ask(new UserInputTakeoverCode { post_data = { takeover_type = 2, takeover_code = signIn } })
            .response_data.takeover_user.id.ShouldBe(Me);
    }

    /// <summary>What the device will show while the game is away changes with the language, as do the words that invite a friend.</summary>
    void SpeakJapanese()
    {
        static string[] Words() =>
            [
                ResponseCache.UserLogin!.local_notification.list![0].message,
                ServerSettingManager.GetTextValue(ServerSettingType.DefaultShare),
            ];
        void Choose(LanguageId language) =>
            Ask(
                new UserSetConfig { post_data = { config = [new() { id = (int)ConfigTypeId.Language, value = (int)language }] } }
            );

        Choose(LanguageId.English);
        var english = Words();
        Choose(LanguageId.Japanese);
        Words().Intersect(english).ShouldBeEmpty();
        Choose(LanguageId.English);
        Words().ShouldBe(english);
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
        // The button stays lit for just as many gifts as the server takes.
        var lit = 0;
        for (var friends = Ask(new UserGetFriendList()).response_data.friend; lit < 9 && friends.CanSendApAll(); lit++)
            friends = Send();
        Send();
        ((int)(await other.Do("character/getPhone"))["friend_status"]!["can_get_ap"]!).ShouldBe(lit);
        KITRA.Network.Response.Friend Send() =>
            Ask(new UserSendFriendAp { post_data = { friend = [new() { id = id }] } }).response_data.friend;
        Ask(new UserGetFriendAp());
        Ask(new UserDeleteFriend { post_data = { friend_id = id } }).response_data.friend.GetFriendsWithoutMe().ShouldBeEmpty();
    }

    void Leave()
    {
        Ask(new UserDisconnectPf());
        Ask(new UserDeleteUser());
    }
}
