using System.Collections;
using System.Numerics;
using Engine;

namespace KITRA.Debug;

public sealed partial class Drive
{
    /// <summary>Presses a control at its centre once it stands still and takes touches, as a finger would.</summary>
    IEnumerator Press(DriveStep s, float seconds)
    {
        var end = Clock.RealTime + Patience;
        var reason = "";
        var last = new Vector2(float.NaN);
        while (true)
        {
            var shown = new Shown();
            if (shown.Find(s[0]) is not { } node) reason = $"{s[0]} is not shown";
            else if (!InputSystem.Enabled) reason = "input is off";
            else
            {
                var centre = shown.Centre(node);
                var still = Vector2.Distance(centre, last) < .5f;
                last = centre;
                var hit = InputSystem.HitTest(centre)?.Node;
                if (!still) reason = $"{s[0]} does not stand still";
                else if (hit != null && !IsNear(hit, node) && IsBare(hit)) reason = $"{hit.Path} covers it";
                else
                {
                    if (hit == null) note = " (nothing there takes touches)";
                    else if (!IsNear(hit, node)) note = $" (taken by {hit.Path})";
                    break;
                }
            }
            if (Clock.RealTime > end) throw new DriveException(reason);
            yield return null;
        }
        yield return TapAt(last, seconds);
    }

    static IEnumerator TapAt(Vector2 at, float seconds = 0)
    {
        DeviceState.PointerMove(at.X, at.Y);
        DeviceState.PointerDown(at.X, at.Y);
        yield return null;
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end;) yield return null;
        DeviceState.PointerUp(at.X, at.Y);
        yield return null;
        yield return null;
    }

    static bool IsNear(Node hit, Node wanted)
    {
        for (var node = hit; node != null; node = node.Parent)
            if (node == wanted) return true;
        for (var node = wanted; node != null; node = node.Parent)
            if (node == hit) return InputSystem.TakesClicks(hit);
        return false;
    }

    /// <summary>A cover that only keeps touches away: it goes when what it waits for is done.</summary>
    static bool IsBare(Node hit) => !InputSystem.TakesClicks(hit);

    static IEnumerator Drag(DriveStep s)
    {
        var (from, to) = (new Vector2(s.Number(0), s.Number(1)), new Vector2(s.Number(2), s.Number(3)));
        var frames = Math.Max(1, (int)s.Number(4, 12));
        DeviceState.PointerMove(from.X, from.Y);
        DeviceState.PointerDown(from.X, from.Y);
        yield return null;
        for (var i = 1; i <= frames; i++)
        {
            var at = Vector2.Lerp(from, to, (float)i / frames);
            DeviceState.PointerMove(at.X, at.Y);
            yield return null;
        }
        DeviceState.PointerUp(to.X, to.Y);
        yield return null;
    }

    IEnumerator Wheel(DriveStep s)
    {
        var shown = new Shown();
        for (var end = Clock.RealTime + Patience; shown.Find(s[0]) == null; shown = new())
        {
            if (Clock.RealTime > end) throw new DriveException($"{s[0]} is not shown");
            yield return null;
        }
        var at = shown.Centre(shown.Find(s[0])!);
        DeviceState.PointerMove(at.X, at.Y);
        DeviceState.Wheel(at.X, at.Y, s.Number(1));
        yield return null;
    }

    static IEnumerator Key(string name)
    {
        if (name == "shake")
        {
            DeviceState.KeyDown(InputSystem.ShakeKey);
            for (var end = Clock.RealTime + 1; Clock.RealTime < end;) yield return null;
            DeviceState.KeyUp(InputSystem.ShakeKey);
            yield break;
        }
        if (!Enum.TryParse<Key>(name, true, out var key)) throw new DriveException($"there is no key {name}");
        DeviceState.KeyDown(key);
        yield return null;
        DeviceState.KeyUp(key);
        yield return null;
    }

    static IEnumerator Type(string text)
    {
        DeviceState.Text(text.Trim('"'));
        yield return null;
        yield return null;
    }

    /// <summary>Puts the game away and brings it back after so much game time.</summary>
    static IEnumerator Away(float seconds)
    {
        DeviceState.Post(new(DeviceEventKind.Minimised));
        yield return null;
        Clock.Skip(seconds);
        DeviceState.Post(new(DeviceEventKind.Restored));
        yield return null;
    }
}
