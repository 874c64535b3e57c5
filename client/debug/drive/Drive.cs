namespace KITRA.Debug;

using KITRA.SceneHome.App;

/// <summary>Plays a script of taps through the real input path; the first step that fails ends the game with exit code 1.</summary>
public sealed partial class Drive(TextReader script, int? seed = null, string? shots = null)
{
    const float Patience = 30;

    readonly IEnumerator<DriveStep> steps = DriveStep.Read(script).GetEnumerator();
    readonly Faults faults = new();
    DriveStep? step;
    Routine? running;
    ReadingPace? pace;
    string note = "";

    /// <summary>The frame in which the last step that is no `sound` began.</summary>
    long beganAt;
    static bool isOver;

    /// <summary>Opens a script; "-" is the standard input.</summary>
    public static Drive Open(string file, int? seed, string? shots)
    {
        Host.Quitting += FailIfUnfinished;
        return new(file == "-" ? Console.In : new StreamReader(file), seed, shots);
    }

    /// <summary>A game that leaves by itself, as after a tap on Quit, has not played the rest of the script.</summary>
    static void FailIfUnfinished()
    {
        if (isOver)
            return;
        Console.WriteLine("FAILED: the game quit before the end of the drive");
        Quit(1);
    }

    /// <summary>Before each frame: goes on with the present step, or takes the next ones.</summary>
    public void Update()
    {
        MeasureFrame();
        pace?.Update();
        Advance();
        // Searching the screen makes garbage that is not the game's.
        lastBytes = GC.GetAllocatedBytesForCurrentThread();
    }

    void Advance()
    {
        try
        {
            ThrowIfFlashing();
            while (true)
            {
                if (running == null)
                {
                    if (!steps.MoveNext())
                    {
                        CheckBroken();
                        Quit(0);
                        return;
                    }
                    step = steps.Current;
                    if (step.Verb != "sound")
                        beganAt = Engine.Clock.Frame;
                    note = "";
                    running = Routine.ByHand(Do(step));
                }
                var goesOn = running.Step();
                if (running.Failure == null)
                    faults.ThrowIfLogged();
                if (goesOn)
                    return;
                if (running.Failure is { } failure)
                    throw failure;
                ThrowIfRawKey();
                Console.WriteLine($"ok {step!.Text}{note}");
                running = null;
            }
        }
        catch (Exception e)
        {
            Console.WriteLine($"FAILED line {step?.Line} {step?.Text}: {(e is DriveException or IOException ? e.Message : e)}");
            foreach (var move in trail)
                Console.WriteLine($"  after {move}");
            Capture.IsBlank = false;
            if (shots != null)
            {
                SaveScreen(Path.Combine(shots, "FAILED.png"));
                using var tree = new StreamWriter(Path.Combine(shots, "FAILED.txt"));
                new Shown().Print(tree);
            }
            Quit(1);
        }
    }

    void ThrowIfRawKey()
    {
        foreach (var line in LayoutCheck.RawKeys())
        {
            if (!faults.TryAllow(line))
                throw new DriveException(line);
            // The label will still be there after the next step.
            faults.Tolerate(line);
        }
    }

    static void Quit(int code)
    {
        isOver = true;
        Console.Out.Flush();
        Host.Current?.Quit(code);
    }

    IEnumerator Do(DriveStep s) =>
        s.Verb switch
        {
            "until" => Await(() => new Shown().Find(s[0]) != null ? null : $"{s[0]} is not shown", s.Number(1, Patience)),
            "gone" => Await(() => new Shown().Find(s[0]) == null ? null : $"{s[0]} is still shown", s.Number(1, Patience)),
            "reads" => Await(() =>
                Read(s[0]) is not { } text ? $"{s[0]} is not shown"
                : text.Contains(s.Rest(1)) ? null
                : $"{s[0]} reads \"{text}\""
            ),
            "scene" => Await(() => Scenes.Active.Name == s[0] ? null : $"{Scenes.Active.Name} is current", s.Number(1, Patience)),
            "music" => Await(() =>
                Sound.Manager.CurrentBgmId is var playing && playing == s.Rest(0) ? null : $"the music is \"{playing}\""
            ),
            "sound" => AwaitSound(s[0]),
            "app" => OpenApp(s[0]),
            "drawers" => OpenDrawers((int)s.Number(0)),
            "show" => Show(s[0]),
            "toast" => Toast(s.Rest(0)),
            "duel" => Duel(s),
            "lesson" => Lesson(s[0], s[1]),
            "heed" => Heed(),
            "language" => Press(OwnLanguage, 0),
            "reader" => StartReader(s.Args.Contains("pictures")),
            "within" => EndWithin(s[0]),
            "prologue" => AwaitPrologueStep(s[0]),
            "dance" => Dance(s.Number(0, 300)),
            "story" => PlayStory(s[0]),
            "proofread" => Proofread(s),
            "announce" => Announce((int)s.Number(0)),
            "backlog" => Backlog((int)s.Number(0), (int)s.Number(1)),
            "read" => ReadStory(s[0]),
            "tap" when s.Args.Length == 2 && float.TryParse(s[0], out _) => TapAt(new(s.Number(0), s.Number(1))),
            "tap" => Press(s[0], 0),
            "twice" => Press(s[0], 0, again: s.Number(1, .2f)),
            "hold" => Press(s[0], s.Number(1)),
            "drag" => Drag(new(s.Number(0), s.Number(1)), new(s.Number(2), s.Number(3)), (int)s.Number(4, 12)),
            "pinch" => Pinch(new(s.Number(0), s.Number(1)), new(s.Number(2), s.Number(3))),
            "visit" => Visit((int)s.Number(0)),
            "farewell" => PlayAnyVisit(),
            "listen" => Listen(s[0]),
            "stroke" => Stroke(s),
            "carry" => Carry(s),
            "wheel" => Wheel(s),
            "key" => Key(s[0]),
            "choose" => Choose(s[0], s.Args is [_, var key] ? key : "tab"),
            "type" => Type(s.Rest(0)),
            "restart" => Restart(),
            "away" => s.Args.Contains("focus") ? LoseFocus(s.Number(0)) : Away(s.Number(0)),
            "frames" => Frames((int)s.Number(0)),
            "shot" => Shot(s[0]),
            "wordless" => Wordless(s[0]),
            "film" => Film(s),
            "flashes" => WatchFlashes(),
            "expect" => Expect(s.Rest(0)),
            "break" => Break(s[0]),
            "home" => GoHome(),
            "arrive" => Await(static () => SceneHome.SceneHome.TakesTaps ? null : "home takes no taps"),
            "wander" => Wander((int)s.Number(0), s.Args is [_, "spoiled"]),
            "spoil" => Spoil(s),
            "clock" => MoveClock(s[0]),
            "moneyless" => StopSelling(),
            "computer" => TurnComputerClock(s[0]),
            "cast" => Cast((int)s.Number(0), s.Args is [_, "wrong"], s.Args is [_, "drag"]),
            "held" => TellHolds(),
            "tree" => Tree(s),
            "baseline" => MeasureTitle(s),
            "measure" => BeginMeasuring(s),
            "measured" => EndMeasuring(),
            "skim" => Skim(s),
            "leaf" => Leaf(s),
            "stats" => Stats(s),
            "costs" => Costs(s),
            DriveStep.Unclosed => throw new DriveException("a quote is not closed"),
            _ => throw new DriveException("there is no such step"),
        };

    /// <summary>Waits until nothing is missing; by game time, so that a slow machine changes nothing. Steps run it in themselves: an inner routine would keep its failure.</summary>
    static IEnumerator Await(Func<string?> missing, float seconds = Patience)
    {
        for (var end = Clock.RealTime + seconds; missing() is { } reason; )
        {
            if (Clock.RealTime >= end)
                throw new DriveException(reason);
            yield return null;
        }
    }

    /// <summary>An effect by its purpose, or the name of its file.</summary>
    IEnumerator AwaitSound(string name)
    {
        var id = Enum.TryParse<SeId>(name, out var purpose) ? SePlayer.SoundId(purpose)! : name;
        return Await(() => Sound.Manager.HasPlayedSince(id, beganAt) ? null : $"{name} has not been played");
    }

    /// <summary>What the player reads there; null while it is not shown.</summary>
    static string? Read(string name) =>
        new Shown().Find(name) is not { } node
            ? null
            : string.Join(" ", node.GetAll<Text>(hidden: false).Where(static l => l.IsActive).Select(Shown.Plain));

    static IEnumerator OpenDrawers(int eventId)
    {
        SceneBoxGacha.SceneBoxGacha.PlayBoxGachaScene(eventId, 0);
        yield break;
    }

    /// <summary>As home's icons do, over whatever is there.</summary>
    static IEnumerator OpenApp(string name)
    {
        if (!Enum.TryParse<SceneId>(name, true, out var id))
            throw new DriveException("there is no such scene");
        // Until then the request would be ignored.
        for (var wait = Await(static () => AppSceneManager.IsBusy ? "another app is still opening" : null); wait.MoveNext(); )
            yield return null;
        AppSceneManager.LoadAppScene(id, null);
        // A warning over the cover waits for the player.
        yield return Wait.While(static () => AppSceneManager.IsCovered && !Modal.ModalManager.IsOpen<Modal.ModalCommon>());
    }

    static IEnumerator Show(string template)
    {
        if (!Templates.Has(template))
            throw new DriveException("there is no such template");
        VemraUtil.Scene.SceneManager.SetCanvasCamera(Templates.Make(template), true);
        yield return null;
    }

    static IEnumerator Lesson(string type, string step)
    {
        if (
            !Enum.TryParse<KITRA.Network.TutorialType>(type, out var lesson)
            || !Enum.TryParse<KITRA.Tutorial.TutorialStep>(step, out var at)
        )
            throw new DriveException("there is no such tutorial or step");
        KITRA.Tutorial.TutorialManager.SetTutorialStep(lesson, at, false);
        yield break;
    }

    /// <summary>As after a change of account: forgets the play so far and comes to the title.</summary>
    static IEnumerator Restart()
    {
        VemraUtil.Scene.SceneManager.Load(SceneId.SceneRoot, false, false);
        while (Scenes.Active.Name != nameof(SceneId.SceneRoot))
            yield return null;
    }

    IEnumerator Expect(string text)
    {
        faults.Expect(text);
        yield break;
    }

    static IEnumerator Frames(int count)
    {
        for (var i = 0; i < count; i++)
            yield return null;
    }

    IEnumerator TellHolds()
    {
        note = $" ({(Hold.Holders is "" ? "nothing is held" : Hold.Holders)})";
        yield break;
    }

    static IEnumerator Tree(DriveStep s)
    {
        var shown = new StringWriter();
        new Shown().Print(shown);
        if (s.Args.Length == 0)
            Console.Write(shown);
        else
            Files.WriteText(s[0], shown.ToString());
        yield break;
    }
}
