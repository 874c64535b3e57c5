/*
 * Plays stories in one run of the game, steered by a script of commands, and derives three figures
 * from its output. Run writes the whole script at once, then reads the answers line by line,
 * timing one step as it passes and collecting the text for the rest. At the end Work picks the
 * frame statistics out of that text. The script and the reading code belong together: the number
 * and order of the stats commands decide which figure is which.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Bench;

/// <summary>A story in a real window, beside the title: how soon it speaks, two people in the rain, and reading on.</summary>
static partial class Story
{
    // The first play fills the cache. The aside has no title card before its first line.
    static readonly string Way =
        "until Start\nframes 150\nstats 300\nhome\nstory rehearsal_aside\nread end\nhome\nstory rehearsal_aside\nuntil Plate\nread end\nhome\n"
        + "story rehearsal\nread Answer2\ntap Answer1\ngone Answer1\nread Answer2\ntap Answer2\nread haveMoney\ntap Answer1\nuntil Rain\nframes 300\nstats 300\n"
        + "key escape\nhome\nstory prologue_2\nuntil messageEndMark\nread Answer1\nstats\n";

    public static void Run(string root)
    {
        var data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            using var game = Processes.Start(Path.Combine(root, "play"), ["--profile", "played", "--data", data, "--drive", "-"]);
            game.BeginErrorReadLine();
            game.StandardInput.Write(Way);
            game.StandardInput.Close();
            var sinceHome = new Stopwatch();
            var output = "";
            while (game.StandardOutput.ReadLine() is { } line)
            {
                output += line + "\n";
                // Each return home restarts the watch, so at the Plate step it holds the time
                // since the latest one. That step is in the second play of the aside, when the
                // cache is already filled.
                if (line.StartsWith("ok home"))
                    sinceHome.Restart();
                if (line.StartsWith("ok until Plate"))
                    Report.Line("from the start of a story to its first line", sinceHome.ElapsedMilliseconds, "ms");
            }
            game.WaitForExit();
            // The three stats commands must give exactly three matches, in the order title, rain,
            // reading. Otherwise the exception shows the output from the last FAILED on, or all of
            // it if there is none, as LastIndexOf then gives -1.
            if (Work().Matches(output) is not [var title, var rain, var reading])
                throw new InvalidOperationException(output[Math.Max(0, output.LastIndexOf("FAILED"))..]);
            Report.Line("two people in the rain, beside the title", Figure(rain, 1) / Figure(title, 1), "times");
            Report.Line("reading, 99th percentile beside the usual frame", Figure(reading, 2) / Figure(reading, 1), "times");
        }
        finally
        {
            Directory.Delete(data, true);
        }
    }

    /// <summary>
    /// Group 1 is the usual work a frame and group 2 the 99th percentile: "work a frame: 2.5 ms,
    /// work p99: 4 ms" gives 2.5 and 4, which makes a ratio of 1.6.
    /// </summary>
    static double Figure(Match stats, int group) => double.Parse(stats.Groups[group].Value, CultureInfo.InvariantCulture);

    [GeneratedRegex("work a frame: ([0-9.]+) ms, work p99: ([0-9.]+) ms")]
    private static partial Regex Work();
}
