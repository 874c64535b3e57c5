/*
 * Measures start time and memory by launching child processes and reading what they print.
 * CompareStart times the game and the plain window in turn, both through Until, which stops the
 * clock at an agreed line of output. CompareMemory starts this same program once for each side;
 * there Program.cs calls TellMemory, whose printed number travels back over standard output. Start
 * redirects the streams that all of this relies on.
 */
namespace Bench;

using System.Diagnostics;
using System.Globalization;
using Engine;

/// <summary>Figures that need a process of their own: start and memory.</summary>
static class Processes
{
    static readonly int starts = Effort.Of(5),
        framesShown = Effort.Of(300, brief: 10);

    /// <summary>From starting the program to its first drawn frame.</summary>
    public static void CompareStart(string content, string game)
    {
        var data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            double Game() => Until("ok frames", game, ["--data", data, "--drive", "-"], "frames 1\n");
            double Plain() => Until("drawn", Environment.ProcessPath!, [content, "--plain-window"]);
            Times ours = new(),
                plain = new();
            // The first start reads the files from disk and makes the account.
            Game();
            // These two results are thrown away, so that neither side's cold start gets into the
            // medians.
            Plain();
            for (var i = 0; i < starts; i++)
            {
                ours.Add(Game());
                plain.Add(Plain());
            }
            Report.Compare("start to first frame", ours.At(.5), plain.At(.5), "ms");
        }
        finally
        {
            Directory.Delete(data, true);
        }
    }

    /// <summary>
    /// The clock starts before the process does, so loading the program counts too. Throws if the
    /// output ends before a line begins with the wanted text.
    /// </summary>
    static double Until(string line, string program, string[] arguments, string input = "")
    {
        var start = Stopwatch.GetTimestamp();
        using var process = Start(program, arguments);
        process.StandardInput.Write(input);
        process.StandardInput.Close();
        while (process.StandardOutput.ReadLine() is { } text)
            if (text.StartsWith(line))
            {
                var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                // The time is already taken, so shutting down does not count. Reading to the end
                // keeps the child from blocking on a full pipe while we wait for its exit.
                process.StandardOutput.ReadToEnd();
                process.WaitForExit();
                return time;
            }
        throw new InvalidOperationException($"{Path.GetFileName(program)} ended without a frame");
    }

    /// <summary>Memory with the busy screen open.</summary>
    public static void CompareMemory(string content)
    {
        double Of(string side)
        {
            using var process = Start(Environment.ProcessPath!, [content, "--memory", side]);
            var text = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            // The whole output is parsed as one number, so a child run with --memory must print
            // nothing else to standard output.
            return double.Parse(text, CultureInfo.InvariantCulture);
        }
        double ours = Of("ours"),
            plain = Of("plain");
        Report.Line("memory", ours, "MB");
        Report.Line("memory, plain", plain, "MB");
        Report.Line("memory above plain", ours - plain, "MB");
    }

    /// <summary>The other end of <see cref="CompareMemory"/>.</summary>
    public static void TellMemory(WindowHost host, bool ours)
    {
        if (ours)
            BusyScreen.Build(3);
        using var plain = ours ? null : new PlainScreen(3);
        for (var i = 0; i < framesShown; i++)
            if (ours)
                FrameLoop.Step(1 / 60.0);
            else
            {
                plain!.Draw(host.BeginDraw()!, i / 60.0);
                host.Present();
            }
        using var self = Process.GetCurrentProcess();
        // Bytes become units of 1024 * 1024: a working set of 157286400 prints as 150. Both ends
        // use the invariant culture, so the decimal point survives any locale.
        Console.WriteLine((self.WorkingSet64 / 1048576.0).ToString(CultureInfo.InvariantCulture));
    }

    public static Process Start(string program, string[] arguments) =>
        Process.Start(
            new ProcessStartInfo(program, arguments)
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
}
