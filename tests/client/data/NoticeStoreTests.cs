namespace Tests.Client;

using KITRA.App;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;

/// <summary>Presents, news, popups and toasts.</summary>
public class NoticeStoreTests : StoreStage
{
    [Fact]
    public void A_present_can_be_received_until_its_limit_and_only_once()
    {
        const int Piece = 300,
            Card = 1005;
        Master = new()
        {
            master_item = { list = [new() { item_id = Piece, item_type = (int)ItemType.CardFragment }] },
            master_fragment = { list = [new() { item_id = Piece, card_id = Card }] },
            master_collection = { list = [new() { collection_id = 9, card_id = Card }, new() { collection_id = 10 }] },
        };
        new Present
        {
            list =
            [
                new()
                {
                    id = 1,
                    card_id = 7,
                    card_type = 1,
                },
                new()
                {
                    id = 2,
                    limit_time = At(12),
                    reward_collection = [new() { collection_id = 10 }],
                },
                new()
                {
                    id = 3,
                    limit_time = At(12.1),
                    reward_item = [new() { item_id = Piece, count = 1 }],
                },
                new() { id = 4, reward_item = [new() { item_id = 999 }] }, // unknown to the game
                new()
                {
                    id = 5,
                    card_id = 7,
                    card_type = 1,
                    is_get = 1,
                },
            ],
        }.Cache();
        PresentDataManager.GetsByUnGetPresent().Select(x => x.ID).ShouldBe([1, 3]);
        const int hoursOfACentury = 100 * 365 * 24;
        GameTimer.SettingServerBaseTime(At(hoursOfACentury));
        PresentDataManager.GetsByUnGetPresent().Select(x => x.ID).ShouldBe([1], "without a limit it waits for ever");
        GameTimer.SettingServerBaseTime(At(12));
        (PresentDataManager.IsHavePresent(9), PresentDataManager.IsHavePresent(10)).ShouldBe((true, false));
        PresentDataManager.ReceivedPresents([.. PresentDataManager.GetsByUnGetPresent()]);
        new Present().Cache(); // an answer without a list changes nothing
        (
            PresentDataManager.GetsByUnGetPresent().Count,
            PresentDataManager.GetByID(3)!.IsGet,
            PresentDataManager.IsHavePresent(9)
        ).ShouldBe((0, 1, false));
    }

    [Fact]
    public void News_come_latest_first_and_are_read_one_by_one()
    {
        new Info
        {
            list =
            [
                new()
                {
                    id = 1,
                    sent_time = At(9),
                    is_new = 1,
                },
                new() { id = 2, sent_time = At(10) },
                new() { id = 3, sent_time = At(9) },
            ],
            url =
            [
                new()
                {
                    id = 1,
                    sort_no = 2,
                    is_new = 1,
                },
                new() { id = 8, sort_no = 1 },
            ],
        }.Cache();
        InfoDataManager.InfoDatas.Select(x => x.ID).ShouldBe([2, 3, 1]);
        InfoDataManager.UrlDatas.Select(x => x.id).ShouldBe([8, 1]);
        InfoDataManager.ViewInfo(1);
        (InfoDataManager.IsUnreadInfo, InfoDataManager.InfoDatas[2].IsNew).ShouldBe((true, false));
    }

    [Fact]
    public void Popups_and_talks_wait_while_home_refreshes_and_keep_to_their_time()
    {
        Popup popups = new()
        {
            list =
            [
                new()
                {
                    id = 1,
                    is_pop = 1,
                    start = At(12),
                },
                new()
                {
                    id = 2,
                    is_pop = 1,
                    end = At(12),
                },
                new() { id = 3, movie_start_msec = 1999 },
            ],
        };
        PromotionTalk talks = new()
        {
            list =
            [
                new() { movie_id = 12, release_datetime = At(11) },
                new() { scenario_id = 5, release_datetime = At(12) },
                new() { event_id = 7, is_icon_valid = 1 },
            ],
        };
        PopupDataManager.IsNoCache = true;
        PromotionTalkManager.IsNoCache = true;
        popups.Cache();
        talks.Cache();
        (PopupDataManager.GetPopupByAutoPopups(), PromotionTalkManager.GetUnViewPromotionTalks()).ShouldBe((null, null));

        PopupDataManager.IsNoCache = false;
        PromotionTalkManager.IsNoCache = false;
        popups.Cache();
        talks.Cache();
        PopupDataManager.GetPopupByAutoPopups()!.Select(x => x.PopupID).ShouldBe([1]);
        PopupDataManager.Get(3)!.MovieStartSec.ShouldBe(1);
        PromotionTalkManager.GetUnViewPromotionTalks()!.Select(x => x.MovieId).ShouldBe([12]); // the other one begins a moment later
        PromotionTalkManager.ViewMovie(12);
        (
            PromotionTalkManager.GetUnViewPromotionTalks()!.Count,
            PromotionTalkManager.IsUnViewPromotionTalk(),
            PromotionTalkManager.GetUnViewEventPromotionTalk(7) != null
        ).ShouldBe((0, true, true));
        new PromotionTalk().Cache();
        new Popup().Cache();
        (PopupDataManager.Get(1), PromotionTalkManager.IsUnViewPromotionTalk()).ShouldBe((null, true));
    }

    [Fact]
    public void A_video_is_the_first_thing_on_arrival_or_left_out()
    {
        PromotionTalk.List[] scenes = [new() { scenario_id = 5 }, new() { scenario_id = 6 }];
        new PromotionTalk { list = [.. scenes, new() { movie_id = 12 }] }.Cache();
        var first = PromotionTalkManager.TakeNext();
        first!.ScenarioID.ShouldBe(5);
        PromotionTalkManager.ViewScenario(first.ScenarioID);
        PromotionTalkManager.TakeNext()!.ScenarioID.ShouldBe(6);
        PromotionTalkManager.ViewScenario(6);
        PromotionTalkManager.TakeNext().ShouldBeNull();
    }

    static ToastSchedule.List Plan(int id, int group, double due, double limit = 48) =>
        new()
        {
            id = id,
            grouping_no = group,
            notice_time = At(due),
            limit_time = At(limit),
        };

    static Toast.List Sent(int id, int isValid = 1) =>
        new()
        {
            type = (int)ToastType.Cms,
            id = id,
            is_valid = isValid,
        };

    [Fact]
    public void A_read_announcement_takes_the_older_ones_of_its_group_along()
    {
        List<ToastSchedule.List> plans = [Plan(1, 4, 9), Plan(2, 4, 10), Plan(3, 4, 11), Plan(4, 0, 8), Plan(5, 0, 7, limit: 12)];
        List<Toast.List> toasts =
        [
            Sent(3),
            Sent(1),
            Sent(2, isValid: 0),
            Sent(4),
            Sent(5),
            Sent(77),
            new()
            {
                type = 5,
                is_valid = 1,
                send_time = At(10.5),
            },
        ];
        ToastDataManager.RemoveReadedNotice(toasts, plans);
        plans.Select(x => x.id).ShouldBe([3, 4]);
        ToastDataManager.SortNoticeListByNoticeTime(toasts, plans).Select(x => x.id).ShouldBe([4, 0, 3]);
    }

    [Fact]
    public void Of_the_due_plans_of_a_group_the_latest_stays()
    {
        List<ToastSchedule.List> plans = [Plan(1, 2, 8), Plan(2, 2, 9), Plan(3, 2, 13), Plan(4, 0, 7), Plan(5, 0, 6)];
        ToastDataManager.RemoveScheduleByGrouping(plans).Select(x => x.id).ShouldBe([5, 4, 2, 3]);
    }

    [Fact]
    public void An_answer_raises_each_kind_of_notice_once()
    {
        NoticeToastManager.ReceiveData(new() { list = [new() { type = 5 }, new() { type = 5 }, new() { type = 2 }] });
        Notices.ShouldBe("Chat:0:0 Card:0:0");
    }
}
