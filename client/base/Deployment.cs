namespace KITRA.App;

using System.Text.Json;

/// <summary>What differs from one deployment to the next: settings.json beside the program or above it, overridden by the environment.</summary>
public static class Deployment
{
    static readonly Lazy<JsonElement> file = new(Read);

    /// <summary>The key string of one use, as "api" or "localSave". Never log it.</summary>
    public static string Key(string use) =>
        Get($"keys.{use}") is { Length: > 0 } key
            ? key
            : throw new InvalidOperationException($"settings.json has no keys.{use}.");

    /// <summary>A value by path; KITRA_KEYS__API in the environment stands for keys.api.</summary>
    public static string Get(string path, string missing = "")
    {
        if (Environment.GetEnvironmentVariable($"KITRA_{path.Replace(".", "__").ToUpperInvariant()}") is { Length: > 0 } set)
            return set;
        var value = file.Value;
        foreach (var name in path.Split('.'))
            if (value.ValueKind != JsonValueKind.Object || !value.TryGetProperty(name, out value))
                return missing;
        return value.ToString();
    }

    static JsonElement Read()
    {
        const string name = "settings.json";
        return Files.FolderAbove(static folder => File.Exists(Path.Combine(folder, name))) is { } found
            ? JsonSerializer.Deserialize<JsonElement>(File.ReadAllBytes(Path.Combine(found, name)))
            : default;
    }
}
