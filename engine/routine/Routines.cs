namespace Engine;

using System.Collections;

/// <summary>Advances all running routines once a frame, in start order.</summary>
public static class Routines
{
    static readonly List<Routine> running = [];

    public static int Count => running.Count;

    internal static Routine Start(Component host, IEnumerator steps)
    {
        if (!host.Exists() || host.Node == null || !host.Node.ActiveInTree)
        {
            Log.Warn($"no routine starts on the hidden {host}");
            return Routine.Empty;
        }
        var routine = new Routine(host, steps);
        (host.routines ??= []).Add(routine);
        running.Add(routine);
        routine.Advance();
        return routine.IsRunning ? routine : Routine.Empty;
    }

    internal static void StopAll(Component host)
    {
        if (host.routines is not { Count: > 0 } own)
            return;
        foreach (var routine in own.ToArray())
            routine.Stop();
    }

    internal static void Update()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
            running[i].Update();
        Sweep();
    }

    internal static void EndFrame()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
            running[i].EndFrame();
        Sweep();
    }

    static void Sweep()
    {
        var kept = 0;
        for (var i = 0; i < running.Count; i++)
            if (running[i].IsRunning)
                running[kept++] = running[i];
        running.RemoveRange(kept, running.Count - kept);
    }

    internal static void Reset()
    {
        foreach (var routine in running.ToArray())
            routine.Stop();
        running.Clear();
    }
}
