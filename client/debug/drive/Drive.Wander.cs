namespace KITRA.Debug;

using System.Numerics;
using System.Text.RegularExpressions;
using KITRA.App;
using KITRA.Tutorial;

// Plays at random, as a restless player would.
public sealed partial class Drive
{
    const int MovesBetweenHomes = 50;
    const int MovesRemembered = 60;

    /// <summary>Drawing the screen takes longer than playing it, so only some of the stills are real.</summary>
    const int MovesBetweenStills = 10;
    const int LooksBetweenTouches = 24;
    const int MovesBetweenMishaps = 25;
    const int TapsBetweenHurries = 4;

    /// <summary>After so many frames a hasty player presses Esc: in the middle of a tap, of a motion, of a load.</summary>
    static readonly int[] Hurries = [2, 6, 10, 20, 40];

    static readonly string[] Texts = ["Mia", "12345678", "星の子", "<b>{0}", " "];
    static readonly string[] Mishaps = ["-9", "-7", "cut", "error", "garbage", "lost", "half"];

    readonly Random wandering = new(seed ?? Environment.TickCount);
    int taps;

    /// <summary>The latest random moves, printed when the drive fails.</summary>
    readonly Queue<string> trail = new();

    /// <summary>How often each control was chosen; the rows of a list count as one.</summary>
    readonly Dictionary<string, int> timesChosen = [];

    /// <summary>Moves made in each scene and over each dialog.</summary>
    readonly SortedDictionary<string, int> visits = [];

    IEnumerator Wander(int moves, bool spoils)
    {
        visits.Clear();
        var nextHome = 0;
        // The stand-in store lets a player decline a payment, which the game reports.
        faults.Tolerate("[PurchaseManager.OnPurchaseFailed]");
        Background.Patience = 2;
        for (var made = 0; made < moves; made++)
        {
            Engine.Capture.IsBlank = made % MovesBetweenStills != 0;
            if (made >= nextHome || made >= nextHome - MovesBetweenHomes / 2 && IsOverrun(made))
            {
                nextHome = made + MovesBetweenHomes;
                for (var home = GoHomeAndCompareBalances(); home.MoveNext(); )
                    yield return home.Current;
                yield return OpenRarestApp();
            }
            if (spoils && wandering.Next(MovesBetweenMishaps) == 0)
                SpoilNextCall();
            for (var wait = AwaitTargets(); wait.MoveNext(); )
                yield return wait.Current;
            Count(visits, Scenes.Active.Name);
            yield return Pursue() ?? RandomMove();
            // Now and then the next move comes at once, in the middle of whatever this one started.
            yield return Frames(wandering.Next(5) == 0 ? wandering.Next(4) : wandering.Next(15, 45));
            ThrowIfRawKey();
        }
        for (var home = GoHomeAndCompareBalances(); home.MoveNext(); )
            yield return home.Current;
        trail.Clear();
        Engine.Capture.IsBlank = false;
        note = $" ({string.Join(", ", visits.Select(place => $"{place.Key} {place.Value}"))})";
    }

    /// <summary>Some screens, visits above all, hold a player much longer than others.</summary>
    bool IsOverrun(int made) =>
        Scenes.Active.Name != nameof(SceneId.SceneHome)
        && visits.GetValueOrDefault(Scenes.Active.Name) > MovesBetweenHomes + made / 12;

    static void Count(IDictionary<string, int> counts, string name) =>
        counts[name] = counts.TryGetValue(name, out var count) ? count + 1 : 1;

    void SpoilNextCall()
    {
        // One mishap at a time: a real server never refuses the second try of a call that it has carried out.
        if (NetworkManager.IsConnecting)
            return;
        var server = LocalServer.Running ?? throw new DriveException("the game has no server of its own");
        server.Spoil("", "clear", 1);
        var how = Mishaps[wandering.Next(Mishaps.Length)];
        var count = wandering.Next(4) == 0 ? 4 : 1;
        Remember($"spoil * {how} {count}");
        Spoil(server, "*", how, count);
    }

    /// <summary>The least used of a few random controls, so that rare buttons get their turn beside long lists. Often one that goes on with something, or nothing would ever be finished.</summary>
    TapTarget Choose(List<TapTarget> targets)
    {
        var kinds = targets.ToLookup(target => KindOf(target.Node));
        var eager = kinds.Where(kind => EagerButton().IsMatch(kind.Key)).ToArray();
        // The way from the map to a duel is long.
        var eagerness = Scenes.Active.Name == nameof(SceneId.SceneQuest) ? 80 : 33;
        var chosen = wandering
            .GetItems(eager.Length > 0 && wandering.Next(100) < eagerness ? eager : [.. kinds], 3)
            .MinBy(kind => timesChosen.GetValueOrDefault(kind.Key))!;
        var target = chosen.ElementAt(wandering.Next(chosen.Count()));
        Count(timesChosen, chosen.Key);
        if (Dialog().Match(target.Node.Path) is { Success: true } dialog)
            Count(visits, dialog.Value);
        return target;
    }

    /// <summary>The last names of its path, so that a header's button is the same in each app.</summary>
    static string KindOf(Node node) => Digits().Replace(string.Join('/', node.Path.Split('/').TakeLast(3)), "#");

    /// <summary>Waits until something can be tapped. A screen that hides its controls gets a touch now and then, which brings them back.</summary>
    static IEnumerator AwaitTargets()
    {
        var end = Clock.RealTime + HomePatience;
        for (var looks = 1; !InputSystem.Enabled || new Surface().Targets().Count == 0; looks++)
        {
            if (Clock.RealTime > end)
                throw new DriveException($"nothing takes taps; {(InputSystem.Enabled ? "input is on" : InputIsOff)}");
            // A lesson's message takes a touch anywhere, also while input is off.
            if ((InputSystem.Enabled || Tutorial.TutorialManager.IsMessageOpen) && looks % LooksBetweenTouches == 0)
                yield return TapAt(Screen.Size / 2);
            yield return Frames(5);
        }
    }

    IEnumerator RandomMove()
    {
        var surface = new Surface();
        var targets = surface.Targets();
        var roll = wandering.Next(100);
        if (roll < 8 || targets.Count == 0 || AsksSomethingFinal(surface))
        {
            Remember("key escape");
            return Key("escape");
        }
        if (TextFocus.Target != null && roll < 50)
        {
            var text = Texts[wandering.Next(Texts.Length)];
            Remember($"type {text}");
            return Retype(text);
        }
        var (node, point) = Choose(targets);
        if (roll >= 96)
        {
            var onto = targets[wandering.Next(targets.Count)];
            Remember($"carry {node.Path} {onto.Node.Path}");
            return Drag(point, onto.Point, 12, rest: 30);
        }
        if (roll < 18)
        {
            var to = Vector2.Clamp(
                point + new Vector2(wandering.Next(-400, 401), wandering.Next(-250, 251)),
                Vector2.One,
                Screen.Size - Vector2.One
            );
            Remember($"drag {point.X:0} {point.Y:0} {to.X:0} {to.Y:0} # {node.Path}");
            return Drag(point, to, 8);
        }
        var isLong = roll < 22;
        Remember($"{(isLong ? "hold" : "tap")} {node.Path}");
        return ++taps % TapsBetweenHurries == 0 ? TapAndEscape(point) : TapAt(point, isLong ? 1 : 0);
    }

    IEnumerator TapAndEscape(Vector2 point)
    {
        var frames = Hurries[wandering.Next(Hurries.Length)];
        yield return TapAt(point);
        yield return Frames(frames);
        if (AsksSomethingFinal(new Surface()))
            yield break;
        Remember($"key escape # after {frames} frames");
        yield return Key("escape");
    }

    /// <summary>Erases first, or a form would keep a refused text for ever.</summary>
    static IEnumerator Retype(string text)
    {
        for (var erased = 0; erased < 12; erased++)
            yield return Key("backspace");
        DeviceState.Text(text);
        yield return null;
    }

    void Remember(string move)
    {
        trail.Enqueue($"{Scenes.Active.Name}: {move}");
        if (trail.Count > MovesRemembered)
            trail.Dequeue();
    }

    [GeneratedRegex(@"Modal_\w+")]
    private static partial Regex Dialog();

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();

    /// <summary>By the last name of the path; a map's parts are lanterns.</summary>
    [GeneratedRegex(
        "(ok|yes|positive|start|join|open|release|level_?up|composite|prepare|decision|receive|send|answer|reply|lantern)[^/]*$",
        RegexOptions.IgnoreCase
    )]
    private static partial Regex EagerButton();
}
