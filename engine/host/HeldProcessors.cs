using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Notices when a processor was held by the host of a virtual machine, for up to 20 ms. A frame that waits for a drawing
/// thread there takes so much longer. One thread on each processor naps all the time and looks how late it wakes up.
/// </summary>
public sealed partial class HeldProcessors
{
    static readonly TimeSpan Nap = TimeSpan.FromMilliseconds(1),
        // Longer than other threads may keep the processor while this one waits for its turn.
        Late = TimeSpan.FromMilliseconds(4);

    readonly Watch[] watches = [.. Enumerable.Range(0, Environment.ProcessorCount).Select(static processor => new Watch(processor))];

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
        long wokeUp = Stopwatch.GetTimestamp();
        TimeSpan collected = GC.GetTotalPauseDuration();
        bool wasLate;

        public Watch(int processor)
        {
            this.processor = processor;
            new Thread(Run) { Name = "Held processors", IsBackground = true }.Start();
        }

        public bool Passed()
        {
            lock (access)
            {
                var passed = wasLate || IsLate;
                wasLate = false;
                return passed;
            }
        }

        // The collector stops all threads, which is the game's own doing.
        bool IsLate => Stopwatch.GetElapsedTime(wokeUp) - (GC.GetTotalPauseDuration() - collected) > Nap + Late;

        void Run()
        {
            var mask = new byte[128];
            mask[processor / 8] = (byte)(1 << processor % 8);
            if (OperatingSystem.IsLinux())
                RunOn(0, mask.Length, mask);
            while (true)
            {
                Thread.Sleep(Nap);
                lock (access)
                {
                    wasLate |= IsLate;
                    wokeUp = Stopwatch.GetTimestamp();
                    collected = GC.GetTotalPauseDuration();
                }
            }
        }
    }

    [LibraryImport("libc", EntryPoint = "sched_setaffinity")]
    private static partial int RunOn(int thread, nint size, byte[] mask);
}
