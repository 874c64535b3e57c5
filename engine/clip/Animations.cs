namespace Engine;

using System.Runtime.InteropServices;

/// <summary>Advances tweens, clips, state machines and particles, in this order; the last writer wins.</summary>
static class Animations
{
    static readonly List<Tween> tweens = [];
    static readonly List<ClipPlayer> players = [];
    static readonly List<StateMachine> machines = [];
    static readonly List<Particles> particles = [];
    static readonly List<(Component Owner, ClipEvent? Event, Action? Call)> due = [];

    public static void Add(Tween tween) => tweens.Add(tween);

    public static void Add(ClipPlayer player)
    {
        if (!players.Contains(player))
            players.Add(player);
    }

    public static void Add(StateMachine machine)
    {
        if (!machines.Contains(machine))
            machines.Add(machine);
    }

    public static void Add(Particles effect)
    {
        if (!particles.Contains(effect))
            particles.Add(effect);
    }

    /// <summary>Events run once all has moved, so that what they start or stop is not undone.</summary>
    public static void Fire(Component owner, ClipEvent passed) => due.Add((owner, passed, null));

    public static void Fire(Action call) => due.Add((null!, null, call));

    public static void Update()
    {
        Adapting.Update();
        Veils.Update();
        Step(tweens, static t => t.Step());
        Step(players, static p => p.Step());
        Step(machines, static m => m.Step());
        Step(particles, static p => p.Step());
        // An event may make others due: those wait for the next frame.
        var count = due.Count;
        for (var i = 0; i < count; i++)
        {
            var (owner, passed, call) = due[i];
            try
            {
                if (call != null)
                    call();
                else if (owner.Exists())
                    ClipEvents.Call(owner, passed!);
            }
            catch (Exception e)
            {
                Log.Error(owner?.ToString() ?? "finished tween", e);
            }
        }
        due.RemoveRange(0, count);
    }

    /// <summary>The list may grow on the way; what has ended leaves it.</summary>
    static void Step<T>(List<T> all, Func<T, bool> step)
    {
        var count = all.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var one = all[i];
            if (step(one))
                all[kept++] = one;
        }
        if (kept == count)
            return;
        var rest = CollectionsMarshal.AsSpan(all)[count..];
        rest.CopyTo(CollectionsMarshal.AsSpan(all)[kept..]);
        all.RemoveRange(kept + rest.Length, count - kept);
    }

    public static void Reset()
    {
        tweens.Clear();
        players.Clear();
        machines.Clear();
        particles.Clear();
        due.Clear();
        Particles.Restart();
        Templates.Reset();
    }
}
