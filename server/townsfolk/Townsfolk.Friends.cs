namespace GameServer;

// They are suggested as friends, ask, accept and send AP.
static partial class Townsfolk
{
    const int Suggestions = 10;

    /// <summary>Nobody asks a player who already has this many friends and requests.</summary>
    const int EnoughCompany = 8;

    /// <summary>On a first evening there is enough to look at without strangers.</summary>
    const int KnownFromLevel = 2;

    static readonly TimeSpan answerTime = TimeSpan.FromMinutes(1);

    /// <summary>Some of those who are nothing to the player yet, and others at the next look.</summary>
    public static List<int> Strangers(Call call)
    {
        var people = All(call.Database).Select(person => person.Id).ToArray();
        // Luck of its own: looking round for friends must not change what the next letter brings.
        new Random((int)call.Now.ToUnixTimeSeconds()).Shuffle(people);
        return [.. people.Where(id => Friends.With(call, id) == Friendship.None).Take(Suggestions)];
    }

    /// <summary>Does what they would have done for this player since the last look.</summary>
    public static void Visit(Call call)
    {
        if (!call.Game.Options.Townsfolk || !Tutorials.IsPrologueOver(call))
            return;
        Play(call);
        AcceptRequests(call);
        var today = Today.Of(call);
        if (today["townsfolk"] != 0)
            return;
        today["townsfolk"] = 1;
        call.Database.Run(
            """
            INSERT OR IGNORE INTO friend_gift
            SELECT other, friend.player, $2, 0 FROM friend JOIN townsperson ON townsperson.player = other JOIN player ON id = other
            WHERE friend.player = $1 AND last_login > $3
            """,
            call.Player.Id,
            today.Day,
            call.Now.AddDays(-1).UtcTicks
        );
        var asking = call.Database.One<int>("SELECT count(*) FROM friend_request WHERE receiver = $1", call.Player.Id);
        if (
            call.Player.Get<User>().level >= KnownFromLevel
            && Friends.Of(call).Count + asking < EnoughCompany
            && Strangers(call) is [.., var stranger]
        )
        {
            call.Database.Run("INSERT INTO friend_request VALUES ($1, $2, $3, 0)", stranger, call.Player.Id, call.Now.UtcTicks);
            Accounts.WasHere(call, stranger, call.Now);
        }
        // They take what they are sent at once.
        call.Database.Run(
            "DELETE FROM friend_gift WHERE sender = $1 AND day < $2 AND receiver IN (SELECT player FROM townsperson)",
            call.Player.Id,
            today.Day
        );
    }

    /// <summary>The friends that a profile starts with.</summary>
    public static void Introduce(Call call, int count)
    {
        foreach (var id in Strangers(call).Take(count))
            Friends.Befriend(call, id);
    }

    static void AcceptRequests(Call call)
    {
        var asked = call.Database.All(
            "SELECT receiver FROM friend_request JOIN townsperson ON player = receiver WHERE sender = $1 AND sent <= $2",
            row => row.GetInt32(0),
            call.Player.Id,
            (call.Now - answerTime).UtcTicks
        );
        foreach (var id in asked)
            if (!Friends.IsFull(call, call.Player))
            {
                Friends.Befriend(call, id);
                Accounts.WasHere(call, id, call.Now);
            }
    }
}
