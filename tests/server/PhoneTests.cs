namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network.Response;
using Shouldly;
using Xunit;

/// <summary>What the history of calls tells when it is fetched anew.</summary>
public sealed class PhoneTests() : PlayerTests("played", new(2027, 1, 14, 3, 0, 0, TimeSpan.Zero))
{
    async Task<JsonArray> History() => (await Client.Do("character/getPhone"))["phone"]!["history_list"]!.AsArray();

    [Fact]
    public async Task A_call_is_new_until_it_is_answered_and_open_until_it_is_heard_to_the_end()
    {
        var id = (int)(await History())[0]!["id"]!;
        var scenario_id = Host.game.Tables.Get<MasterPhone.List>(id).scenario_id;
        async Task<(int, int)> State()
        {
            var row = (await History()).Single(call => (int)call!["id"]! == id)!;
            return ((int)row["status"]!, (int)row["is_clear"]!);
        }

        (await State()).ShouldBe((0, 0));
        await Client.Do("scenario/start", new { scenario_id });
        (await State()).ShouldBe((0, 0));
        var left = await Client.Do("scenario/break", new { scenario_id, progress = 3 });
        (await State()).ShouldBe((1, 0));
        var heard = await Client.Do("scenario/end", new { scenario_id });
        (await State()).ShouldBe((2, 1));
        // Which tells the client that its list is old.
        ((int)heard["talks"]!["version"]!).ShouldBeGreaterThan((int)left["talks"]!["version"]!);
    }

    [Fact]
    public async Task A_call_goes_right_below_those_that_wait_when_it_is_first_heard()
    {
        int[] ids = [.. (await History()).Select(call => (int)call!["id"]!)];
        foreach (var id in new[] { ids[0], ids[1], ids[0] })
            await Client.Do("scenario/end", new { Host.game.Tables.Get<MasterPhone.List>(id).scenario_id });
        var heard = (await History()).SkipWhile(call => (int)call!["is_clear"]! == 0);
        heard.Take(2).Select(call => (int)call!["id"]!).ShouldBe([ids[1], ids[0]]);
    }

    [Fact]
    public async Task People_who_want_to_call_at_the_same_time_ring_one_after_another()
    {
        async Task<(int Id, TimeSpan Wait)[]> Incoming() =>
            [
                .. from row in (await Client.Do("info/getHomeData"))["call_collection"]!["list"]!.AsArray()
                let id = (int)row["collection_id"]!
                where Host.game.Tables.Find<MasterPhone.List>(id) != null
                select (id, Wire.Date((string?)row["release_datetime"])!.Value - Host.game.Clock.Now),
            ];
        foreach (var story in Host.game.Tables.All<MasterScenario.List>())
        foreach (var point in StoryRules.Of(Host.game, story.scenario_id).Where(point => point.kind == PointKind.Lp))
            await Client.Send("scenario/lpPoint", new { lp_point_id = point.id, character_id = 1 + point.id / 1000 % 3 });
        var calls = await Incoming();
        var minutes = calls.Select(one => one.Wait.TotalMinutes).ToArray();
        minutes.ShouldBe([.. minutes.Select((_, i) => i * 20.0)]);
        int PersonOf(int phone) => Host.game.Tables.Get<MasterPhone.List>(phone).character_id;
        var people = calls.Select(one => PersonOf(one.Id)).Distinct().ToList();
        people.Count.ShouldBeGreaterThan(1);
        calls.Take(people.Count).Select(one => PersonOf(one.Id)).ShouldBe(people, "nobody rings again before the others have");

        Clock.Now += TimeSpan.FromHours(1);
        await Client.Do("character/selectCollection", new { collection_id = calls[0].Id });
        Clock.Now += TimeSpan.FromMinutes(5);
        (await Incoming())[0].ShouldBe((calls[1].Id, TimeSpan.FromMinutes(15)));

        // Whoever has just had a visit rings after the others.
        Clock.Now += TimeSpan.FromHours(1);
        var host = PersonOf(calls[1].Id);
        await Client.Do("character/setCharacter", new { character_id = host });
        var suggestion_id = (int)(await Client.Do("info/getHomeData"))["start_suggestion"]!["id"]!;
        await Client.Do("suggestion/start", new { suggestion_id });
        for (var touch = 0; touch < 3; touch++)
            await Client.Do("suggestion/touch", new { suggestion_id, ll = 0 });
        var after = await Incoming();
        (PersonOf(after[0].Id) == host, PersonOf(after[^1].Id) == host).ShouldBe((false, true));
        after[^1].Wait.ShouldBeGreaterThanOrEqualTo(TimeSpan.FromMinutes(20));
        // Until then it does not stand among the calls either, as if it had been missed.
        async Task<bool> IsListed() => (await History()).Any(call => (int)call!["id"]! == after[^1].Id);
        (await IsListed()).ShouldBeFalse();
        Clock.Now += TimeSpan.FromMinutes(20);
        (await IsListed()).ShouldBeTrue();
    }

    async Task<JsonArray> Rooms() => (await Client.Do("character/getChat"))["chat"]!["timeline_list"]!.AsArray();

    [Fact]
    public async Task A_chat_that_was_read_is_listed_with_its_last_entry()
    {
        var chat = Host.game.Tables.Get<MasterChat.List>((int)(await Rooms())[0]!["chat"]![0]!["id"]!);
        async Task<string> ListedAfter(string last_message)
        {
            await Client.Do("scenario/end", new { chat.scenario_id, last_message });
            return (string)(await Rooms()).Single(room => (int)room!["id"]! == chat.room_id)!["last_message"]!;
        }

        var inFourLanguages = $$"""{"type":1,"charaId":2,"message":"{{new string('あ', 450)}}"}""";
        (await ListedAfter(inFourLanguages)).ShouldBe(inFourLanguages);
        // As earlier versions have stored it.
        (await ListedAfter(inFourLanguages[..200])).ShouldBe(chat.last_message);
    }

    [Fact]
    public async Task A_room_with_something_unread_stands_above_those_that_are_read()
    {
        var last = (await Rooms())[^1]!;
        var others = (await Rooms()).SkipLast(1).SelectMany(room => room!["chat"]!.AsArray());
        var scenario = others.Select(chat => new { Host.game.Tables.Get<MasterChat.List>((int)chat!["id"]!).scenario_id });
        await Client.Do("scenario/skip", new { scenario });
        ((int)(await Rooms())[0]!["id"]!).ShouldBe((int)last["id"]!);
    }

    [Fact]
    public async Task A_chat_left_in_the_middle_stands_on_top()
    {
        var last = (await Rooms())[^1]!;
        var scenario_id = Host.game.Tables.Get<MasterChat.List>((int)last["chat"]![0]!["id"]!).scenario_id;
        await Client.Do("scenario/start", new { scenario_id });
        await Client.Do("scenario/break", new { scenario_id, progress = 3 });
        ((int)(await Rooms())[0]!["id"]!).ShouldBe((int)last["id"]!);
    }

    [Fact]
    public async Task The_room_with_the_newest_chat_stands_on_top_and_the_others_keep_their_order()
    {
        async Task<List<(int Room, int Chats)>> Listed() =>
            [.. (await Rooms()).Select(room => ((int)room!["id"]!, room["chat"]!.AsArray().Count))];
        var before = await Listed();
        for (var evening = 1; evening <= 4; evening++)
        {
            Clock.Now = Clock.Now.AddDays(1);
            var now = await Listed();
            var grown = now.Except(before).ToList();
            grown.ShouldNotBeEmpty();
            var others = before.Select(room => room.Room).Except(grown.Select(room => room.Room));
            now.Select(room => room.Room).ShouldBe([.. grown.Select(room => room.Room), .. others]);
            before = now;
        }
    }

    [Fact]
    public async Task Mark_all_read_reaches_only_the_chats_that_have_come()
    {
        async Task<List<JsonNode?>> Chats() =>
            [
                .. (await Client.Do("character/getChat"))["chat"]!["history_list"]!
                    .AsArray()
                    .SelectMany(room => room!["chat"]!.AsArray()),
            ];
        var before = await Chats();
        before.ShouldContain(chat => (int)chat!["is_get"]! == 0);
        var every = Host.game.Tables.All<MasterChat.List>().Select(chat => new { chat.scenario_id });
        await Client.Do("scenario/skip", new { scenario = every });
        (await Chats()).ShouldAllBe(chat => (int)chat!["is_clear"]! == (int)chat["is_get"]!);
        (await Chats()).Count(chat => (int)chat!["is_get"]! == 1).ShouldBe(before.Count(chat => (int)chat!["is_get"]! == 1));

        async Task<int[]> PassedOver() =>
            [
                .. from room in await Rooms()
                from chat in room["chat"]!.AsArray()
                where (int)chat["is_skip"]! == 1
                select (int)chat["id"]!,
            ];
        var passed = await PassedOver();
        var chat = Host.game.Tables.Get<MasterChat.List>(passed[1]);
        await Client.Do("scenario/end", new { chat.scenario_id, is_memory = 1 });
        (await PassedOver()).ShouldBe(passed.Except([chat.collection_id]), "that one was opened among the past chats");
    }
}

/// <summary>The messenger of a player to whom all chats have come.</summary>
public sealed class FullRoomsTests() : PlayerTests("veteran", new(2027, 1, 14, 3, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task A_room_goes_on_with_the_chat_that_came_after_later_ones_were_read_and_then_stands_at_its_end()
    {
        const int troupe = 8;
        async Task<JsonNode> Room() =>
            (await Client.Do("character/getChat"))["chat"]!["timeline_list"]!
                .AsArray()
                .Single(room => (int)room!["id"]! == troupe)!;
        async Task<int> ChatAfterReading(IEnumerable<int> chats)
        {
            foreach (var id in chats)
                await Client.Do("scenario/end", new { Host.game.Tables.Get<MasterChat.List>(id).scenario_id });
            return (int)(await Room())["current_collection_id"]!;
        }

        int[] chats = [.. (await Room())["chat"]!.AsArray().Select(chat => (int)chat!["id"]!)];
        (await ChatAfterReading(chats.Skip(1))).ShouldBe(chats[0]);
        (await ChatAfterReading(chats.Take(1))).ShouldBe(chats[^1]);
    }
}
