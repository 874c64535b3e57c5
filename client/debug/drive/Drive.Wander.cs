using System.Collections;
using System.Numerics;
using Engine;

namespace KITRA.Debug;

// Plays at random, as a restless player would.
public sealed partial class Drive
{
    const int MovesBetweenHomes = 100;
    const int MovesRemembered = 12;
    const int LooksBetweenTouches = 24;

    readonly Random wandering = new(seed ?? Environment.TickCount);

    /// <summary>The latest random moves, printed when the drive fails.</summary>
    readonly Queue<string> trail = new();

    IEnumerator Wander(int moves)
    {
        // The stand-in store lets a player decline a payment, which the game reports.
        faults.Tolerate("[PurchaseManager.OnPurchaseFailed]");
        for (var made = 0; made < moves; made++)
        {
            if (made % MovesBetweenHomes == 0)
                for (var home = GoHome(); home.MoveNext(); )
                    yield return home.Current;
            for (var wait = AwaitTargets(); wait.MoveNext(); )
                yield return wait.Current;
            yield return RandomMove();
            // Now and then the next move comes at once, in the middle of whatever this one started.
            yield return Frames(wandering.Next(5) == 0 ? wandering.Next(4) : wandering.Next(15, 45));
            ThrowIfRawKey();
        }
        for (var home = GoHome(); home.MoveNext(); )
            yield return home.Current;
        trail.Clear();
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
        var (node, point) = targets[wandering.Next(targets.Count)];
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

    void Remember(string move)
    {
        trail.Enqueue($"{Scenes.Active.Name}: {move}");
        if (trail.Count > MovesRemembered)
            trail.Dequeue();
    }
}
