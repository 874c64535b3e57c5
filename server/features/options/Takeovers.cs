namespace GameServer;

using System.Security.Cryptography;
using System.Text;
using Found = KITRA.Network.TakeoverStatus;

/// <summary>
/// Moving an account to another device by its code and a password, or by a linked sign-in. Passwords are kept as slow hashes.
/// A sign-in's id is a digest that only its owner can make, so whoever brings it has the right to the account. What is wrong
/// costs the address that it came from a try of the day.
/// </summary>
static class Takeovers
{
    const int ByCode = 1,
        LastType = 6;
    const int TriesPerDay = 10;

    /// <summary>Letters of a sign-in's digest. Anything shorter could be guessed.</summary>
    const int DigestLength = 64;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["user/getTakeoverCodeOther"] = Look;
        routes["user/inputTakeoverCode"] = Take;
        routes["user/updateTakeoverCode"] = Link;
        routes["user/updateTakeoverPassword"] = SetPassword;
    }

    public static Takeover Record(Call call)
    {
        var codes = call
            .Database.All(
                "SELECT type, code FROM takeover WHERE player = $1",
                row => (Type: row.GetInt32(0), Code: row.GetString(1)),
                call.Player.Id
            )
            .ToDictionary(row => row.Type, row => row.Code);
        return new()
        {
            is_password = call.Database.One<string>("SELECT password FROM player WHERE id = $1", call.Player.Id) == null ? 0 : 1,
            list =
            [
                .. Enumerable
                    .Range(ByCode, LastType)
                    .Select(type => new Takeover.List { type = type, code = codes.GetValueOrDefault(type) ?? "" }),
            ],
        };
    }

    public static void Create(Call call, int player) =>
        call.Database.Run("INSERT INTO takeover VALUES ($1, $2, $3)", player, ByCode, Accounts.NewCode(12));

    static Answer SetPassword(Call call)
    {
        var password = call.Read<UserUpdateTakeoverPasswordRequest>().password;
        if (password.Length is < 4 or > 100)
            throw new Refusal(AppStatus.Ignore, "a password has 4 to 100 letters");
        // Hashing is slow, and all other players' writes wait for it.
        if (Today.Of(call)["password"]++ >= TriesPerDay)
            throw new Refusal(AppStatus.Ignore, "too many passwords today");
        var salt = RandomNumberGenerator.GetBytes(16);
        call.Database.Run(
            "UPDATE player SET password = $1 WHERE id = $2",
            Convert.ToHexString(salt) + ":" + Convert.ToHexString(Stretch(password, salt)),
            call.Player.Id
        );
        return [];
    }

    static byte[] Stretch(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, 20_000, HashAlgorithmName.SHA256, 32);

    /// <summary>Takes as long without a stored password: the time must not tell which codes exist.</summary>
    static bool IsRight(string? stored, string password)
    {
        var (salt, hash) = stored?.Split(':') is [var first, var second] ? (first, second) : ("", "");
        return CryptographicOperations.FixedTimeEquals(
            Stretch(password, Convert.FromHexString(salt)),
            Convert.FromHexString(hash)
        );
    }

    /// <summary>The account that has a code, or 0. Naming a code proves no right to that account.</summary>
    static int Holder(Call call, int type, string code) =>
        call.Database.One<int>(
            "SELECT player FROM takeover WHERE type = $1 AND code = $2",
            type,
            // Copied by hand, a code may come in small letters.
            type == ByCode
                ? code.Trim().ToUpperInvariant()
                : code.Trim()
        );

    /// <summary>The account a code leads to, or 0, which costs the caller's address one of the day's tries.</summary>
    static int Owner(Call call, int type, string code, string password)
    {
        var owner = Holder(call, type, code);
        if (owner == call.Player.Id)
            return owner;
        // Each password is a try of its own; a sign-in that is asked for again tells nothing new.
        var attempt = type == ByCode ? Sessions.NewCode() : code;
        CountTry(call, attempt);
        if (type == ByCode && !IsRight(call.Database.One<string>("SELECT password FROM player WHERE id = $1", owner), password))
            return 0;
        if (owner != 0)
            call.Game.WrongSignIns.GiveBack(call, attempt);
        return owner;
    }

    static void CountTry(Call call, string attempt)
    {
        if (!call.Game.WrongSignIns.Take(call, attempt))
            throw new Refusal(AppStatus.Ignore, $"too many wrong sign-ins from {call.Address} today");
    }

    static Answer Look(Call call)
    {
        var request = call.Read<UserGetTakeoverCodeOtherRequest>();
        var owner = Owner(call, request.takeover_type, request.takeover_code, request.password);
        if (owner == 0)
            return new() { new Response.TakeoverStatus() };
        var mine = call.Player.Id;
        return new()
        {
            new Response.TakeoverStatus
            {
                status = (int)(owner == mine ? Found.MyCode : Found.OtherCode),
                my_login = { last = call.Player.Look<User>().previous_login, first = Time(call, "created", mine) },
                other_login = { last = Time(call, "last_login", owner), first = Time(call, "created", owner) },
            },
        };
    }

    static string Time(Call call, string column, int player) =>
        Wire.Date(call.Database.One<long>($"SELECT {column} FROM player WHERE id = $1", player));

    /// <summary>Ties this device to the other account; that account's own device keeps working until it logs in again.</summary>
    static Answer Take(Call call)
    {
        var request = call.Read<UserInputTakeoverCodeRequest>();
        var owner = Owner(call, request.takeover_type, request.takeover_code, request.password);
        if (owner != 0 && owner != call.Player.Id)
        {
            var term = Sessions.Hash(request.term_id);
            if (
                call.Database.Run("UPDATE device SET player = $1 WHERE term = $2 AND player = $3", owner, term, call.Player.Id)
                == 0
            )
                throw new Refusal(AppStatus.Ignore, "this is not the device's own terminal id");
            call.Database.Run("DELETE FROM device WHERE player = $1 AND term <> $2", owner, term);
            var other = new Player(call.Database, owner);
            other.Get<UserConfig>().Take(request.user_config);
            other.Save();
        }
        return new() { new TakeoverUser { id = owner } };
    }

    static Answer Link(Call call)
    {
        var request = call.Read<UserUpdateTakeoverCodeRequest>();
        var type = request.takeover_type;
        if (type is <= ByCode or > LastType)
            throw new Refusal(AppStatus.Ignore, "this code cannot be changed");
        var code = request.takeover_code.Trim();
        if (code != "" && !(code.Length == DigestLength && code.All(char.IsAsciiHexDigitLower)))
            throw new Refusal(AppStatus.Ignore, "the code is no sign-in's digest");
        call.Database.Run("DELETE FROM takeover WHERE type = $1 AND player = $2", type, call.Player.Id);
        if (code == "")
            return [];
        // Whether somebody holds it must not be found out by trying.
        CountTry(call, code);
        if (Holder(call, type, code) != 0)
            throw new Refusal(AppStatus.Ignore, "another player holds this sign-in");
        call.Database.Run("INSERT INTO takeover VALUES ($1, $2, $3)", call.Player.Id, type, code);
        return [];
    }
}
