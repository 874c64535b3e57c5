namespace GameServer;

/// <summary>
/// What the accounts file looks like, and how older ones come to look so. To change a table, or the name of a stored class
/// or field, add a step at the end: the steps before it have run on players' files and stay as they are.
/// </summary>
static class Schema
{
    /// <summary>Files from before the steps were counted have these tables too.</summary>
    static readonly string[] firstTables =
    [
        // What must outlive the process but belongs to no player, such as the clock.
        "CREATE TABLE IF NOT EXISTS fact (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID",
        // A device's account with the maker. Codes are kept as hashes only.
        """
            CREATE TABLE IF NOT EXISTS device (
                auth TEXT PRIMARY KEY, term TEXT NOT NULL, uuid TEXT NOT NULL, player INTEGER) WITHOUT ROWID
            """,
        """
            CREATE TABLE IF NOT EXISTS player (
                id INTEGER PRIMARY KEY AUTOINCREMENT, friend_code TEXT NOT NULL UNIQUE,
                session TEXT UNIQUE, password TEXT, created INTEGER NOT NULL, last_login INTEGER NOT NULL)
            """,
        // A player's state, one JSON document for each kind of thing.
        """
            CREATE TABLE IF NOT EXISTS part (
                player INTEGER NOT NULL, name TEXT NOT NULL, json BLOB NOT NULL, PRIMARY KEY (player, name)) WITHOUT ROWID
            """,
        // What a story has kept for itself, for chats their whole course: too big to be read with everything else.
        """
            CREATE TABLE IF NOT EXISTS story_value (
                player INTEGER, scenario INTEGER, name TEXT, value TEXT, PRIMARY KEY (player, scenario, name)) WITHOUT ROWID
            """,
        // First answers of calls that changed something, for when the call is sent again.
        """
            CREATE TABLE IF NOT EXISTS reply (
                player INTEGER NOT NULL, counter INTEGER NOT NULL, path TEXT NOT NULL, answer BLOB NOT NULL,
                PRIMARY KEY (player, counter, path)) WITHOUT ROWID
            """,
        // Codes by which an account can be fetched to another device.
        """
            CREATE TABLE IF NOT EXISTS takeover (
                player INTEGER, type INTEGER, code TEXT, PRIMARY KEY (player, type), UNIQUE (type, code)) WITHOUT ROWID
            """,
        // Wrong passwords for an account on a day, whoever sent them.
        "CREATE TABLE IF NOT EXISTS takeover_try (player INTEGER PRIMARY KEY, day INTEGER NOT NULL, count INTEGER NOT NULL)",
        // Friendship stands there both ways.
        "CREATE TABLE IF NOT EXISTS friend (player INTEGER, other INTEGER, since INTEGER, PRIMARY KEY (player, other)) WITHOUT ROWID",
        """
            CREATE TABLE IF NOT EXISTS friend_request (
                sender INTEGER, receiver INTEGER, sent INTEGER, viewed INTEGER, PRIMARY KEY (sender, receiver)) WITHOUT ROWID
            """,
        """
            CREATE TABLE IF NOT EXISTS friend_gift (
                sender INTEGER, receiver INTEGER, day INTEGER, taken INTEGER, UNIQUE (sender, receiver, day))
            """,
        "CREATE INDEX IF NOT EXISTS friend_gift_waiting ON friend_gift (receiver) WHERE taken = 0",
        // Which accounts are made-up townspeople, by their place in townsfolk.json.
        "CREATE TABLE IF NOT EXISTS townsperson (player INTEGER PRIMARY KEY, no INTEGER NOT NULL UNIQUE)",
        // Points of the players in each event.
        """
            CREATE TABLE IF NOT EXISTS ranking (
                event INTEGER, player INTEGER, point INTEGER, since INTEGER, PRIMARY KEY (event, player)) WITHOUT ROWID
            """,
        "CREATE INDEX IF NOT EXISTS ranking_order ON ranking (event, point DESC, since)",
        // Who likes which card: the others see how many there are.
        "CREATE TABLE IF NOT EXISTS card_like (card INTEGER, player INTEGER, PRIMARY KEY (card, player)) WITHOUT ROWID",
    ];

    static readonly string[][] steps =
    [
        firstTables,
        // An account is looked for by its device and a device by its account, in a file of many players.
        ["CREATE INDEX device_player ON device (player)", "CREATE INDEX device_term ON device (term)"],
        // When a device was given its codes: those that nobody signs in with are thrown away.
        ["ALTER TABLE device ADD COLUMN made INTEGER NOT NULL DEFAULT 0"],
        // What the host's clock showed at the server's time. Until then only a distance that somebody had chosen was kept.
        [
            """
                INSERT INTO fact SELECT 'host', value - coalesce((SELECT value FROM fact WHERE name = 'ahead'), 0)
                FROM fact WHERE name = 'time'
                """,
            "DELETE FROM fact WHERE name = 'ahead'",
        ],
        // These links were names that anybody could have typed, and led nowhere.
        ["DELETE FROM takeover WHERE type > 1"],
        // Wrong passwords are counted against the address that they came from, or a stranger could keep an owner out.
        ["DROP TABLE takeover_try"],
        // What the client is told of these documents was stored in them as well.
        [
            """
                UPDATE part SET json = CAST(json_remove(CAST(json AS TEXT), '$.Record', '$.SetRecord') AS BLOB)
                WHERE name IN ('Tutorials', 'UserConfig', 'Wardrobe')
                """,
        ],
        // From here on answers are packed. Without one, a call that is sent again is refused rather than carried out twice.
        ["UPDATE reply SET answer = x''"],
        // The tables themselves say which version they are.
        ["DELETE FROM fact WHERE name = 'content'"],
        // Nobody reads it any more.
        ["UPDATE part SET json = CAST(json_remove(CAST(json AS TEXT), '$.is_restore') AS BLOB) WHERE name = 'User'"],
        // An event's board and its late letters were counted apart. Of each the player keeps the count that is further on, and of
        // the ten-draws, of which every fifth brings the promised card, the one that is nearer to it.
        [
            """
                WITH hung (board, place) AS (
                    VALUES (2, 2), (2, 11), (6, 6), (6, 12), (7, 7), (7, 13), (8, 8), (8, 14), (9, 9), (9, 15))
                UPDATE part SET json = (
                    SELECT CAST(json_patch(CAST(part.json AS TEXT), json_object(
                        'ByGacha', json_group_object(board, letters), 'Tens', json_group_object(board, tens))) AS BLOB)
                    FROM (
                        SELECT board,
                            max(coalesce(CAST(part.json AS TEXT) ->> ('$.ByGacha.' || place), 0)) AS letters,
                            max((coalesce(CAST(part.json AS TEXT) ->> ('$.ByMode.' || place || '02'), 0)
                                + coalesce(CAST(part.json AS TEXT) ->> ('$.ByMode.' || place || '04'), 0)) / 10 % 5) AS tens
                        FROM hung GROUP BY board)
                    WHERE letters > 0)
                WHERE name = 'Gachas'
                """,
        ],
        // A level's offer is due on the same day only, so it is counted among what the day holds.
        ["UPDATE part SET json = CAST(json_remove(CAST(json AS TEXT), '$.IsLevelUpDue') AS BLOB) WHERE name = 'Sales'"],
    ];

    /// <summary>No newer version has written the file.</summary>
    public static bool Knows(Database database) => database.One<int>("PRAGMA user_version") <= steps.Length;

    /// <summary>Takes the steps that the file has not seen, all or none of them. Before that it hands on the number of those it has.</summary>
    public static void Update(Database database, Action<int> keepCopy)
    {
        var done = database.One<int>("PRAGMA user_version");
        if (!Knows(database))
            throw new StorageException(StorageTrouble.FromNewerGame, "the accounts were written by a newer version");
        if (done == steps.Length)
            return;
        if (database.One<int>("SELECT count(*) FROM sqlite_master") > 0)
            keepCopy(done);
        database.Run("BEGIN IMMEDIATE");
        foreach (var statement in steps.Skip(done).SelectMany(step => step))
            database.Run(statement);
        database.Run($"PRAGMA user_version = {steps.Length}");
        database.Run("COMMIT");
    }
}
