namespace GameServer;

/// <summary>
/// First answers of calls that changed something. A client that heard no answer sends the call again under the same
/// counter; acting twice would draw or pay twice.
/// </summary>
static class Replies
{
    const int Kept = 100;

    /// <summary>Null for a new call. One older than all answers kept is refused: somebody may have recorded it.</summary>
    public static byte[]? Find(Call call)
    {
        if (call.Header.request_counter == 0)
            return null;
        var last = call.Database.One<int>("SELECT max(counter) FROM reply WHERE player = $1", call.Player.Id);
        if (call.Header.request_counter < last - Kept)
            throw new Refusal(AppStatus.RequestDuplicate, $"call {call.Header.request_counter} comes after {last}");
        return call.Database.One<byte[]>(
            "SELECT answer FROM reply WHERE player = $1 AND counter = $2 AND path = $3",
            call.Player.Id,
            call.Header.request_counter,
            call.Path
        );
    }

    public static void Keep(Call call, byte[] answer)
    {
        if (call.Header.request_counter == 0)
            return;
        call.Database.Run(
            "INSERT INTO reply VALUES ($1, $2, $3, $4)",
            call.Player.Id,
            call.Header.request_counter,
            call.Path,
            answer
        );
        call.Database.Run(
            "DELETE FROM reply WHERE player = $1 AND counter < $2",
            call.Player.Id,
            call.Header.request_counter - Kept
        );
    }

    /// <summary>A new session counts from one again.</summary>
    public static void Forget(Database database, int player) => database.Run("DELETE FROM reply WHERE player = $1", player);
}
