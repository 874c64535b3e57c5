namespace GameServer;

static class Schema
{
    public static readonly string[] Statements =
    [
        // What must outlive the process but belongs to no player: the clock, the content version.
        "CREATE TABLE IF NOT EXISTS fact (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID",
        // A device's account with the maker. Codes are kept as hashes only.
        """
        CREATE TABLE IF NOT EXISTS device (
            auth TEXT PRIMARY KEY, term TEXT NOT NULL, uuid TEXT NOT NULL, player INTEGER) WITHOUT ROWID
        """,
        """
        CREATE TABLE IF NOT EXISTS player (
            id INTEGER PRIMARY KEY AUTOINCREMENT, friend_code TEXT NOT NULL UNIQUE,
            session TEXT UNIQUE, created INTEGER NOT NULL, last_login INTEGER NOT NULL)
        """,
        // A player's state, one JSON document for each kind of thing.
        """
        CREATE TABLE IF NOT EXISTS part (
            player INTEGER NOT NULL, name TEXT NOT NULL, json BLOB NOT NULL, PRIMARY KEY (player, name)) WITHOUT ROWID
        """,
        // First answers of calls that changed something, for when the call is sent again.
        """
        CREATE TABLE IF NOT EXISTS reply (
            player INTEGER NOT NULL, counter INTEGER NOT NULL, path TEXT NOT NULL, answer BLOB NOT NULL,
            PRIMARY KEY (player, counter, path)) WITHOUT ROWID
        """,
    ];
}
