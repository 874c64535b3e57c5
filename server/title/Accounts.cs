using System.Security.Cryptography;

namespace GameServer;

/// <summary>Makes accounts.</summary>
static class Accounts
{
    // No letters or digits that look alike: friends read these codes to each other.
    const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    public static int Create(Call call, string device)
    {
        var code = RandomNumberGenerator.GetString(CodeLetters, 9);
        call.Database.Run("INSERT INTO player (friend_code, created, last_login) VALUES ($1, $2, $2)",
            code, call.Now.UtcTicks);
        var id = call.Database.One<int>("SELECT last_insert_rowid()");
        call.Database.Run("UPDATE device SET player = $1 WHERE auth = $2", id, device);

        var player = new Player(call.Database, id);
        var user = player.Get<User>();
        user.id = id;
        user.friend_code = code;
        user.create_datetime = Wire.Date(call.Now);
        player.Save();
        return id;
    }
}
