using Engine;

namespace KITRA.App;

/// <summary>Sets the game up and runs it until the player leaves.</summary>
static class Game
{
    public static int Run(StartOptions options)
    {
        Files.Start("kitra", options.Data);
        using var host = Open(options);
        Host.Current = host;
        LocalServer.Start(options);
        Assets.MountFolder(Places.Content);
        Start(options);
        var drive = options.Drive == null ? null : Debug.Drive.Open(options.Drive);
        var code = host.Run(() =>
        {
            drive?.Update();
            FrameLoop.RunHosted();
        });
        LocalServer.Stop();
        return code;
    }

    static IHost Open(StartOptions options)
    {
        if (options.Headless) return new HeadlessHost(options.Width, options.Height);
        return new WindowHost(new() { Title = "KITRA", AppId = "kitra", Width = options.Width, Height = options.Height });
    }

    /// <summary>The root scene waits for the server; a scene asked for by name starts at once.</summary>
    static void Start(StartOptions options)
    {
        foreach (var id in Enum.GetValues<SceneId>().Distinct())
            if (id < SceneId.Max) Templates.RegisterScene((int)id, id.ToString());
        Templates.RegisterScene(Gallery, "Gallery");
        Layers.Register<VemraUtil.Layer>();
        Templates.ReadTokens(Assets.Text("ui/tokens") ?? "{}");
        if (Language.Find(options.Language) is { } language) Data.SaveData.Instance.userData.LanguageId = language;
        Language.Apply();
        Templates.Register(typeof(Game).Assembly);
        Templates.OpenOwn("client");
        Scenes.Load(options.Scene switch
        {
            null => (int)SceneId.SceneRoot,
            "gallery" => Gallery,
            _ => Enum.TryParse<SceneId>(options.Scene, true, out var id) ? (int)id : throw new ArgumentException($"there is no scene {options.Scene}"),
        });
    }

    const int Gallery = 100;
}
