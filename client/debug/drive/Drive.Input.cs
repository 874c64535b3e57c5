namespace KITRA.Debug;

using System.Numerics;

public sealed partial class Drive
{
    static string InputIsOff => Hold.Holders is "" ? "input is off" : $"input is off: {Hold.Holders}";

    /// <summary>Presses a control at its centre once it stands still and takes touches, as a finger would.</summary>
    /// <param name="again">Clicks again so many seconds later, without looking what the first click has done.</param>
    IEnumerator Press(string name, float seconds, float? again = null)
    {
        const float closingTime = .6f;
        var last = new Vector2(float.NaN);
        double? coveredSince = null;
        var wait = Await(() =>
        {
            var shown = new Shown();
            if (shown.Find(name) is not { } node)
                return $"{name} is not shown";
            if (!InputSystem.Enabled)
                return InputIsOff;
            var centre = shown.Centre(node);
            var still = Vector2.Distance(centre, last) < .5f;
            last = centre;
            if (!still)
                return $"{name} does not stand still";
            var hit = InputSystem.HitTest(centre)?.Node;
            if (hit == null)
                note = " (nothing there takes touches)";
            else if (!IsNear(hit, node))
            {
                // A cover that only keeps touches away goes when what it waits for is done.
                // So does a dialog that is just closing; what stays there longer gets the tap.
                coveredSince ??= Clock.RealTime;
                if (!InputSystem.TakesClicks(hit) || IsNoticeToast(hit) || Clock.RealTime < coveredSince + closingTime)
                    return $"{hit.Path} covers it";
                note = $" (taken by {hit.Path})";
            }
            return IsTooSoon(centre) ? $"{name} has only just appeared" : null;
        });
        while (wait.MoveNext())
            yield return null;
        yield return TapAt(last, seconds);
        if (again is not { } pause)
            yield break;
        yield return Wait.UnscaledSeconds(pause);
        yield return TapAt(last);
    }

    /// <summary>Whoever looks first never taps so soon.</summary>
    internal static bool IsTooSoon(Vector2 at) => IsTooSoon(InputSystem.ClickTarget(InputSystem.HitTest(at)?.Node));

    static bool IsTooSoon(Node? target) => target != null && InputSystem.IsTooSoon(target);

    internal static IEnumerator TapAt(Vector2 at, float seconds = 0)
    {
        var start = at.Y;
        DeviceState.PointerMove(at.X, at.Y);
        DeviceState.PointerDown(at.X, at.Y);
        yield return null;
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end; )
        {
            // No hand is quite still. So much is not yet a drag.
            at.Y = Math.Min(at.Y + 1, start + InputSystem.DragThreshold - 1);
            DeviceState.PointerMove(at.X, at.Y);
            yield return null;
        }
        DeviceState.PointerUp(at.X, at.Y);
        yield return null;
        yield return null;
    }

    static IEnumerator Toast(string message)
    {
        Common.ToastCommonManager.SetToastCommon(message);
        yield break;
    }

    static bool IsNoticeToast(Node node) => node.Get<SceneHome.UI.NoticeWid.NoticeToastButton>() != null;

    static bool IsNear(Node hit, Node wanted) => hit.IsWithin(wanted) || wanted.IsWithin(hit) && InputSystem.TakesClicks(hit);

    /// <param name="rest">Frames for which the pointer stands still before and after it moves.</param>
    /// <param name="key">Pressed before the pointer is let go; "away": another window takes the focus.</param>
    static IEnumerator Drag(Vector2 from, Vector2 to, int frames, int rest = 0, string? key = null)
    {
        frames = Math.Max(1, frames);
        DeviceState.PointerMove(from.X, from.Y);
        DeviceState.PointerDown(from.X, from.Y);
        for (var i = 0; i <= rest; i++)
            yield return null;
        for (var i = 1; i <= frames; i++)
        {
            var at = Vector2.Lerp(from, to, (float)i / frames);
            DeviceState.PointerMove(at.X, at.Y);
            yield return null;
        }
        if (key != null)
            for (var press = key == "away" ? LoseFocus(0) : Key(key); press.MoveNext(); )
                yield return null;
        for (var i = 0; i < rest; i++)
            yield return null;
        DeviceState.PointerUp(to.X, to.Y);
        yield return null;
    }

    static IEnumerator Pinch(Vector2 from, Vector2 to)
    {
        DeviceState.KeyDown(Engine.Key.Control);
        for (var drag = Drag(from, to, 12); drag.MoveNext(); )
            yield return null;
        DeviceState.KeyUp(Engine.Key.Control);
    }

    static IEnumerator Carry(DriveStep s)
    {
        var shown = new Shown();
        Vector2 Centre(string name) => shown.Centre(shown.Find(name) ?? throw new DriveException($"{name} is not shown"));
        while (IsTooSoon(Centre(s[0])))
            yield return null;
        yield return Drag(Centre(s[0]), Centre(s[1]), 12, rest: 30, key: s.Args.ElementAtOrDefault(2));
    }

    static IEnumerator Wheel(DriveStep s)
    {
        var shown = new Shown();
        for (var wait = Await(() => (shown = new()).Find(s[0]) != null ? null : $"{s[0]} is not shown"); wait.MoveNext(); )
            yield return null;
        var at = shown.Centre(shown.Find(s[0])!);
        DeviceState.PointerMove(at.X, at.Y);
        DeviceState.Wheel(at.X, at.Y, s.Number(1));
        yield return null;
    }

    internal static IEnumerator Key(string name)
    {
        if (name == "shake")
        {
            DeviceState.KeyDown(Input.ShakeKey);
            for (var end = Clock.RealTime + 1; Clock.RealTime < end; )
                yield return null;
            DeviceState.KeyUp(Input.ShakeKey);
            yield break;
        }
        if (!Enum.TryParse<Key>(char.IsDigit(name[0]) ? "D" + name : name, true, out var key))
            throw new DriveException($"there is no key {name}");
        while (key is Engine.Key.Enter or Engine.Key.Space && IsTooSoon(FocusRing.Current ?? FocusRing.MainButton?.Invoke()))
            yield return null;
        DeviceState.KeyDown(key);
        yield return null;
        DeviceState.KeyUp(key);
        yield return null;
    }

    /// <summary>Presses a key until it has chosen that control, as who plays without a mouse does.</summary>
    static IEnumerator Choose(string name, string key)
    {
        const int most = 100,
            pause = 6;
        for (var pressed = 0; pressed < most; pressed++)
        {
            for (var press = Key(key); press.MoveNext(); )
                yield return null;
            yield return Wait.Frames(pause);
            if (
                FocusRing.Current is { } chosen
                && new Shown().Find(name) is { } wanted
                && (chosen.IsWithin(wanted) || wanted.IsWithin(chosen))
            )
                yield break;
        }
        throw new DriveException($"{most} times {key} never choose {name}");
    }

    static IEnumerator Type(string text)
    {
        for (
            var wait = Await(static () =>
                TextFocus.Target == null ? "no input has the focus"
                : InputSystem.Enabled ? null
                : InputIsOff
            );
            wait.MoveNext();

        )
            yield return null;
        DeviceState.Text(text);
        yield return null;
        yield return null;
    }

    /// <summary>Another window takes the focus for so long; the game stays in view and runs on.</summary>
    static IEnumerator LoseFocus(float seconds)
    {
        DeviceState.Post(new(DeviceEventKind.FocusLost));
        yield return Wait.UnscaledSeconds(seconds);
        DeviceState.Post(new(DeviceEventKind.FocusGained));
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
