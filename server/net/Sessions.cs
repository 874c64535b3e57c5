namespace GameServer;

using System.Security.Cryptography;
using System.Text;

/// <summary>Who is calling. An account has one session; a later login ends the earlier one.</summary>
static class Sessions
{
    public const int CodeLength = 48;

    public static Player Find(Call call)
    {
        var session = call.Header.session_id;
        var player = session == "" ? null : call.Database.One<int?>("SELECT id FROM player WHERE session = $1", Hash(session));
        if (player == null || player != call.Header.player_id)
            throw new Refusal(AppStatus.SessionExpired, "unknown session");
        return new Player(call.Database, player.Value);
    }

    public static bool IsOpen(Database database, string session) =>
        database.One<int?>("SELECT id FROM player WHERE session = $1", Hash(session)) != null;

    public static string Open(Database database, int player)
    {
        var session = NewCode();
        database.Run("UPDATE player SET session = $1 WHERE id = $2", Hash(session), player);
        Replies.Forget(database, player);
        return session;
    }

    public static string NewCode() => RandomNumberGenerator.GetHexString(CodeLength, lowercase: true);

    /// <summary>Codes are long and random, so a plain hash hides them well enough in the file.</summary>
    public static string Hash(string code) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(code)));
}
