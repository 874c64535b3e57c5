namespace GameServer;

/// <summary>Opens a session and brings the account's starting state; the first login makes the account.</summary>
static class Login
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["user/login"] = Enter;
        routes["user/setConfig"] = SetConfig;
        routes["user/getConfig"] = call => new() { call.Player.Get<UserConfig>().Record() };
    }

    static Answer Enter(Call call)
    {
        var request = call.Read<UserLoginRequest>();
        var database = call.Database;
        var auth = Sessions.Hash(request.auth_code);
        if (database.One<string>("SELECT term FROM device WHERE auth = $1", auth) != Sessions.Hash(request.term_id))
            throw new Refusal(AppStatus.UserRecreate, "unknown device");

        var known = database.One<int?>("SELECT player FROM device WHERE auth = $1", auth);
        if (known == null)
            Accounts.Create(call, auth);
        else
            call.Player = new Player(database, known.Value);
        var player = call.Player;
        player.Get<UserConfig>().Take(request.config);
        player.Get<Today>().SetClock(request.now, request.timezone);
        // Only now are the player's language and game day known.
        if (known == null)
            Starter.Equip(call);
        Starter.Complete(call);
        Terms.AskAnew(call);
        player.Get<User>().previous_login = Wire.Date(Accounts.LastLogin(call, player.Id));
        Days.Begin(call);
        // Later calls note it only when they change something, and some players just look in.
        Accounts.WasHere(call, player.Id, call.Now);
        player.Get<Wardrobe>().IsNews = false;
        return new()
        {
            new Response.Login { is_created = known == null ? 1 : 0, id = player.Id },
            player.Get<UserConfig>().Record(),
            player.Get<Tutorials>().Record(),
            new Session { id = Sessions.Open(database, player.Id) },
            ServerSettings.Record(call),
            Today.Border,
            player.Get<User>().Record(),
            Takeovers.Record(call),
            player.Get<Wardrobe>().Record(call.Game),
            Reminders(call),
        };
    }

    static LocalNotification Reminders(Call call) =>
        new()
        {
            list =
            [
                .. call
                    .Game.Rules.Get<List<Reminder>>("notification")
                    .Select(reminder => new LocalNotification.List
                    {
                        id = reminder.id,
                        type = reminder.type,
                        day_count = reminder.day_count,
                        title = reminder.title.For(call),
                        message = reminder.message.For(call),
                        release_datetime = Wire.Date(call.Now.AddDays(reminder.day_count)),
                    }),
            ],
        };

    /// <summary>What the device tells a player who stays away, from the file notification.json.</summary>
    sealed class Reminder
    {
        public int id,
            type,
            day_count;
        public Words title = new(),
            message = new();
    }

    /// <summary>What the login told in the player's words comes again, as the language may have changed.</summary>
    static Answer SetConfig(Call call)
    {
        call.Player.Get<UserConfig>().Take(call.Read<UserSetConfigRequest>().config);
        return new() { ServerSettings.Record(call), Reminders(call) };
    }
}
