namespace Engine;

using System.Globalization;
using System.Text.Json;

/// <summary>Small settings by key, kept in one file of the persistent folder. Main thread only.</summary>
public static class Preferences
{
    static SortedDictionary<string, string>? values;
    static bool changed,
        isHeld;

    static string File => Path.Combine(Files.Persistent, "preferences.json");

    static SortedDictionary<string, string> Values
    {
        get
        {
            if (values == null || isHeld)
                Load();
            return values!;
        }
    }

    /// <summary>Another program may hold the file for a moment: until it lets go, only what is set meanwhile is known.</summary>
    static void Load()
    {
        values ??= new(StringComparer.Ordinal);
        try
        {
            var kept = Files.Read(File, json => JsonSerializer.Deserialize<Dictionary<string, string>>(json));
            foreach (var (key, value) in kept ?? [])
                values.TryAdd(key, value);
            isHeld = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            isHeld = true;
        }
    }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static string GetText(string key, string missing = "") => Values.GetValueOrDefault(key, missing);

    public static int GetInt(string key, int missing = 0) =>
        int.TryParse(GetText(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : missing;

    public static float GetFloat(string key, float missing = 0) =>
        float.TryParse(GetText(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : missing;

    public static void SetText(string key, string value)
    {
        if (Values.TryGetValue(key, out var old) && old == value)
            return;
        Values[key] = value;
        changed = true;
    }

    public static void SetInt(string key, int value) => SetText(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) => SetText(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Delete(string key) => changed |= Values.Remove(key);

    static Preferences()
    {
        Host.Paused += SaveBeforeLeaving;
        Host.Quitting += SaveBeforeLeaving;
    }

    static void SaveBeforeLeaving()
    {
        try
        {
            Save();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"settings were not saved: {e.Message}");
        }
    }

    /// <summary>Writes what has changed; this also happens when the program is put away or ends.</summary>
    public static void Save()
    {
        if (!changed)
            return;
        var all = Values;
        if (isHeld)
            throw new IOException($"{File} is held by another program");
        Files.Write(File, JsonSerializer.SerializeToUtf8Bytes(all));
        changed = false;
    }

    /// <summary>Drops what is in memory, so that the next read takes the file of the present folder.</summary>
    internal static void Forget()
    {
        values = null;
        changed = false;
        isHeld = false;
    }
}
