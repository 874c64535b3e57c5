/*
 * Keeps stopwatches by name in one ordered map behind a single lock, and writes their elapsed
 * milliseconds to the console. Stop halts a watch but leaves it listed until Reset. Print copies
 * the entries under the lock and formats them outside it, so a watch that still runs is reported
 * with its time so far.
 */
namespace KITRA.Debug;

using System.Diagnostics;
using System.Text;

/// <summary>Named stopwatches with a report on the console; any thread may use them.</summary>
public static class DebugStopWatch
{
    const int LongestPiece = 1000;

    static readonly Lock locker = new();
    static readonly OrderedDictionary<string, Stopwatch> watches = [];

    public static void Start(string key)
    {
        if (key == "")
            return;
        // A key used again gets a fresh watch but keeps its place in the report.
        lock (locker)
            watches[key] = Stopwatch.StartNew();
    }

    public static void Stop(string key)
    {
        lock (locker)
            watches.GetValueOrDefault(key)?.Stop();
    }

    public static void Reset()
    {
        lock (locker)
            watches.Clear();
    }

    public static void Print()
    {
        KeyValuePair<string, Stopwatch>[] copy;
        lock (locker)
            copy = [.. watches];
        // DefaultIfEmpty yields 0 for an empty map, where Max alone would throw.
        var width = copy.Select(pair => pair.Key.Length).DefaultIfEmpty().Max();
        var piece = new StringBuilder("DebugTimes:\n");
        foreach (var (key, watch) in copy)
        {
            var line = $"{key.PadRight(width)} {watch.ElapsedMilliseconds}\n";
            if (piece.Length + line.Length > LongestPiece)
            {
                Console.Write(piece.ToString());
                piece.Clear();
            }
            piece.Append(line);
        }
        Console.Write(piece.ToString());
    }
}
