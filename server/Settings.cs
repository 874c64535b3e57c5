namespace GameServer;

/// <summary>Deployment settings: settings.json at the root of the house, overridden by KITRA_ variables.</summary>
sealed class Settings
{
    readonly IConfiguration values;

    public string Root { get; }

    Settings(string root)
    {
        Root = root;
        values = new ConfigurationBuilder()
            .AddJsonFile(Path.Combine(root, FileName), optional: false)
            .AddEnvironmentVariables("KITRA_")
            .Build();
    }

    const string FileName = "settings.json";

    public string ApiKey =>
        values["keys:api"] is { Length: > 0 } key ? key : throw new InvalidOperationException("settings.json has no keys.api");

    public string StoreKey =>
        values["keys:store"] is { Length: > 0 } key
            ? key
            : throw new InvalidOperationException("settings.json has no keys.store");

    /// <summary>The nearest folder at or above the program that holds the settings.</summary>
    public static Settings Find()
    {
        foreach (var start in new[] { AppContext.BaseDirectory, Environment.CurrentDirectory })
            for (var folder = new DirectoryInfo(start); folder != null; folder = folder.Parent)
                if (File.Exists(Path.Combine(folder.FullName, FileName)))
                    return new Settings(folder.FullName);
        throw new FileNotFoundException("settings.json was not found at or above the program");
    }
}
