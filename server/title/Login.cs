namespace GameServer;

/// <summary>Opens a session and brings the account's starting state; the first login makes the account.</summary>
static class Login
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["user/login"] = Enter;
        routes["user/setConfig"] = SetConfig;
        routes["user/getConfig"] = call => new() { ["user_config"] = call.Player.Get<UserConfig>().Record };
    }

    static Answer Enter(Call call)
    {
        var database = call.Database;
        var auth = Sessions.Hash(call.Text("auth_code"));
        if (database.One<string>("SELECT term FROM device WHERE auth = $1", auth) != Sessions.Hash(call.Text("term_id")))
            throw new Refusal(Status.UserRecreate, "unknown device");

        var player = database.One<int?>("SELECT player FROM device WHERE auth = $1", auth);
        var isNew = player == null;
        player ??= Accounts.Create(call, auth);
        database.Run("UPDATE player SET last_login = $1 WHERE id = $2", call.Now.UtcTicks, player);
        call.Player = new Player(database, player.Value);
        var config = call.Player.Get<UserConfig>();
        config.Take(call, "config");

        var answer = new Answer
        {
            ["login"] = new { is_created = isNew ? 1 : 0, id = player },
            ["user_config"] = config.Record,
            ["tutorial"] = call.Player.Get<Tutorials>().Record,
            ["session"] = new { id = Sessions.Open(database, player.Value) },
            ["border_time"] = new { border_h = 4, border_m = 0 },
            ["user"] = Wire.List(call.Player.Get<User>()),
        };
        call.Player.Save();
        return answer;
    }

    static Answer SetConfig(Call call)
    {
        call.Player.Get<UserConfig>().Take(call, "config");
        return [];
    }
}
