namespace Tests.Screens;

using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Network;
using KITRA.SceneRoot;
using KITRA.Tutorial;
using VemraUtil;

/// <summary>The game with its templates and content but no server: tests tap and count frames.</summary>
sealed class Stage : IDisposable
{
    /// <summary>When servers begin, whatever day it is: on most others home opens a sale, even over what a test has gone on to.</summary>
    public static readonly DateTimeOffset QuietFriday = new(2027, 1, 15, 12, 0, 0, TimeSpan.Zero);

    readonly string folder = Directory.CreateTempSubdirectory("screens").FullName;
    readonly Action<LogLevel, string> sink = Log.Sink;

    /// <summary>Lines the engine reported as errors.</summary>
    public List<string> Faults { get; } = [];

    public Stage(LanguageId language = LanguageId.English)
    {
        FrameLoop.Reset();
        Assets.Reset();
        Host.Current = new HeadlessHost();
        Files.Start("test", folder);
        SaveData.Forget();
        GameTimer.Forget();
        EventSystemInstance.Reset();
        Luck.Seed(1);
        Log.Sink = (level, line) =>
        {
            if (level >= LogLevel.Warning)
                Faults.Add(line);
        };
        Game.Prepare(language);
        ResetList.Run();
        // Event icons and calls outlast a new start, and home would wait for a server that has gone.
        EventIconManager.Set(null);
        CallCollectionManager.Reset();
        TutorialManager.Set(
            new()
            {
                list =
                [
                    .. Enum.GetValues<TutorialType>()
                        .Select(type => new KITRA.Network.Response.Tutorial.List { type = (int)type, step = 99 }),
                ],
            }
        );
    }

    public void Dispose()
    {
        // What still loads would miss its content, and report that to the next test.
        Background.Publish(waitSeconds: 5);
        FrameLoop.Reset();
        Assets.Reset();
        Host.Current = null;
        Screen.Resize(1334, 750);
        Log.Sink = sink;
        Directory.Delete(folder, recursive: true);
    }

    public static void Load(SceneId id)
    {
        VemraUtil.Scene.SceneManager.Load(id, false, true);
        Run(() => !VemraUtil.Scene.SceneManager.IsLoading);
    }

    /// <summary>Runs frames until it is so.</summary>
    public static void Run(Func<bool> until, int most = 900)
    {
        for (var i = 0; !until(); i++)
        {
            if (i == most)
                throw new TimeoutException($"not so after {most} frames");
            FrameLoop.Run(1);
        }
    }

    public static Node Find(string path) =>
        Scenes.Find(path, hidden: false) ?? throw new InvalidOperationException($"{path} is not there");

    /// <summary>Presses and releases at a node's centre, through the input path, once it can have been seen.</summary>
    public static void Tap(Node node)
    {
        Run(() => InputSystem.Enabled && !InputSystem.IsTooSoon(node));
        var at = node.ToScreen(node.Rect.Centre);
        DeviceState.PointerDown(at.X, at.Y);
        FrameLoop.Run(1);
        DeviceState.PointerUp(at.X, at.Y);
        FrameLoop.Run(2);
    }

    public static void Press(Key key)
    {
        DeviceState.KeyDown(key);
        FrameLoop.Run(1);
        DeviceState.KeyUp(key);
        FrameLoop.Run(1);
    }
}
