using System.Security.Cryptography;
using System.Text.Json;

namespace Engine;

/// <summary>Who this installation is to the server.</summary>
public interface IAccount
{
    /// <summary>Never empty. Setting gives an error code, 0 if all is well.</summary>
    string AuthCode { get; }
    string TermId { get; }

    /// <summary>Stays the same whatever account is used.</summary>
    string DeviceHash { get; }
    int SetAuthCode(string code);
    int SetTermId(string id);

    /// <summary>Forgets the account: the next read makes a new one.</summary>
    void Delete();
}

/// <summary>Made up once for each installation and kept in two files that only its user can read, so that losing one loses nothing.</summary>
sealed class InstallationAccount : IAccount
{
    const int NotKept = 1;

    Dictionary<string, string>? values;

    static string[] Paths =>
        [Path.Combine(Files.Persistent, "installation.json"), Path.Combine(Files.Persistent, "installation.copy.json")];

    public string AuthCode => Get("auth_code");
    public string TermId => Get("term_id");
    public string DeviceHash => Get("device");

    public int SetAuthCode(string code) => Set("auth_code", code);

    public int SetTermId(string id) => Set("term_id", id);

    public void Delete()
    {
        Values.Remove("auth_code");
        Values.Remove("term_id");
        Save();
    }

    Dictionary<string, string> Values => values ??= Load();

    /// <summary>Takes the file that holds the most, the first if they are alike, and writes the other anew from it.</summary>
    Dictionary<string, string> Load()
    {
        var found = new List<Dictionary<string, string>?>();
        Exception? held = null;
        foreach (var path in Paths)
            try
            {
                found.Add(Files.Read(path, static json => JsonSerializer.Deserialize<Dictionary<string, string>>(json)));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                found.Add(null);
                held = e;
            }
        if (found.MaxBy(file => file?.Count ?? 0) is not { Count: > 0 } best)
            // An empty answer would begin a new account in place of the one that another program holds.
            return held == null ? [] : throw held;
        if (held == null && found.Exists(file => file?.Count != best.Count))
            Write(best);
        foreach (var path in Paths)
            Files.ForgetBroken(path);
        return best;
    }

    string Get(string name)
    {
        if (Values.TryGetValue(name, out var value) && value != "")
            return value;
        value = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        Values[name] = value;
        Save();
        return value;
    }

    int Set(string name, string value)
    {
        Values[name] = value;
        return Save() ? 0 : NotKept;
    }

    /// <summary>What cannot be kept still serves until the program ends.</summary>
    bool Save() => Write(Values);

    static bool Write(Dictionary<string, string> values)
    {
        try
        {
            foreach (var path in Paths)
                Files.WritePrivate(path, JsonSerializer.SerializeToUtf8Bytes(values));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the account was not kept: {e.Message}");
            return false;
        }
    }
}
