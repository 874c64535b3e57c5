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
        if (options.Seed is { } seed) Luck.Seed(seed);
        Prepare(Language.Find(options.Language));
        if (host is WindowHost window && Assets.Sprite("icons/window") is { } icon) window.SetIcon(icon.ToTexture().Image);
        // It gives canvases their cameras, those of the very first scene too.
        VemraUtil.Scene.SceneManager.Create();
        Scenes.Load(FirstScene(options.Scene));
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

    /// <summary>Makes content, texts and templates known to the engine.</summary>
    internal static void Prepare(Network.LanguageId? language = null)
    {
        Assets.MountFolder(Places.Content);
        foreach (var id in Enum.GetValues<SceneId>().Distinct())
            if (id < SceneId.Max) Templates.RegisterScene((int)id, id.ToString());
        Templates.RegisterScene(Gallery, "Gallery");
        Layers.Register<VemraUtil.Layer>();
        Templates.ReadTokens(Assets.Text("ui/tokens") ?? "{}");
        if (language is { } chosen) Data.SaveData.Instance.userData.LanguageId = chosen;
        Language.Apply();
        Util.DesktopServices.Connect();
        Templates.Register(typeof(Game).Assembly);
        Templates.OpenOwn("client");
        Network.NetworkManager.Dialogs = new Modal.NetworkDialogs();
    }

    /// <summary>The root scene waits for the server; one asked for by name starts at once.</summary>
    static int FirstScene(string? name) => name switch
    {
        null => (int)SceneId.SceneRoot,
        "gallery" => Gallery,
        _ => Enum.TryParse<SceneId>(name, true, out var id) ? (int)id : throw new ArgumentException($"there is no scene {name}"),
    };

    const int Gallery = 100;
}
