using System.Collections;
using System.Numerics;
using Engine;
using KITRA.App;
using KITRA.Network;

namespace KITRA.Debug;

// Plays at random, as a restless player would.
public sealed partial class Drive
{
    const int MovesBetweenHomes = 100;
    const int MovesRemembered = 20;
    const int LooksBetweenTouches = 24;
    const int MovesBetweenMishaps = 25;

    static readonly string[] Texts = ["Mia", "12345678", "星の子", "<b>{0}", " "];
    static readonly string[] Mishaps = ["-9", "-7", "cut", "error", "garbage", "lost", "half"];

    readonly Random wandering = new(seed ?? Environment.TickCount);

    /// <summary>The latest random moves, printed when the drive fails.</summary>
    readonly Queue<string> trail = new();

    /// <summary>How often each node was chosen, by path.</summary>
    readonly Dictionary<string, int> timesChosen = [];

    IEnumerator Wander(int moves, bool spoils)
    {
        var movesByScene = new SortedDictionary<string, int>();
        // The stand-in store lets a player decline a payment, which the game reports.
        faults.Tolerate("[PurchaseManager.OnPurchaseFailed]");
        for (var made = 0; made < moves; made++)
        {
            if (made % MovesBetweenHomes == 0)
                for (var home = GoHomeAndCompareBalances(); home.MoveNext(); )
                    yield return home.Current;
            if (spoils && wandering.Next(MovesBetweenMishaps) == 0)
                SpoilNextCall();
            for (var wait = AwaitTargets(); wait.MoveNext(); )
                yield return wait.Current;
            movesByScene[Scenes.Active.Name] = movesByScene.GetValueOrDefault(Scenes.Active.Name) + 1;
            yield return RandomMove();
            // Now and then the next move comes at once, in the middle of whatever this one started.
            yield return Frames(wandering.Next(5) == 0 ? wandering.Next(4) : wandering.Next(15, 45));
            ThrowIfRawKey();
        }
        for (var home = GoHomeAndCompareBalances(); home.MoveNext(); )
            yield return home.Current;
        trail.Clear();
        note = $" ({string.Join(", ", movesByScene.Select(scene => $"{scene.Key} {scene.Value}"))})";
    }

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

    /// <summary>The least used of a few random targets, so that rare buttons and every app get their turn.</summary>
    TapTarget Choose(List<TapTarget> targets)
    {
        var target = wandering.GetItems(targets.ToArray(), 3).MinBy(one => timesChosen.GetValueOrDefault(one.Node.Path));
        timesChosen[target.Node.Path] = timesChosen.GetValueOrDefault(target.Node.Path) + 1;
        return target;
    }

    /// <summary>Waits until something can be tapped. A screen that hides its controls gets a touch now and then, which brings them back.</summary>
    static IEnumerator AwaitTargets()
    {
        var end = Clock.RealTime + HomePatience;
        for (var looks = 1; !InputSystem.Enabled || new Surface().Targets().Count == 0; looks++)
        {
            if (Clock.RealTime > end)
                throw new DriveException("nothing takes taps");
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
        return TapAt(point, isLong ? 1 : 0);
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
}
