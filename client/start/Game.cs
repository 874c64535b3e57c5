namespace KITRA.App;

/// <summary>Sets the game up and runs it until the player leaves.</summary>
static class Game
{
    public static int Run(StartOptions options)
    {
        var drive = options.Drive == null ? null : Debug.Drive.Open(options.Drive, options.Seed, options.Shots);
        SystemMemory.GiveBackPictures();
        if (!options.Headless)
            SystemMemory.UseLargePages();
        PlayerLanguage.UseOneNumberFormat();
        Files.Start("kitra", options.Data);
        FollowErrors();
        Platform.DeepLink = options.Link;
        var first = FirstScene(options.Scene);
        if (first == (int)SceneId.SceneHome)
        {
            // Home needs a login, so start at the title, which then passes by itself.
            first = (int)SceneId.SceneRoot;
            SceneTitle.SceneTitle.PassesBy = true;
        }
        // Opening a window takes half a second: long enough to make everything else ready.
        var ready = Task.Run(() =>
        {
            CheckFiles();
            Prepare(Network.Language.Find(options.Language)?.Id);
            if (!Templates.HasScene(first))
                throw new ArgumentException($"there is no scene {options.Scene}");
            Scenes.Source!.Prepare(first);
        });
        using var host = Open(options);
        if (options.Record != null)
            AudioRecorder.Start(options.Record);
        else if (!host.Headless)
            WindowHost.OpenSound();
        ready.GetAwaiter().GetResult();
        if (!host.Headless && !Fonts.AreThere)
            throw new HostException(
                "This computer has no fonts, so no text could be read. Install one, such as Noto Sans, and start the game again."
            );
        Host.Current = host;
        if (host is WindowHost window)
            ShowIcon(window);
        LocalServer.Options = options;
        LocalServer.Start();
        if (options.Seed is { } seed)
            Luck.Seed(seed);
        // Created before the first scene loads, because it gives that scene's canvases their cameras.
        VemraUtil.Scene.SceneManager.Create();
        Util.Sound.TapSound.Connect();
        Scenes.Load(first);
        // The title comes next and has large pictures, so load them ahead.
        if (first == (int)SceneId.SceneRoot)
            Scenes.Source!.Prepare((int)SceneId.SceneTitle);
        Background.Run(Files.RemoveUnfinished);
        try
        {
            return host.Run(() =>
            {
                drive?.Update();
                FrameLoop.RunHosted();
                AudioRecorder.Current?.Update();
            });
        }
        finally
        {
            WindowMemory.Write(host.Place);
            LocalServer.Stop();
        }
    }

    static void CheckFiles()
    {
        if (Places.IsCopy && !CopyFiles.Tidy(Places.Packed))
            throw new IOException("Files are missing here: unpack or copy the whole folder again.");
        if (!Directory.Exists(Places.Content))
            throw new IOException(
                $"There are no pictures, sounds and texts in {Places.Content}: run ./play once, which makes them."
            );
    }

    /// <summary>Each error is kept for whoever looks for its cause, and must not leave the player stuck.</summary>
    static void FollowErrors()
    {
        var print = Log.Sink;
        Log.Sink = (level, line) =>
        {
            print(level, line);
            if (level < LogLevel.Error)
                return;
            Platform.Reports.Line($"error: {line}");
            Background.Post(Rescue.Watch);
        };
    }

    static IHost Open(StartOptions options)
    {
        var place = WindowMemory.Read();
        if (options.Headless)
            return new HeadlessHost(options.Width, options.Height) { Place = place };
        return new WindowHost(
            new()
            {
                Title = "KITRA",
                AppId = "kitra",
                Width = options.Width,
                Height = options.Height,
                Place = options.HasSize ? null : place,
            }
        );
    }

    static void ShowIcon(WindowHost window) =>
        Background.Run(() =>
        {
            if (Assets.Sprite("icons/window")?.ToTexture().Image is { } icon)
                Background.Post(() => window.SetIcon(icon));
        });

    /// <summary>Makes content, texts and templates known to the engine.</summary>
    internal static void Prepare(Network.LanguageId? language = null)
    {
        Assets.MountFolder(Places.Content);
        FontFiles.Folder = Places.Fonts;
        foreach (var id in Enum.GetValues<SceneId>().Distinct())
            if (id < SceneId.Max)
                Templates.RegisterScene((int)id, id.ToString());
        Templates.RegisterScene(Gallery, "Gallery");
        Layers.Register<VemraUtil.Layer>();
        Templates.ReadTokens(Assets.Text("ui/tokens") ?? "{}");
        if (language is { } chosen)
            Data.SaveData.Instance.userData.LanguageId = chosen;
        PlayerLanguage.Apply();
        Util.DesktopServices.Connect();
        Templates.Register(typeof(Game).Assembly);
        Templates.Open(Places.Templates, edited: !Places.IsCopy);
        Network.NetworkManager.Dialogs = new Modal.NetworkDialogs();
    }

    /// <summary>The root scene waits for the server; one asked for by name starts at once.</summary>
    static int FirstScene(string? name) =>
        name switch
        {
            null => (int)SceneId.SceneRoot,
            "gallery" => Gallery,
            _ => Enum.TryParse<SceneId>(name, true, out var id)
                ? (int)id
                : throw new ArgumentException($"there is no scene {name}"),
        };

    const int Gallery = 100;
}
