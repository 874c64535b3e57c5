namespace GameServer;

using System.Security.Cryptography;

/// <summary>Makes and deletes accounts.</summary>
static class Accounts
{
    // No letters or digits that look alike: players read these codes to each other.
    const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    static readonly string[] deletions =
    [
        "DELETE FROM device WHERE player = $1",
        "DELETE FROM takeover WHERE player = $1",
        "DELETE FROM friend WHERE player = $1 OR other = $1",
        "DELETE FROM friend_request WHERE sender = $1 OR receiver = $1",
        "DELETE FROM friend_gift WHERE sender = $1 OR receiver = $1",
        "DELETE FROM ranking WHERE player = $1",
        "DELETE FROM card_like WHERE player = $1",
        "DELETE FROM part WHERE player = $1",
        "DELETE FROM story_value WHERE player = $1",
        "DELETE FROM reply WHERE player = $1",
        "DELETE FROM townsperson WHERE player = $1",
        "DELETE FROM player WHERE id = $1",
    ];

    /// <summary>A condition on the rows of players: townspeople have accounts too.</summary>
    public const string IsReal = "id NOT IN (SELECT player FROM townsperson)";

    public static List<int> RealPlayers(Database database) =>
        database.All($"SELECT id FROM player WHERE {IsReal}", row => row.GetInt32(0));

    public static string NewCode(int length) => RandomNumberGenerator.GetString(CodeLetters, length);

    /// <summary>Makes the account of a device; the call then acts for its player.</summary>
    public static void Create(Call call, string device)
    {
        call.Player = Insert(call.Database, call.Now);
        call.Database.Run("UPDATE device SET player = $1 WHERE auth = $2", call.Player.Id, device);
        Takeovers.Create(call, call.Player.Id);
    }

    /// <summary>An account that owns nothing and belongs to no device.</summary>
    public static Player Insert(Database database, DateTimeOffset now)
    {
        var code = NewCode(9);
        database.Run("INSERT INTO player (friend_code, created, last_login) VALUES ($1, $2, $2)", code, now.UtcTicks);
        var player = new Player(database, database.One<int>("SELECT last_insert_rowid()"));
        var user = player.Get<User>();
        user.id = player.Id;
        user.friend_code = code;
        user.create_datetime = Wire.Date(now);
        user.max_friend = 50;
        user.max_friend_ap = 30;
        user.set_frame_collection_id = Profile.NoFrame;
        return player;
    }

    public static long LastLogin(Call call, int player) =>
        call.Database.One<long>("SELECT last_login FROM player WHERE id = $1", player);

    /// <summary>Friends read how long ago that was.</summary>
    public static void WasHere(Call call, int player, DateTimeOffset time) =>
        call.Database.Run("UPDATE player SET last_login = max(last_login, $1) WHERE id = $2", time.UtcTicks, player);

    /// <summary>Everything about the player goes, also from the lists of friends.</summary>
    public static void Delete(Database database, int player)
    {
        foreach (var statement in deletions)
            database.Run(statement, player);
    }
}
