namespace Engine;

using System.Collections;

/// <summary>Handle of a started routine. Handles are never reused; an empty one has ended.</summary>
public sealed class Routine : IOperation
{
    internal enum Phase : byte
    {
        Running,
        Ended,
        Stopped,
        Failed,
    }

    const int SpinLimit = 10_000;

    /// <summary>The handle of a routine that ended in the call that started it.</summary>
    public static readonly Routine Empty = new(null, null) { phase = Phase.Ended };

    /// <summary>The next step of a routine called "Class.Method" throws, to see what a fault there leads to. Null once it has.</summary>
    public static string? ToBreak { get; set; }

    readonly List<IEnumerator> stack = [];
    readonly string name;
    internal readonly Component? Host;
    Phase phase;
    bool isStepping,
        stopAsked,
        isHeld;

    // What it waits for.
    long waitFrame;
    Wait.Kind? wait;
    double until;
    bool waitWhile;
    Func<bool>? condition;
    IOperation? operation;
    Routine? awaited;
    List<Routine>? waiters;

    internal Routine(Component? host, IEnumerator? steps)
    {
        Host = host;
        name = steps == null ? "" : NameOf(steps);
        if (steps != null)
            stack.Add(steps);
    }

    public bool IsRunning => phase == Phase.Running;
    public bool IsStopped => phase == Phase.Stopped;
    public bool IsFailed => phase == Phase.Failed;
    public bool IsFinished => phase != Phase.Running;
    public object? Result { get; private set; }
    public Exception? Failure { get; private set; }

    /// <summary>A routine without a host, stepped by hand. Who steps it reads its failure.</summary>
    public static Routine ByHand(IEnumerator steps) => new(null, steps);

    /// <summary>Takes one step if its wait is over; false once it has ended.</summary>
    public bool Step()
    {
        if (IsRunning && !isStepping && IsDue())
            Advance();
        return IsRunning;
    }

    public void Hold() => isHeld = IsRunning;

    /// <summary>Goes on with a step at once.</summary>
    public void Resume()
    {
        if (!isHeld)
            return;
        isHeld = false;
        if (!isStepping && awaited == null)
            Advance();
        else if (awaited is { IsRunning: false })
            Wake(awaited);
    }

    /// <summary>Ends it with all inner routines, innermost first; a routine that stops itself runs on to its next wait.</summary>
    public void Stop()
    {
        if (!IsRunning || stopAsked)
            return;
        if (isStepping)
        {
            stopAsked = true;
            return;
        }
        End(Phase.Stopped);
    }

    // ---- steps

    internal void Update()
    {
        if (!IsRunning || isHeld || isStepping || awaited != null)
            return;
        if (operation is { IsAbandoned: true })
        {
            Stop();
            return;
        }
        // A wait that began in this frame ends in the next one at the earliest.
        if (waitFrame == Clock.Frame || wait == Wait.Kind.EndOfFrame || !IsDue())
            return;
        Advance();
    }

    internal void EndFrame()
    {
        if (IsRunning && !isHeld && wait == Wait.Kind.EndOfFrame)
            Advance();
    }

    bool IsDue()
    {
        return wait switch
        {
            null when operation != null => Test(),
            null => awaited == null,
            Wait.Kind.Frames => Clock.Frame >= until,
            // Half a microsecond of slack: sums of frame times must not cost a frame more.
            Wait.Kind.Seconds => Clock.Time >= until - 5e-7,
            Wait.Kind.UnscaledSeconds => Clock.UnscaledTime >= until - 5e-7,
            Wait.Kind.Until => Test(),
            _ => true,
        };
    }

    bool Test()
    {
        try
        {
            return operation != null ? operation.IsFinished : condition!() != waitWhile;
        }
        catch (Exception e)
        {
            Log.Error($"what routine {name} of {Host?.ToString() ?? "no host"} waits for", e);
            return true;
        }
    }

    internal void Advance()
    {
        wait = null;
        condition = null;
        operation = null;
        awaited = null;
        isStepping = true;
        var spins = 0;
        while (true)
        {
            if (++spins > SpinLimit)
            {
                Log.Once($"routine {name} resumed {SpinLimit} times in one step");
                break;
            }
            var top = stack[^1];
            bool moved;
            object? yielded = null;
            try
            {
                if (ToBreak != null)
                    BreakIfAsked(top);
                moved = top.MoveNext();
                if (moved)
                    yielded = top.Current;
            }
            catch (Exception e)
            {
                if (Host != null || stack.Count > 1)
                    Log.Error($"routine {NameOf(top)} of {Host?.ToString() ?? "no host"}", e);
                Outcome.Failures.AddOrUpdate(top, e);
                // Those further out go on; each may ask whether all inside it went well.
                foreach (var steps in stack)
                    Outcome.Troubles.AddOrUpdate(steps, e);
                if (stack.Count == 1)
                    Failure = e;
                moved = false;
            }
            if (!moved)
            {
                Close(top);
                stack.RemoveAt(stack.Count - 1);
                if (stack.Count > 0)
                    continue;
                isStepping = false;
                if (Outcome.Values.TryGetValue(top, out var result))
                    Result = result;
                End(Failure != null ? Phase.Failed : Phase.Ended);
                return;
            }
            if (yielded is Outcome outcome)
            {
                if (outcome.Value != null)
                    Outcome.Values.AddOrUpdate(top, outcome.Value);
                continue;
            }
            if (WaitsFor(yielded))
                break;
        }
        isStepping = false;
        waitFrame = Clock.Frame;
        if (stopAsked)
            End(Phase.Stopped);
    }

    static void BreakIfAsked(IEnumerator steps)
    {
        var name = NameOf(steps);
        if (name != ToBreak)
            return;
        ToBreak = null;
        throw new InvalidOperationException($"{name} was asked to break");
    }

    /// <summary>Sets up the wait; false if there is nothing to wait for.</summary>
    bool WaitsFor(object? yielded)
    {
        switch (yielded)
        {
            case null:
                return true;
            case Wait w:
                var what = w.What;
                var amount = w.Amount;
                var test = w.Condition;
                w.Release();
                if (what == Wait.Kind.Until)
                {
                    condition = test;
                    waitWhile = amount != 0;
                    if (Test())
                    {
                        condition = null;
                        return false;
                    }
                }
                wait = what;
                until = what switch
                {
                    Wait.Kind.Frames => Clock.Frame + Math.Max(1, amount),
                    Wait.Kind.Seconds => Clock.Time + amount,
                    Wait.Kind.UnscaledSeconds => Clock.UnscaledTime + amount,
                    _ => 0,
                };
                return true;
            case Routine other:
                if (!other.IsRunning || other == this)
                    return false;
                awaited = other;
                (other.waiters ??= []).Add(this);
                return true;
            case IEnumerator inner:
                stack.Add(inner);
                return false;
            case IOperation op:
                if (op.IsFinished)
                    return false;
                operation = op;
                return true;
            default:
                Log.Error($"routine {name} cannot wait for a {yielded.GetType().Name}");
                return false;
        }
    }

    void End(Phase how)
    {
        phase = how;
        awaited?.waiters?.Remove(this);
        awaited = null;
        while (stack.Count > 0)
        {
            var inner = stack[^1];
            stack.RemoveAt(stack.Count - 1);
            Close(inner);
        }
        Host?.routines?.Remove(this);
        if (waiters == null)
            return;
        var list = waiters;
        waiters = null;
        foreach (var waiter in list)
        {
            if (!waiter.IsRunning)
                continue;
            if (how == Phase.Stopped)
            {
                waiter.awaited = null;
                waiter.Stop();
            }
            else
                waiter.Wake(this);
        }
    }

    void Wake(Routine ended)
    {
        if (isHeld || awaited != ended)
            return;
        Advance();
    }

    void Close(IEnumerator steps)
    {
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception e)
        {
            Log.Error($"end of routine {NameOf(steps)}", e);
        }
    }

    /// <summary>"Class.Method" out of the compiler's name for an iterator.</summary>
    static string NameOf(IEnumerator steps)
    {
        var type = steps.GetType();
        var end = type.Name.IndexOf('>');
        return type.Name.StartsWith('<') && end > 1 ? $"{type.DeclaringType?.Name}.{type.Name[1..end]}" : type.Name;
    }

    public override string ToString() => $"{name} ({phase})";
}
