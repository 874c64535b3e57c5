using System.Collections;
using Engine;
using KITRA.SceneHome.App;

namespace KITRA.Debug;

/// <summary>Plays a script of taps through the real input path; the first step that fails ends the game with exit code 1.</summary>
public sealed partial class Drive(TextReader script)
{
    const float Patience = 30;

    readonly IEnumerator<DriveStep> steps = DriveStep.Read(script).GetEnumerator();
    DriveStep? step;
    Routine? running;
    string note = "";

    /// <summary>Opens a script; "-" is the standard input.</summary>
    public static Drive Open(string file)
    {
        try { return new(file == "-" ? Console.In : new StreamReader(file)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { throw new ArgumentException($"the steps cannot be read: {e.Message}"); }
    }

    /// <summary>Before each frame: goes on with the present step, or takes the next ones.</summary>
    public void Update()
    {
        MeasureFrame();
        try
        {
            while (true)
            {
                if (running == null)
                {
                    if (!steps.MoveNext()) { Quit(0); return; }
                    step = steps.Current;
                    note = "";
                    running = Routine.ByHand(Do(step));
                }
                if (running.Step()) return;
                if (running.Failure is { } failure) throw failure;
                Console.WriteLine($"ok {step!.Text}{note}");
                running = null;
            }
        }
        catch (Exception e)
        {
            Console.WriteLine($"FAILED line {step?.Line} {step?.Text}: {(e is DriveException ? e.Message : e)}");
            Quit(1);
        }
    }

    static void Quit(int code)
    {
        Console.Out.Flush();
        Host.Current?.Quit(code);
    }

    IEnumerator Do(DriveStep s) => s.Verb switch
    {
        "until" => Until(s, () => new Shown().Find(s[0]) != null, $"{s[0]} is not shown", 1),
        "gone" => Until(s, () => new Shown().Find(s[0]) == null, $"{s[0]} is still shown", 1),
        "reads" => Until(s, () => Reads(s[0], s[1]), $"{s[0]} reads \"{Text(s[0])}\"", 2),
        "scene" => Until(s, () => Scenes.Active.Name == s[0], "another scene is current", 1),
        "app" => OpenApp(s[0]),
        "tap" when s.Args.Length == 2 && float.TryParse(s[0], out _) => TapAt(new(s.Number(0), s.Number(1))),
        "tap" => Press(s, 0),
        "hold" => Press(s, s.Number(1)),
        "drag" => Drag(s),
        "wheel" => Wheel(s),
        "key" => Key(s[0]),
        "type" => Type(string.Join(' ', s.Args)),
        "restart" => Restart(),
        "away" => Away(s.Number(0)),
        "frames" => Frames((int)s.Number(0)),
        "shot" => Shot(s[0]),
        "tree" => Tree(s),
        "stats" => Stats(s),
        "costs" => Costs(s),
        _ => throw new DriveException("there is no such step"),
    };

    /// <summary>Waits for game time, so that a slow machine changes nothing.</summary>
    static IEnumerator Until(DriveStep s, Func<bool> done, string reason, int secondsAt)
    {
        var end = Clock.RealTime + s.Number(secondsAt, Patience);
        while (!done())
        {
            if (Clock.RealTime > end) throw new DriveException(reason);
            yield return null;
        }
    }

    static string Text(string name)
    {
        var labels = new Shown().Find(name)?.GetAll<Engine.Text>(hidden: false) ?? [];
        return string.Join(" ", labels.Select(Shown.Plain));
    }

    static bool Reads(string name, string text) => Text(name).Contains(text.Trim('"'));

    /// <summary>As home's icons do, over whatever is there.</summary>
    static IEnumerator OpenApp(string name)
    {
        if (!Enum.TryParse<SceneId>(name, true, out var id)) throw new DriveException("there is no such scene");
        AppSceneManager.LoadAppScene(id, null);
        while (AppSceneManager.IsLoading) yield return null;
    }

    /// <summary>As after a change of account: forgets the play so far and comes to the title.</summary>
    static IEnumerator Restart()
    {
        VemraUtil.Scene.SceneManager.Load(SceneId.SceneRoot, false, false);
        while (Scenes.Active.Name != nameof(SceneId.SceneRoot)) yield return null;
    }

    static IEnumerator Frames(int count)
    {
        for (var i = 0; i < count; i++) yield return null;
    }

    IEnumerator Tree(DriveStep s)
    {
        if (s.Args.Length == 0) new Shown().Print(Console.Out);
        else
        {
            using var file = new StreamWriter(s[0]);
            new Shown().Print(file);
        }
        yield break;
    }
}
