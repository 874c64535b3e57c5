namespace Tests.Client;

using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using Hunt = KITRA.Network.Response.ReleaseEvent.List.Hunt;
using Mode = KITRA.Network.Response.Gacha.List.TypeGacha.Mode;

/// <summary>Events, gachas, shops, and the notices that they raise.</summary>
public class OfferStoreTests : StoreStage
{
    const int Points = 13;

    public OfferStoreTests() =>
        Master = new()
        {
            master_event =
            {
                list =
                [
                    new()
                    {
                        id = 7,
                        code = "e7",
                        type = 1,
                    },
                    new() { id = 8, type = 6 },
                    new() { id = 9, type = 4 },
                ],
            },
            master_event_item = { list = [new() { item_id = Points, event_id = 7 }] },
            master_item = { list = [new() { item_id = Points, item_type = 13 }, new() { item_id = 300, item_type = 12 }] },
            master_gacha =
            {
                list =
                [
                    new()
                    {
                        gacha_id = 1,
                        gacha_type = 3,
                        mode = [new() { mode_id = 11 }, new() { mode_id = 12, max_count = 3 }],
                    },
                    new()
                    {
                        gacha_id = 2,
                        gacha_type = 2,
                        mode = [new() { mode_id = 21 }],
                    },
                    new()
                    {
                        gacha_id = 3,
                        gacha_type = 1,
                        mode = [new() { mode_id = 31 }],
                    },
                ],
            },
        };

    static EventDataManager.EventData Event(int id, double start, double end, Hunt? hunt = null)
    {
        new ReleaseEvent
        {
            list =
            [
                new()
                {
                    id = id,
                    start = At(start),
                    end = At(end),
                    is_hunt = 1,
                    hunt = hunt ?? new(),
                    ranking =
                    {
                        rank = 15,
                        list =
                        [
                            new(),
                            new()
                            {
                                no = 1,
                                rank_top = 1,
                                rank_bottom = 10,
                            },
                            new()
                            {
                                no = 2,
                                rank_top = 11,
                                rank_bottom = 50,
                            },
                        ],
                    },
                },
            ],
        }.Cache();
        return EventDataManager.GetByEventID(id)!;
    }

    static void Own(int item, int count) => ItemDataManager.Set(new() { list = [new() { id = item, free_count = count }] });

    static Hunt.Reward Page(int no, params int[] needs) =>
        new()
        {
            page_no = no,
            page_reward =
            [
                .. needs.Select(need => new Hunt.Reward.PageReward { hunt_event_reward_id = need, need_point = need }),
            ],
        };

    [Theory, InlineData(13, 14, 1), InlineData(12, 13, 2), InlineData(11, 12, 3)]
    public void An_event_runs_from_its_start_up_to_its_end(double start, double end, int status) =>
        Event(7, start, end).EventStatus.ShouldBe(status);

    [Fact]
    public void The_race_of_an_event_counts_points_rates_rewards_and_ranks()
    {
        var race = Event(
            7,
            11,
            48,
            new()
            {
                special_rate = 150,
                boost = { boost_rate = 120 },
                reward = [Page(1, 100, 200), Page(2, 300)],
            }
        );
        (race.AllHantRate, race.HantSpecialRate, race.HantLimitedTimeRate).ShouldBe((1.7f, 1.5f, 1.2f));
        (race.GetNowRankNo, race.IsJoining, race.RankingList!.Length).ShouldBe((-1, false, 2)); // without a point there is no rank

        Own(Points, 250);
        (race.GetNowRankNo, race.IsJoining, race.CanGetHantRewardNum(1), race.AllCanGetHantRewardNum).ShouldBe((2, true, 2, 2));
        foreach (var reward in race.CanGetAllHantReward!)
            EventDataManager.SetHantItemIsGet(7, reward.page_no, reward.reward_id, true);
        (race.CanGetAllHantReward, race.IsComplete).ShouldBe((null, false));
        EventDataManager.SetHantItemIsGet(7, 2, 300, true);
        race.IsComplete.ShouldBeTrue();

        new BattleResult
        {
            list = [new() { reward = [new() { id = Points, count = 3 }, new() { id = 300, count = 9 }] }],
        }.Cache();
        race.Data!.hunt.point.ShouldBe(3);
    }

    [Fact]
    public void The_next_reward_leads_from_page_to_page()
    {
        Master.master_item.list = [.. Master.master_item.list!, new() { item_id = 5, title = "Lantern oil" }];
        Master.master_chara_card.list =
        [
            new()
            {
                card_id = 1005,
                card_name = "Evening",
                event_id = 7,
            },
        ];
        var race = Event(
            7,
            11,
            48,
            new()
            {
                reward = [Page(1, 100, 200), Page(2, 300, 400)],
                reward_card = [new() { card_id = 1005, card_type = 1 }, new() { card_id = 1005, card_type = 1 }, new()],
            }
        );
        race.Data!.title = "Festival";
        race.Data.hunt.reward[1].page_reward[0].reward_item = [new() { item_id = 5, count = 3 }];
        (race.NowNextHantRewardData!.getRewardRequirePoint, race.NowPageNo).ShouldBe((100, 1));
        Own(Points, 250);
        var next = race.NowNextHantRewardData!;
        (next.getRewardRequirePoint, next.rewardName, next.getCount, race.NowPageNo).ShouldBe((300, "Lantern oil", 3, 2));
        Own(Points, 999);
        (race.NowNextHantRewardData!.rewardNum, race.GetNextHantRewardData(1)!.rewardNum, race.GetNextHantRewardData(3)).ShouldBe(
            (1, 1, null)
        );
        race.AllHantRewards_CardDatas.Select(x => (x.chara!.master_charaCard!.card_name, x.missionName))
            .ShouldBe([("Evening", "Festival")]);
    }

    [Fact]
    public void Events_on_their_last_day_are_announced_once()
    {
        FinishTutorials();
        Event(7, 11, 36.001);
        Event(8, 13, 14);
        Event(9, 11, 14); // of a kind that is never announced
        FrameLoop.Run(1);
        Notices.ShouldBe("");
        FrameLoop.Run(60 * 5);
        Notices.ShouldBe("EventLast:7:0");
        SaveData.Instance.noticeMng.datas.Clear();
        Event(7, 11, 36.001);
        FrameLoop.Run(10);
        Notices.ShouldBe("");

        // Nor after the game's next start, but when it runs again.
        KITRA.Notice.EventNoticeManager.Reset();
        Event(7, 11, 36.001);
        FrameLoop.Run(10);
        Notices.ShouldBe("");
        Event(7, 11, 99);
        FrameLoop.Run(1);
        Event(7, 11, 36);
        FrameLoop.Run(1);
        Notices.ShouldBe("EventLast:7:0");
    }

    static void Offer(params (int Gacha, Mode Mode)[] offers) =>
        new Gacha
        {
            list =
            [
                new()
                {
                    type_gacha =
                    [
                        .. offers.Select(x => new Gacha.List.TypeGacha
                        {
                            id = x.Gacha,
                            is_display = 1,
                            mode = [x.Mode],
                        }),
                    ],
                },
            ],
        }.Cache();

    [Fact]
    public void Free_draws_are_announced_whenever_a_new_one_comes()
    {
        FinishTutorials();
        Mode free =
                new()
                {
                    id = 11,
                    free_type = 1,
                    is_valid = 1,
                },
            used = new() { id = 11, free_type = 1 };
        Offer(
            (1, free),
            (
                2,
                new()
                {
                    id = 21,
                    free_type = 1,
                    is_valid = 1,
                }
            ),
            (
                3,
                new()
                {
                    id = 31,
                    free_type = 1,
                    is_valid = 1,
                }
            )
        );
        GachaDataManager.GetFreeGachaCount(out var count);
        GachaDataManager.GetQuestTutorialFreeGachaCount(out var early);
        (count, early, GachaDataManager.Get(3, false)!.GachaId).ShouldBe((2, 1, 3));

        FrameLoop.Run(2);
        Notices.ShouldBe("FreeGacha:1:0"); // one for all of a frame
        SaveData.Instance.noticeMng.datas.Clear();
        Offer((1, used));
        FrameLoop.Run(2);
        Offer((1, free));
        FrameLoop.Run(2);
        Notices.ShouldBe("FreeGacha:1:0");
        GachaDataManager.Get(2, true).ShouldBeNull();

        // The next free draw of a gacha that is gone by then.
        SaveData.Instance.noticeMng.datas.Clear();
        Offer(
            (1, used),
            (
                2,
                new()
                {
                    id = 21,
                    free_type = 2,
                    end = After(30),
                }
            )
        );
        Offer((1, used));
        Pass(60);
        Notices.ShouldBe("");

        // A number of free letters is told once, and not as a free draw besides.
        Offer((1, used));
        FrameLoop.Run(1);
        SaveData.Instance.noticeMng.datas.Clear();
        OfferCounted(isView: 0);
        FrameLoop.Run(3);
        (Notices, GachaDataManager.HasCountedFree, NetworkManager.ExistQueue<KITRA.Network.Api.GachaView>()).ShouldBe(
            ("CountGacha:1:3", true, true)
        );

        // Nor after the game's next start.
        KITRA.Notice.GachaNoticeManager.Reset();
        SaveData.Instance.noticeMng.datas.Clear();
        OfferCounted(isView: 1);
        FrameLoop.Run(3);
        Notices.ShouldBe("");

        // One promise for badge, notice and button, which ends with its time.
        Pass(3700);
        GachaDataManager.GetFreeGachaCount(out var late);
        (late, GachaDataManager.HasCountedFree).ShouldBe((0, false));

        static void OfferCounted(int isView) =>
            Offer(
                (
                    1,
                    new()
                    {
                        id = 12,
                        free_type = 3,
                        is_valid = 1,
                        is_view = isView,
                        close = At(13),
                    }
                )
            );
    }

    [Theory]
    [InlineData(25, 2, 2, 10, 5)]
    [InlineData(30, 2, 3, 10, 2, 10, 5)] // what is left must be more than the price just paid
    [InlineData(35, 3, 3, 15, 5, 10, 2)]
    [InlineData(95, 2, 9, 10, 2)]
    [InlineData(35, 0, 0, 0, 5)]
    public void Points_buy_from_the_cheapest_box_first(int points, int draws, int withRefills, params int[] pricesAndStocks)
    {
        var boxes = pricesAndStocks.Chunk(2).Select((x, at) => (Id: at + 1, Price: x[0], Stock: x[1])).ToArray();
        Master.master_box_gacha.list =
        [
            .. boxes.Select(x => new MasterBoxGacha.List
            {
                box_gacha_id = x.Id,
                is_loop = 1,
                cost = [new() { need_count = x.Price }],
                box = [new() { box_id = 1, reward = [new() { reward_id = 1, max_count = x.Stock }] }],
            }),
        ];
        BoxGachaDataManager.Set(
            7,
            new()
            {
                point = points,
                list =
                [
                    .. boxes.Select(x => new BoxGacha.List
                    {
                        box_gacha_id = x.Id,
                        box_id = 1,
                        box = [new() { box_id = 1, reward = [new() { reward_id = 1 }] }],
                    }),
                ],
            }
        );
        // An event that says nothing of its boxes leaves them alone.
        Event(7, 11, 13);
        BoxGachaDataManager.Get(7)!.GetExecutableCount().ShouldBe(draws);
        BoxGachaDataManager.Get(7)!.GetPayableCount().ShouldBe(withRefills);
    }

    [Fact]
    public void Shops_remember_and_sales_are_replaced()
    {
        Master.master_sale.list =
        [
            new()
            {
                sale_id = 5,
                sale_type = 1,
                lineup = [new() { lineup_id = 21 }],
            },
            new() { sale_id = 6, sale_type = 6 },
        ];
        static void Open(int type, params Shop.List.Lineup[] lineup) =>
            new Shop
            {
                list =
                [
                    new()
                    {
                        id = 2,
                        shop_type = type,
                        lineup = lineup,
                    },
                ],
            }.Cache();
        ShopDataManager.GetSubscriptionFreeStatus().ShouldBe((int)SubscriptionFreeStatus.After);
        Open(
            2,
            new()
            {
                id = 20,
                is_new = 1,
                is_display = 1,
                close = At(12),
            },
            new() { id = 21 }
        );
        ShopDataManager.IsExistNewLineup().ShouldBeFalse();
        Open(
            2,
            new Shop.List.Lineup
            {
                id = 21,
                is_new = 1,
                is_display = 1,
                close = At(13),
            }
        );
        (ShopDataManager.IsExistNewLineup(), ShopDataManager.GetLineup(20)!.LineupId).ShouldBe((true, 20));

        new Sale { list = [new() { sale_id = 5, close = At(12) }] }.Cache();
        var sale = SaleDataManager.Get(5)!;
        (SaleDataManager.ExistsTimeLimitSales(21), SaleDataManager.ExistsTimeLimitSales(20)).ShouldBe((true, false));
        new Sale().Cache();
        (sale.SaleId, SaleDataManager.ExistsTimeLimitSales(21), GuerillaSaleDataManager.Get(6)).ShouldBe((-1, false, null));
        new GuerillaSale { list = [new() { sale_id = 6 }] }.Cache();
        (GuerillaSaleDataManager.Get(6)!.Count, GuerillaSaleDataManager.Get(1)!.Count).ShouldBe((1, 0));
    }
}
