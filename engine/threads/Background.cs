namespace Engine;

/// <summary>Runs work on other threads; what has finished becomes visible on the main thread once a frame.</summary>
public static class Background
{
    static readonly object gate = new();
    static List<BackgroundWork> finished = [];
    static List<BackgroundWork> publishing = [];
    static int running;
    static int pending;
    static bool isStuck;

    /// <summary>Work that was started and is not yet published. Headless time waits for it.</summary>
    public static int Pending => Volatile.Read(ref pending);

    /// <summary>Real seconds for which a headless frame waits for work instead of its own length: with enough of it, the same play goes the same way on a busy machine.</summary>
    public static double Patience { get; set; }

    public static BackgroundWork Run(Action work) => Start(new BackgroundWork(), _ =>
        {
            work();
            return Task.CompletedTask;
        });

    public static BackgroundWork Run(Func<Task> work) => Start(new BackgroundWork(), _ => work());

    public static BackgroundWork<T> Run<T>(Func<T> work) => Start(new BackgroundWork<T>(), w =>
        {
            w.Result = work();
            return Task.CompletedTask;
        });

    /// <summary>Runs the action on the main thread when the next frame publishes. May be called from any thread.</summary>
    public static void Post(Action action)
    {
        var work = new BackgroundWork { Callback = action };
        Interlocked.Increment(ref pending);
        lock (gate)
            finished.Add(work);
    }

    /// <summary>
    /// Publishes finished work; the frame loop calls it in its first step. Headless it passes one frame's length:
    /// then this first waits at most so long until nothing runs any more, so that game time does not overtake work.
    /// </summary>
    public static void Publish(double waitSeconds = 0)
    {
        if (Pending == 0)
            return;
        lock (gate)
        {
            if (waitSeconds > 0)
                isStuck = !WaitForIdle(isStuck ? waitSeconds : Math.Max(waitSeconds, Patience));
            (finished, publishing) = (publishing, finished);
        }
        try
        {
            // All flags first: a callback may look at work that finished beside it.
            foreach (var work in publishing)
                work.IsFinished = true;
            Interlocked.Add(ref pending, -publishing.Count);
            foreach (var work in publishing)
                work.RunCallback();
        }
        finally
        {
            publishing.Clear();
        }
    }

    /// <summary>Forgets callbacks that nobody waits for any more. Work that runs goes on.</summary>
    internal static void Reset()
    {
        lock (gate)
        {
            Interlocked.Add(ref pending, -finished.Count);
            foreach (var work in finished)
                work.IsFinished = true;
            finished.Clear();
        }
    }

    /// <summary>False if something still runs after so long.</summary>
    static bool WaitForIdle(double seconds)
    {
        var end = Environment.TickCount64 + (long)Math.Ceiling(seconds * 1000);
        while (running > 0)
        {
            var left = end - Environment.TickCount64;
            if (left <= 0 || !Monitor.Wait(gate, (int)left))
                return false;
        }
        return true;
    }

    static TWork Start<TWork>(TWork work, Func<TWork, Task> body)
        where TWork : BackgroundWork
    {
        Interlocked.Increment(ref pending);
        lock (gate)
            running++;
        _ = Task.Run(async () =>
        {
            try
            {
                await body(work).ConfigureAwait(false);
            }
            catch (Exception e)
            {
                work.Error = e;
            }
            lock (gate)
            {
                finished.Add(work);
                if (--running == 0)
                    Monitor.PulseAll(gate);
            }
        });
        return work;
    }
}
