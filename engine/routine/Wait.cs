namespace Engine;

using System.Collections;
using System.Runtime.CompilerServices;

/// <summary>What a routine yields to wait. The objects are reused: yield them at once, keep none.</summary>
public sealed class Wait
{
    internal enum Kind : byte
    {
        Frames,
        Seconds,
        UnscaledSeconds,
        Until,
        EndOfFrame,
    }

    static readonly Stack<Wait> pool = new();

    internal Kind What;
    internal double Amount;
    internal Func<bool>? Condition;

    Wait() { }

    public static Wait Frames(int count) => Take(Kind.Frames, count);

    public static Wait Seconds(float seconds) => Take(Kind.Seconds, seconds);

    public static Wait UnscaledSeconds(float seconds) => Take(Kind.UnscaledSeconds, seconds);

    /// <summary>Tested at once, then once a frame.</summary>
    public static Wait Until(Func<bool> condition) => Take(Kind.Until, 0, condition);

    public static Wait While(Func<bool> condition) => Take(Kind.Until, 1, condition);

    public static Wait EndOfFrame => Take(Kind.EndOfFrame, 0);

    static Wait Take(Kind what, double amount, Func<bool>? condition = null)
    {
        var wait = pool.TryPop(out var used) ? used : new Wait();
        wait.What = what;
        wait.Amount = amount;
        wait.Condition = condition;
        return wait;
    }

    internal void Release()
    {
        Condition = null;
        pool.Push(this);
    }
}

/// <summary>Marks a yielded value as the routine's outcome: it goes on at once, the last one counts.</summary>
public sealed class Outcome(object? value)
{
    public object? Value => value;

    public static readonly Outcome True = new(true),
        False = new(false);

    internal static readonly ConditionalWeakTable<IEnumerator, object> Values = [],
        Failures = [],
        Troubles = [];
}

/// <summary>Reads what an inner routine left behind: keep the call in a variable, yield it, then ask.</summary>
public static class OutcomeExtensions
{
    public static T? Result<T>(this IEnumerator routine) =>
        Outcome.Values.TryGetValue(routine, out var value) && value is T result ? result : default;

    /// <summary>No outcome differs from false.</summary>
    public static bool HasResult(this IEnumerator routine) => Outcome.Values.TryGetValue(routine, out _);

    /// <summary>What ended it too early; null if it came to its end.</summary>
    public static Exception? Failure(this IEnumerator routine) =>
        Outcome.Failures.TryGetValue(routine, out var e) ? (Exception)e : null;

    /// <summary>What ended it, or a routine that it ran inside itself, too early; null if all went well.</summary>
    public static Exception? Trouble(this IEnumerator routine) =>
        Outcome.Troubles.TryGetValue(routine, out var e) ? (Exception)e : null;
}
