/*
 * Builds the JSON bytes of an answer as one flat object in which each record stands under a key
 * taken from its type. The overloads differ in what they supply and end in the private Write,
 * which puts status and header first, then the version fields, then the answer's records. For a
 * call, the rows it touched are first added to the answer, and the header is made from call and
 * answer together. Tables that are already JSON text are spliced in at the end without being
 * parsed.
 */
namespace GameServer;

using System.Text.Json;

/// <summary>Writes answers: the common header, then the answer's own records.</summary>
static class Envelope
{
    /// <summary>An answer that carries nothing but its status.</summary>
    public static byte[] Write(Game game, AppStatus status) => Write(game, status, game.Clock.Now, [], []);

    /// <summary>An answer that is the same for every player.</summary>
    public static byte[] Write(Game game, Answer answer) => Write(game, AppStatus.Success, game.Clock.Now, [], answer);

    /// <summary>
    /// An outdated client still gets header and records in full; only the status differs. Without
    /// tables an empty span is passed, so nothing is spliced.
    /// </summary>
    public static byte[] Write(Call call, Answer answer)
    {
        // Must come before Header, which looks at what the answer already holds, and before the
        // records are written.
        AddChanges(call, answer);
        return Write(
            call.Game,
            IsOutdated(call) ? AppStatus.MetaMismatch : AppStatus.Success,
            call.Now,
            Header(call, answer),
            answer,
            answer.Tables == null ? default : answer.Tables.Whole
        );
    }

    public static byte[] Write(Game game, ReadOnlySpan<byte> tables) =>
        Write(game, AppStatus.Success, game.Clock.Now, [], [], tables);

    /// <summary>A client in the middle of play holds other tables than ours: it fetches them, then goes on.</summary>
    static bool IsOutdated(Call call) =>
        call.Player != null
        && !call.Path.StartsWith("meta/", StringComparison.Ordinal)
        && call.Header.cdn_version is { Length: > 0 } held
        && held != call.Game.Tables.Version;

    /// <summary>What the header of every answer tells a player who is logged in.</summary>
    static Answer Header(Call call, Answer answer)
    {
        // The empty header makes the private Write fall back to the bare server time, so nothing
        // here asks for the data of a missing or deleted player.
        if (call.Player == null || call.Path == "user/DeleteUser")
            return [];
        var header = new Answer
        {
            new ApiResponseBase.ServerTime
            {
                base_time = Wire.Date(call.Now),
                full_time = Wire.Date(Ap.FullAt(call)),
                login_base_time = Wire.Date(Today.Of(call).End),
            },
        };
        if (call.Path is "info/getHomeData" or "quest/endPart" or "quest/endBattle")
            header.Add(Talks.Incoming(call));
        if (Talks.Version(call) is > 0 and var version)
            header.Add(new ApiResponseBase.Talks { version = version });
        // Left out when the answer brings the user itself, so that the player's rows are not sent
        // twice.
        if (!answer.Has<Response.User>() && !Routes.Open.Contains(call.Path) && call.Player.Changed<User>() is { } user)
            header.Add(new ApiResponseBase.Player { list = user.Record().list });
        if (call.Notices.Count > 0 && !Routes.Open.Contains(call.Path) && Tutorials.IsPrologueOver(call))
            header.Add(
                new ApiResponseBase.NoticeToast
                {
                    list = [.. call.Notices.Select(type => new ApiResponseBase.NoticeToast.List { type = (int)type })],
                }
            );
        return header;
    }

    /// <summary>
    /// Rows that the call has changed. Most answers carry them, so they are added here and no handler can forget one.
    /// </summary>
    static void AddChanges(Call call, Answer answer)
    {
        if (call.Player is not { } player || Routes.Open.Contains(call.Path))
            return;
        // Takes the record as a function, so it is built only when something changed and the
        // answer has none of that type. A record that the handler added itself therefore wins.
        void Add<T>(int changes, Func<T> record)
            where T : ResponseBase
        {
            if (changes > 0 && !answer.Has<T>())
                answer.Add(record());
        }
        if (player.Peek<Items>() is { } items)
            Add(items.Touched.Count, items.Changes);
        if (player.Peek<Fragments>() is { } fragments)
            Add(fragments.Touched.Count, fragments.Changes);
        // Both kinds share one list of touched cards, so each is counted apart: two characters and
        // no memory add the character record alone.
        if (player.Peek<Cards>() is { } cards)
        {
            Add(cards.Touched.Count(card => card.type == (int)CardType.Character), () => Cards.Characters(cards.Touched));
            Add(cards.Touched.Count(card => card.type == (int)CardType.Memory), () => Cards.Memories(cards.Touched));
        }
        if (player.Peek<Bonds>() is { } bonds)
            Add(bonds.Touched.Count, bonds.Changes);
        if (player.Peek<Wardrobe>() is { } wardrobe)
            Add(wardrobe.Touched.Count, () => wardrobe.Record(call.Game));
        // The fixed 1 stands for a change, so these paths carry the user even when nothing in it
        // was touched.
        if (call.Path is "quest/endBattle" or "quest/quickBattle")
            Add(1, player.Get<User>().Record);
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
            Add(new() { new ApiResponseBase.ApiStatus { api_status = (int)status } });
            Add(header.Any() ? header : new() { new ApiResponseBase.ServerTime { base_time = Wire.Date(now) } });
            writer.WriteString(nameof(ApiResponseBase.cdn_version), game.Tables.Version);
            // Files are told apart by the content version; the separate list of file hashes stays off.
            writer.WriteString(nameof(ApiResponseBase.api_asset_version), Wire.Date(DateTimeOffset.UnixEpoch));
            writer.WriteNumber(nameof(ApiResponseBase.api_asset_valid), 0);
            writer.WriteNumber(nameof(ApiResponseBase.version_id), game.Options.ProtocolVersion);
            Add(answer);
            writer.WriteEndObject();

            void Add(Answer records)
            {
                foreach (var record in records)
                {
                    // Key and fields both follow the runtime type. Two records of one type would
                    // repeat a key in the object.
                    writer.WritePropertyName(Wire.KeyOf(record.GetType()));
                    JsonSerializer.Serialize(writer, record, record.GetType(), Wire.Json);
                }
            }
        });
        // The closing brace is cut off and put back after the tables, which must therefore be bare
        // members without braces of their own: {"x":1} and "a":[] become {"x":1,"a":[]}. The comma
        // is right because status and versions always stand before it.
        return tables.Length == 0 ? text.ToArray() : [.. text[..^1], (byte)',', .. tables, (byte)'}'];
    }
}
