namespace Tests.Client;

using KITRA.Adv.Data;
using KITRA.App;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;

/// <summary>Rules that the records carry themselves.</summary>
public sealed class RecordTests : StoreStage
{
    [Fact]
    public void A_date_is_read_in_utc_and_a_period_ends_at_its_end()
    {
        "2024-01-01 12:00:00 +09:00".ToDateTime().ShouldBe(new DateTime(2024, 1, 1, 3, 0, 0, DateTimeKind.Utc));
        var end = "2024-01-01 12:00:00 +00:00";
        (
            Period.IsOpen("", end, end.ToDateTime()),
            Period.IsOpen(end, "", end.ToDateTime()),
            Period.IsOpen("", "", default)
        ).ShouldBe((false, true, true));
        new WeekQuestMap().IsBoost(default).ShouldBeFalse();
    }

    [Theory]
    [InlineData(0, 1, 1)] // the current one is unread
    [InlineData(1, 1, 1)] // it was left in the middle
    [InlineData(2, 1, 2)] // it was read: the next one
    [InlineData(2, 3, 3)] // the last one was read
    public void A_chat_room_knows_what_is_next(int status, int current, int next)
    {
        var room = new Chat.TimelineList
        {
            status = status,
            current_collection_id = current,
            chat = [new() { id = 3, sort_no = 3 }, new() { id = 1, sort_no = 1 }, new() { id = 2, sort_no = 2 }],
        };
        room.GetCurrent()!.id.ShouldBe(next);
        room.NextChat();
        room.current_collection_id.ShouldBe(Math.Min(next + 1, 3));
    }

    [Fact]
    public void A_room_left_in_a_later_chat_counts_the_unread_ones_before_it_too() =>
        new Chat.TimelineList
        {
            status = 1,
            current_collection_id = 3,
            chat = [new() { id = 1, is_clear = 1 }, new() { id = 2 }, new() { id = 3 }],
        }
            .GetUnreadNum()
            .ShouldBe(2);

    [Fact]
    public void A_chat_that_comes_before_those_already_read_counts_alone() =>
        new Chat.TimelineList { current_collection_id = 1, chat = [new() { id = 1 }, new() { id = 2, is_clear = 1 }] }
            .GetUnreadNum()
            .ShouldBe(1);

    [Theory]
    [InlineData("3 一@One\u001F\\nTwo@@three@二@둘", "Two@three")]
    [InlineData("3 一", "")]
    [InlineData("3 ", "")]
    [InlineData("hello world", "")]
    public void A_chat_shows_its_last_line_in_the_players_language(string message, string shown)
    {
        SaveData.Instance.userData.LanguageId = LanguageId.English;
        MasterChat.List.GetChatMessage(message, true).ShouldBe(shown);
    }

    [Fact]
    public void Characters_call_the_player_by_a_name_that_grows_with_their_bond()
    {
        CallName.Read("x\ty\n3\t100\tB\t0\tA\\n\n3\t300\tC\n4\tno\tD");
        new[] { -5, 50, 100, 299, 300 }.Select(lp => CallName.Get(3, lp)).ShouldBe(["A", "A", "B", "B", "C"]);
        (CallName.Get(4, 0), CallName.Get(5, 0)).ShouldBe(("", ""));
        CallName.Clear();
    }

    [Fact]
    public void Draws_left_count_ten_draws_as_one()
    {
        ResponseCache.MetaGetData = new()
        {
            master_gacha =
            {
                list =
                [
                    new()
                    {
                        mode =
                        [
                            new()
                            {
                                mode_id = 1,
                                mode_type = 2,
                                max_count = 2,
                            },
                            new() { mode_id = 2, mode_type = 1 },
                        ],
                    },
                ],
            },
        };
        static bool Left(int id, int count) => new Gacha.List.TypeGacha.Mode { id = id, count = count }.IsRemaining;
        (Left(1, 19), Left(1, 20), Left(2, 999), Left(3, 0)).ShouldBe((true, false, true, false));
    }

    [Fact]
    public void Level_curves_sort_themselves_and_end_at_the_top()
    {
        var curve = new MasterPlayerLv
        {
            list = [new() { lv = 3, need_exp = 30 }, new() { lv = 1, need_exp = 10 }, new() { lv = 2, need_exp = 20 }],
        };
        new[] { 0, 9, 10, 59, 1000 }.Select(rp => curve.GetByRp(rp)!.lv).ShouldBe([1, 1, 2, 3, 3]);
        (curve.TryGetRankDifferenceRp(3, 35, out var rest), rest, curve.TryGetRankDifferenceRp(3, 25, out _)).ShouldBe(
            (true, 5, false)
        );
    }

    [Fact]
    public void A_base_address_that_cannot_be_called_is_ignored()
    {
        ServerConfig.SetApiUrl(" http://127.0.0.1:1/x ");
        ServerConfig.SetApiUrl("");
        ServerConfig.SetApiUrl("file:///etc/passwd");
        ServerConfig.ApiUrl.ShouldBe("http://127.0.0.1:1/x/");
    }
}
