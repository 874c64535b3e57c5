namespace Engine;

using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

/// <summary>Two codes that prove to a server whose player this is.</summary>
public readonly record struct SignIn(string AuthCode, string TermId);

/// <summary>Who this installation is to the server. Each server has its own codes for it.</summary>
public interface IAccount
{
    const string UnknownServer = "?";

    /// <summary>The server that the codes are for, as "https://host:8080"; empty for the game's own server.</summary>
    string Server { get; set; }

    /// <summary>Never empty. Setting gives an error code, 0 if all is well.</summary>
    string AuthCode { get; }
    string TermId { get; }

    /// <summary>Stays the same whatever account is used.</summary>
    string DeviceHash { get; }
    int SetAuthCode(string code);
    int SetTermId(string id);

    /// <summary>What the server may know, the present codes first, as it may have lost some for a while. The last are new ones.</summary>
    IReadOnlyList<SignIn> Candidates { get; }

    /// <summary>The server has given out codes before.</summary>
    bool HasSignedIn { get; }

    /// <summary>
    /// The other shared servers, the latest used first: one of them may be this same one under another address. Older versions
    /// noted only a server's machine, or nothing, which is <see cref="UnknownServer"/>.
    /// </summary>
    IReadOnlyList<string> OtherServers { get; }

    /// <summary>The codes that another server gave out. Whoever reads them can play that account: only the player sends them here.</summary>
    IReadOnlyList<SignIn> CodesOf(string server);

    /// <summary>Forgets the present account on this server.</summary>
    void Delete();
}

/// <summary>Kept in two files that only its user can read, so that losing one loses nothing.</summary>
sealed class InstallationAccount : IAccount
{
    const int NotKept = 1;

    static readonly JsonSerializerOptions json = new()
    {
        IncludeFields = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        RespectNullableAnnotations = true,
    };

    sealed class Content
    {
        /// <summary>Rises with each change: the file with the higher number is the newer one.</summary>
        public int number;
        public string? device;

        /// <summary>The latest used first. None is ever dropped for being old: a server may come back.</summary>
        public List<Entry> accounts = [];

        /// <summary>From when servers were not told apart.</summary>
        public string? auth_code,
            term_id;
    }

    sealed class Entry
    {
        public string server = "",
            auth_code = "",
            term_id = "";
    }

    Content? values;

    /// <summary>Not kept before a server has taken it.</summary>
    SignIn? spare;

    static string[] Paths =>
        [Path.Combine(Files.Persistent, "installation.json"), Path.Combine(Files.Persistent, "installation.copy.json")];

    public string Server
    {
        get;
        set
        {
            field = value;
            values = null; // another game may have had the folder until now
        }
    } = "";

    public string AuthCode => Candidates[0].AuthCode;
    public string TermId => Candidates[0].TermId;

    public string DeviceHash
    {
        get
        {
            if (Values.device is { Length: > 0 } known)
                return known;
            Values.device = NewCode();
            Save();
            return Values.device;
        }
    }

    public IReadOnlyList<SignIn> Candidates
    {
        get
        {
            List<SignIn> all = [.. CodesOf(Server)];
            if (Server == "")
                all.AddRange(CodesOf(IAccount.UnknownServer));
            all.Add(spare ??= new(NewCode(), NewCode()));
            return all;
        }
    }

    public bool HasSignedIn => Values.accounts.Exists(IsHere);

    public IReadOnlyList<string> OtherServers =>
        Server == ""
            ? []
            :
            [
                .. Values
                    .accounts.Where(entry => entry.server != "" && !CodesOf(Server).Contains(CodesIn(entry)))
                    .Select(entry => entry.server)
                    .Distinct(),
            ];

    public IReadOnlyList<SignIn> CodesOf(string server) =>
        Values.accounts.FindAll(entry => entry.server == server).ConvertAll(CodesIn);

    static SignIn CodesIn(Entry entry) => new(entry.auth_code, entry.term_id);

    static string NewCode() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    bool IsHere(Entry entry) => entry.server == Server;

    /// <summary>From an older version: the first server that knows the codes gives them its address.</summary>
    static bool LacksAddress(Entry entry) => entry.server != "" && !entry.server.Contains("://", StringComparison.Ordinal);

    public int SetAuthCode(string code)
    {
        if (Values.accounts is [var latest, ..] && IsHere(latest) && latest.auth_code == code)
            return 0;
        var known = Values.accounts.Find(entry => entry.auth_code == code);
        Values.accounts.RemoveAll(entry => entry.auth_code == code && (IsHere(entry) || LacksAddress(entry)));
        Values.accounts.Insert(
            0,
            new()
            {
                server = Server,
                auth_code = code,
                term_id = known?.term_id ?? "",
            }
        );
        return Save() ? 0 : NotKept;
    }

    public int SetTermId(string id)
    {
        if (Values.accounts.Find(IsHere) is not { } present)
        {
            present = new() { server = Server, auth_code = AuthCode };
            Values.accounts.Insert(0, present);
        }
        if (present.term_id == id)
            return 0;
        present.term_id = id;
        return Save() ? 0 : NotKept;
    }

    public void Delete()
    {
        var present = AuthCode;
        spare = null;
        // A shared server may have been on another folder when it gave the other codes. One's own knows its only player.
        Values.accounts.RemoveAll(entry => Server == "" ? IsHere(entry) : entry.auth_code == present);
        Save();
    }

    Content Values => values ??= Load();

    /// <summary>Throws when anything is missing in it: such a file is damaged.</summary>
    static Content? Parse(byte[] bytes)
    {
        var content = JsonSerializer.Deserialize<Content>(bytes, json);
        if (content?.accounts.Contains(null!) == true)
            throw new JsonException("an account is null");
        if (content is { auth_code: { Length: > 0 } code, term_id: { } id })
            content.accounts.Add(
                new()
                {
                    server = IAccount.UnknownServer,
                    auth_code = code,
                    term_id = id,
                }
            );
        content?.auth_code = null;
        content?.term_id = null;
        return content;
    }

    /// <summary>Takes the newer file and writes the other anew from it.</summary>
    static Content Load()
    {
        var found = new List<Content?>();
        Exception? held = null;
        foreach (var path in Paths)
            try
            {
                found.Add(Files.Read(path, Parse));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                found.Add(null);
                held = e;
            }
        if (found.OfType<Content>().MaxBy(content => content.number) is not { } newest)
            // An empty answer would begin a new account in place of the one that another program holds.
            return held == null ? new() : throw held;
        if (held == null && found.Exists(content => content?.number != newest.number))
            Write(newest);
        foreach (var path in Paths)
            Files.ForgetBroken(path);
        return newest;
    }

    /// <summary>What cannot be kept still serves until the program ends.</summary>
    bool Save()
    {
        Values.number++;
        return Write(Values);
    }

    /// <summary>One written file is enough: the other one is older, and shows it.</summary>
    static bool Write(Content content)
    {
        var isKept = false;
        foreach (var path in Paths)
            try
            {
                Files.WritePrivate(path, JsonSerializer.SerializeToUtf8Bytes(content, json));
                isKept = true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"the account was not kept in {path}: {e.Message}");
            }
        return isKept;
    }
}
