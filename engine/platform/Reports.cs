namespace Engine;

using System.Globalization;
using System.Text;

/// <summary>Crash reports, counts of events, and where players came from.</summary>
public interface IReports
{
    bool IsReady { get; }

    /// <summary>What brought the player to the game.</summary>
    string Tracker { get; }

    /// <summary>Sees whether reports can be made here; answers once.</summary>
    void Check(Action<bool> done);
    string UserId { get; set; }

    /// <summary>A line that helps to understand a later failure.</summary>
    void Line(string text);

    /// <summary>A value that goes with all failures from now on.</summary>
    void SetKey(string key, string value);

    /// <summary>A failure that the program survived.</summary>
    void Failure(Exception exception);
    void Event(string name, params ReadOnlySpan<(string Name, string Value)> values);
}

/// <summary>Writes a log into the persistent folder, without secrets; the last two files are kept.</summary>
sealed class LocalReports : IReports
{
    const long LargestFile = 1 << 20;

    readonly object gate = new();
    readonly SortedDictionary<string, string> keys = new(StringComparer.Ordinal);
    StreamWriter? writer;
    bool hasFailed;

    public bool IsReady => !hasFailed;
    public string Tracker => Platform.Name;

    public void Check(Action<bool> done)
    {
        Line("start");
        Background.Post(() => done(IsReady));
    }

    public string UserId { get; set; } = "";

    public void Line(string text) => Write("", text);

    public void SetKey(string key, string value)
    {
        lock (gate)
            keys[key] = value;
    }

    public void Failure(Exception exception)
    {
        string values;
        lock (gate)
            values = string.Concat(keys.Select(k => $"\n  {k.Key}={k.Value}"));
        Write("failure: ", exception + values);
    }

    public void Event(string name, params ReadOnlySpan<(string Name, string Value)> values)
    {
        var text = new StringBuilder(name);
        foreach (var (key, value) in values)
            text.Append(' ').Append(key).Append('=').Append(value);
        Write("event: ", text.ToString());
    }

    void Write(string kind, string text)
    {
        lock (gate)
        {
            if (hasFailed)
                return;
            try
            {
                if (writer is { BaseStream.Length: > LargestFile })
                {
                    writer.Dispose();
                    writer = null;
                }
                writer ??= Open(Path.Combine(Files.Persistent, "logs", "game.log"));
                writer.WriteLine(
                    $"{Platform.Time.GetUtcNow().ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture)} {kind}{Secrets.Mask(text)}"
                );
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // A full disk must not stop the game, and a log of it could not be written either.
                hasFailed = true;
                Log.Warn($"no log is written: {e.Message}");
            }
        }
    }

    static StreamWriter Open(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (File.Exists(path) && new FileInfo(path).Length > LargestFile)
            File.Move(path, path + ".old", true);
        return new(new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete))
        {
            AutoFlush = true,
        };
    }
}
