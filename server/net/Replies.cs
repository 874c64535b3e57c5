namespace GameServer;

using System.IO.Compression;

/// <summary>
/// First answers of calls that changed something. A client that heard no answer sends the call again under the same
/// counter; acting twice would draw or pay twice.
/// </summary>
static class Replies
{
    const int Kept = 100;

    /// <summary>Bytes of packed answers for each player, several times what the usual hundred need.</summary>
    const int MostBytes = 500_000;

    /// <summary>Null for a new call. One older than all answers kept is refused: somebody may have recorded it.</summary>
    public static byte[]? Find(Call call)
    {
        if (call.Header.request_counter == 0)
            return null;
        var last = call.Database.One<int>("SELECT max(counter) FROM reply WHERE player = $1", call.Player.Id);
        if (call.Header.request_counter < last - Kept)
            throw new Refusal(AppStatus.RequestDuplicate, $"call {call.Header.request_counter} comes after {last}");
        var packed = call.Database.One<byte[]>(
            "SELECT answer FROM reply WHERE player = $1 AND counter = $2 AND path = $3",
            call.Player.Id,
            call.Header.request_counter,
            call.Path
        );
        return packed is [] ? throw new Refusal(AppStatus.RequestDuplicate, "its answer is no longer kept") : Unpack(packed);
    }

    public static void Keep(Call call, byte[] answer)
    {
        if (call.Header.request_counter == 0)
            return;
        var packed = Pack(answer);
        call.Database.Run(
            "INSERT INTO reply VALUES ($1, $2, $3, $4)",
            call.Player.Id,
            call.Header.request_counter,
            call.Path,
            packed
        );
        call.Database.Run(
            "DELETE FROM reply WHERE player = $1 AND counter < $2",
            call.Player.Id,
            call.Header.request_counter - Kept
        );
        // Only large answers, or many under one counter, can come to more.
        var underOneCounter = call.Database.One<int>(
            "SELECT count(*) FROM reply WHERE player = $1 AND counter = $2",
            call.Player.Id,
            call.Header.request_counter
        );
        if (packed.Length > MostBytes / Kept || underOneCounter > 1)
            EmptyOldest(call);
    }

    /// <summary>Their rows stay, so that the calls are not carried out again.</summary>
    static void EmptyOldest(Call call) =>
        call.Database.Run(
            """
            UPDATE reply SET answer = x'' WHERE player = $1 AND counter IN (
                SELECT counter FROM (
                    SELECT counter, sum(octet_length(answer)) OVER (ORDER BY counter DESC) AS bytes FROM reply WHERE player = $1)
                WHERE bytes > $2)
            AND answer <> x''
            """,
            call.Player.Id,
            MostBytes
        );

    static byte[] Pack(byte[] answer)
    {
        const int fastest = 1,
            window = 18;
        var packed = new byte[BrotliEncoder.GetMaxCompressedLength(answer.Length)];
        return BrotliEncoder.TryCompress(answer, packed, out var length, fastest, window)
            ? packed[..length]
            : throw new InvalidOperationException("an answer cannot be packed");
    }

    static byte[]? Unpack(byte[]? packed)
    {
        if (packed == null)
            return null;
        using var answer = new MemoryStream();
        using var reader = new BrotliStream(new MemoryStream(packed), CompressionMode.Decompress);
        reader.CopyTo(answer);
        return answer.ToArray();
    }

    /// <summary>A new session counts from one again.</summary>
    public static void Forget(Database database, int player) => database.Run("DELETE FROM reply WHERE player = $1", player);
}
