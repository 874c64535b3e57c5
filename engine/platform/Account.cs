using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>Two codes that prove to a server whose player this is.</summary>
public readonly record struct SignIn(string AuthCode, string TermId);

/// <summary>Who this installation is to the server. Each server has its own codes for it.</summary>
public interface IAccount
{
    /// <summary>The machine of the server that the codes are for; empty for the game's own server.</summary>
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

    /// <summary>Forgets the present account on this server.</summary>
    void Delete();
}

/// <summary>Kept in two files that only its user can read, so that losing one loses nothing.</summary>
sealed class InstallationAccount : IAccount
{
    const int NotKept = 1;

    /// <summary>How many codes are kept for one server.</summary>
    const int MostOfOneServer = 5;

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

        /// <summary>The latest used first.</summary>
        public List<Entry> accounts = [];

        /// <summary>From when servers were not told apart: whose codes these are shows when a server knows them.</summary>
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

    public string Server { get; set; } = "";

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
            var all = Values.accounts.FindAll(IsHere).ConvertAll(entry => new SignIn(entry.auth_code, entry.term_id));
            if (Values is { auth_code: { Length: > 0 } code, term_id: { } id })
                all.Add(new(code, id));
            all.Add(spare ??= new(NewCode(), NewCode()));
            return all;
        }
    }

    public bool HasSignedIn => Values.accounts.Exists(IsHere);

    static string NewCode() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    bool IsHere(Entry entry) => entry.server == Server;

    public int SetAuthCode(string code)
    {
        var present = Values.accounts.Find(IsHere);
        if (present?.auth_code == code)
            return 0;
        var entry = Values.accounts.Find(entry => IsHere(entry) && entry.auth_code == code);
        if (entry != null)
            Values.accounts.Remove(entry);
        else if (Values.auth_code == code)
        {
            entry = new()
            {
                server = Server,
                auth_code = code,
                term_id = Values.term_id ?? "",
            };
            Values.auth_code = null;
            Values.term_id = null;
        }
        Values.accounts.Insert(0, entry ?? new() { server = Server, auth_code = code });
        foreach (var old in Values.accounts.FindAll(IsHere).Skip(MostOfOneServer))
            Values.accounts.Remove(old);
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
        Values.accounts.RemoveAll(entry => IsHere(entry) && (Server == "" || entry.auth_code == present));
        Save();
    }

    Content Values => values ??= Load();

    /// <summary>Throws when anything is missing in it: such a file is damaged.</summary>
    static Content? Parse(byte[] bytes)
    {
        var content = JsonSerializer.Deserialize<Content>(bytes, json);
        return content?.accounts.Contains(null!) == true ? throw new JsonException("an account is null") : content;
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
