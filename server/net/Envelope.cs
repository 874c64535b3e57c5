using System.Text.Json;

namespace GameServer;

/// <summary>Writes answers: the common header, then the answer's own records.</summary>
static class Envelope
{
    /// <summary>An answer that carries nothing but its status.</summary>
    public static byte[] Write(Game game, AppStatus status) => Write(game, status, game.Clock.Now, [], []);

    /// <summary>An answer that is the same for every player.</summary>
    public static byte[] Write(Game game, Answer answer) => Write(game, AppStatus.Success, game.Clock.Now, [], answer);

    public static byte[] Write(Call call, Answer answer)
    {
        AddChanges(call, answer);
        return Write(
            call.Game,
            IsOutdated(call) ? AppStatus.MetaMismatch : AppStatus.Success,
            call.Now,
            Header(call),
            answer,
            answer.Tables == null ? default : answer.Tables.Whole
        );
    }

    public static byte[] Write(Game game, ReadOnlySpan<byte> tables) =>
        Write(game, AppStatus.Success, game.Clock.Now, [], [], tables);

    /// <summary>A client in the middle of play holds older tables than ours: it fetches them, then goes on.</summary>
    static bool IsOutdated(Call call) =>
        call.Player != null
        && !call.Path.StartsWith("meta/", StringComparison.Ordinal)
        && call.Text("cdn_version") is { Length: > 0 } held
        && string.CompareOrdinal(held, call.Game.Tables.Version) < 0;

    /// <summary>What the header of every answer tells a player who is logged in.</summary>
    static Answer Header(Call call)
    {
        if (call.Player == null || call.Path == "user/DeleteUser")
            return [];
        var header = new Answer
        {
            ["server_time"] = new
            {
                base_time = Wire.Date(call.Now),
                full_time = Wire.Date(Ap.FullAt(call)),
                login_base_time = Wire.Date(Today.Of(call).End),
            },
        };
        if (call.Path is "info/getHomeData" or "quest/endPart" or "quest/endBattle")
            header["call_collection"] = Talks.Incoming(call);
        if (call.Notices.Count > 0 && !Routes.Open.Contains(call.Path) && Tutorials.IsPrologueOver(call))
            header["notice_toast"] = Wire.List(call.Notices.Select(type => new { type = (int)type }));
        return header;
    }

    /// <summary>
    /// Rows that the call has changed. Most answers carry them, so they are added here and no handler can forget one.
    /// </summary>
    static void AddChanges(Call call, Answer answer)
    {
        if (call.Player is not { } player || Routes.Open.Contains(call.Path))
            return;
        void Add(string key, Func<IEnumerable<object>> rows)
        {
            if (!answer.ContainsKey(key) && rows().ToList() is { Count: > 0 } list)
                answer[key] = new { list };
        }
        if (player.Peek<Items>() is { } items)
            Add("item", () => items.Touched.Order().Select(id => items.Owned[id]));
        if (player.Peek<Fragments>() is { } fragments)
            Add("fragment", () => fragments.Touched);
        if (player.Peek<Cards>() is { } cards)
        {
            Add("chara_card", () => cards.Touched.Where(card => card.type == CardType.Character).Select(card => card.row));
            Add("memory_card", () => cards.Touched.Where(card => card.type == CardType.Memory).Select(card => card.row));
        }
        if (player.Peek<Bonds>() is { } bonds)
            Add("character", () => bonds.Touched.Order().Select(id => bonds[id]));
        if (!answer.ContainsKey("collection") && player.Peek<Wardrobe>() is { Touched.Count: > 0 } wardrobe)
            answer["collection"] = wardrobe.Record(call.Game);
        if (call.Path is "quest/endBattle" or "quest/quickBattle")
            answer.TryAdd("user", Wire.List(player.Get<User>()));
    }

    static byte[] Write(
        Game game,
        AppStatus status,
        DateTimeOffset now,
        Answer header,
        Answer answer,
        ReadOnlySpan<byte> tables = default
    )
    {
        var text = Wire.Write(writer =>
        {
            writer.WriteStartObject();
            Record(writer, "api_status", new { api_status = (int)status });
            if (!header.ContainsKey("server_time"))
                Record(writer, "server_time", new { base_time = Wire.Date(now) });
            foreach (var (key, record) in header)
                Record(writer, key, record);
            writer.WriteString("cdn_version", game.Tables.Version);
            // Files are told apart by the content version; the separate list of file hashes stays off.
            writer.WriteString("api_asset_version", Wire.Date(DateTimeOffset.UnixEpoch));
            writer.WriteNumber("api_asset_valid", 0);
            foreach (var (key, record) in answer)
                Record(writer, key, record);
            writer.WriteEndObject();
        });
        return tables.Length == 0 ? text.ToArray() : [.. text[..^1], (byte)',', .. tables, (byte)'}'];
    }

    static void Record(Utf8JsonWriter writer, string key, object record)
    {
        writer.WritePropertyName(key);
        JsonSerializer.Serialize(writer, record, record.GetType(), Wire.Json);
    }
}
