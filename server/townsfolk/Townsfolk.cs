namespace GameServer;

/// <summary>
/// Made-up townspeople, so that a lone player has rivals and friends. Each has an ordinary account that nobody can log in to;
/// what they do is worked out when a player looks.
/// </summary>
static partial class Townsfolk
{
    sealed class Person
    {
        public Words name = new(),
            introduction = new();
    }

    /// <summary>Every portrait a profile can show, and every frame around it, of which the first is none.</summary>
    sealed class Portraits(Tables tables)
    {
        public List<MasterCollection.List> Icons { get; } = Of(tables, CollectionType.Icon);
        public List<MasterCollection.List> Frames { get; } = Of(tables, CollectionType.Frame);

        static List<MasterCollection.List> Of(Tables tables, CollectionType type) =>
            tables.All<MasterCollection.List>().FindAll(entry => entry.Type == type);
    }

    static List<Person> People(Game game) => game.Rules.Get<List<Person>>("townsfolk");

    static List<(int Id, int No)> All(Database database) =>
        database.All("SELECT player, no FROM townsperson ORDER BY no", row => (row.GetInt32(0), row.GetInt32(1)));

    public static int Count(Database database) => database.One<int>("SELECT count(*) FROM townsperson");

    /// <summary>How many of so many people like a card: from few to nearly all of them.</summary>
    public static int LikesOf(int card, int people) =>
        Enumerable.Range(0, people).Count(no => Keenness(no * 13 + card) < 0.1 + 0.8 * Keenness(card * 7));

    /// <summary>How keenly a person plays, from 0 to 1; steps of the golden ratio spread the values evenly.</summary>
    static double Keenness(int no) => (no + 1) * 0.618033988749895 % 1;

    /// <summary>Makes the accounts that are missing, or removes them all from a server that wants none.</summary>
    public static void MoveIn(Game game, Database database)
    {
        var present = All(database);
        if (!game.Options.Townsfolk)
        {
            foreach (var (id, _) in present)
                Accounts.Delete(database, id);
            return;
        }
        for (var no = present.Count; no < Math.Max(People(game).Count, game.Options.Crowd); no++)
        {
            var player = Accounts.Insert(database, LastVisit(no, game.Clock.Now));
            database.Run("INSERT INTO townsperson VALUES ($1, $2)", player.Id, no);
            var user = player.Get<User>();
            user.level = 3 + (int)(Keenness(no) * 45);
            user.max_friend = int.MaxValue;
            player.Save();
        }
    }

    /// <summary>What others see of a player; a townsperson's words are in the caller's language.</summary>
    public static User Face(Call call, int id)
    {
        var user = new Player(call.Database, id).Look<User>();
        if (NoOf(call, id) is { } no && People(call.Game) is [_, ..] people)
        {
            var (generation, index) = Math.DivRem(no, people.Count);
            var person = people[index];
            user.name = generation == 0 ? person.name.For(call) : $"{person.name.For(call)} {generation + 1}";
            user.introduction = person.introduction.For(call);
            var portraits = call.Game.Remember(() => new Portraits(call.Game.Tables));
            if (portraits.Icons is [_, ..] icons)
                user.set_icon_collection_id = icons[(int)(Keenness(no * 22) * icons.Count)].collection_id;
            // One in three has no frame yet, and one in six is a VIP.
            if (portraits.Frames is [_, ..] frames)
                user.set_frame_collection_id = frames[(int)(Math.Pow(Keenness(no * 9), 2) * frames.Count)].collection_id;
            user.is_vip = Keenness(no * 5) > 5 / 6.0 ? 1 : 0;
        }
        return user;
    }

    /// <summary>A townsperson owns no cards, but claims a troupe that fits the level; null for a real player.</summary>
    public static long? Strength(Call call, int id) => NoOf(call, id) is { } no ? 6_000 + (long)(Keenness(no) * 140_000) : null;

    static int? NoOf(Call call, int id) => call.Database.One<int?>("SELECT no FROM townsperson WHERE player = $1", id);
}
