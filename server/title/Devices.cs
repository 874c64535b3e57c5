namespace GameServer;

/// <summary>Small reports of the device, and the end of an account.</summary>
static class Devices
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["user/setDeviceToken"] = _ => []; // nothing is pushed from here
        routes["user/import"] = _ => [];
        routes["user/share"] = call =>
        {
            Missions.Count(call, Deed.Share);
            return [];
        };
        routes["user/disconnectPf"] = call =>
        {
            call.Database.Run("DELETE FROM device WHERE player = $1", call.Player.Id);
            return [];
        };
        routes["user/getDebugUser"] = GetDebugUser;
        routes["user/DeleteUser"] = Delete;
    }

    /// <inheritdoc cref="HostOptions.OwnersCodes"/>
    public static void LetOwnerIn(Database database, IReadOnlyList<(string AuthCode, string TermId)> codes)
    {
        bool IsKnown(string auth) => database.One<int>("SELECT count(*) FROM device WHERE auth = $1", Sessions.Hash(auth)) > 0;
        if (codes is not [.., var (newAuth, newTerm)] || codes.Any(code => IsKnown(code.AuthCode)))
            return;
        if (Accounts.RealPlayers(database) is [var only])
            database.Run(
                "INSERT INTO device (auth, term, uuid, player) VALUES ($1, $2, '', $3)",
                Sessions.Hash(newAuth),
                Sessions.Hash(newTerm),
                only
            );
    }

    /// <summary>The accounts of this device, for those who can prove that they hold its codes.</summary>
    static Answer GetDebugUser(Call call)
    {
        var request = call.Read<UserGetDebugUserRequest>();
        var accounts = call.Database.All(
            "SELECT player.id, player.created FROM device JOIN player ON player.id = device.player WHERE auth = $1 AND term = $2",
            row => new DebugUser.List { id = row.GetInt32(0), create_datetime = Wire.Date(row.GetInt64(1)) },
            Sessions.Hash(request.auth_code),
            Sessions.Hash(request.term_id)
        );
        return new() { new DebugUser { list = [.. accounts] } };
    }

    static Answer Delete(Call call)
    {
        Accounts.Delete(call.Database, call.Player.Id);
        call.Player.Forget();
        return [];
    }
}
