namespace Engine;

using System.Diagnostics;
using System.Runtime.InteropServices;

/// <summary>
/// Notices when the host of a virtual machine held a processor, which it does for up to 20 ms. A frame that waits for a
/// drawing thread there takes so much longer. One thread on each processor naps all the time and looks how late it wakes
/// up. It runs before all others, or else the game's own load would delay it; where the system forbids that, nothing is noticed.
/// </summary>
public sealed partial class HeldProcessors
{
    static readonly TimeSpan nap = TimeSpan.FromMilliseconds(1),
        late = TimeSpan.FromMilliseconds(2);

    readonly Watch[] watches =
    [
        .. Enumerable.Range(0, Environment.ProcessorCount).Select(static processor => new Watch(processor)),
    ];

    /// <summary>Whether a processor was held since the last call, or still is.</summary>
    public bool Passed()
    {
        var passed = false;
        foreach (var watch in watches)
            passed |= watch.Passed();
        return passed;
    }

    sealed class Watch
    {
        readonly Lock access = new();
        readonly int processor;
        long wokeUp;
        TimeSpan collected;
        bool isRunning,
            wasLate;

        public Watch(int processor)
        {
            this.processor = processor;
            new Thread(Run) { Name = "Held processors", IsBackground = true }.Start();
        }

        public bool Passed()
        {
            lock (access)
            {
                var passed = wasLate || isRunning && IsLate;
                wasLate = false;
                return passed;
            }
        }

        // The collector stops all threads, which is the game's own doing.
        bool IsLate => Stopwatch.GetElapsedTime(wokeUp) - (GC.GetTotalPauseDuration() - collected) > nap + late;

        void Run()
        {
            if (!OperatingSystem.IsLinux() || !RunFirstOn(processor))
                return;
            while (true)
            {
                lock (access)
                {
                    wasLate |= isRunning && IsLate;
                    wokeUp = Stopwatch.GetTimestamp();
                    collected = GC.GetTotalPauseDuration();
                    isRunning = true;
                }
                Thread.Sleep(nap);
            }
        }
    }

    /// <summary>Binds the calling thread to a processor, ahead of every usual thread there.</summary>
    static bool RunFirstOn(int processor)
    {
        const int firstInFirstOut = 1,
            lowestPriority = 1;
        var mask = new byte[128];
        mask[processor / 8] = (byte)(1 << processor % 8);
        return Bind(0, mask.Length, mask) == 0 && SetPolicy(0, firstInFirstOut, lowestPriority) == 0;
    }

    [LibraryImport("libc", EntryPoint = "sched_setaffinity")]
    private static partial int Bind(int thread, nint size, byte[] mask);

    [LibraryImport("libc", EntryPoint = "sched_setscheduler")]
    private static partial int SetPolicy(int thread, int policy, in int priority);
}
