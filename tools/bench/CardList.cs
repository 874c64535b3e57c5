/*
 * Starts the game as a process of its own, feeds it the script in Way and takes two sets of
 * figures from its output, the title's first and then the list's. The list is reported both in
 * milliseconds and as a multiple of the title.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Bench;

/// <summary>A list of 300 cards scrolled from end to end in a real window, beside the title.</summary>
static partial class CardList
{
    // Sixty notches reach the end; with their pauses they fill the 600 frames that "stats" looks back on.
    static readonly string Way =
        "until Start\nframes 150\nstats 300\nhome\nshow Gallery/Shared\nuntil Enough\ntap TabList\n"
        + string.Concat(Enumerable.Repeat("wheel List -1\nframes 9\n", 60))
        + "stats\n";

    public static void Run(string root)
    {
        var data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            using var game = Processes.Start(
                Path.Combine(root, "play"),
                ["--profile", "veteran", "--data", data, "--drive", "-"]
            );
            // Keeps standard error flowing, since a full pipe would stall the game while its
            // output is read.
            game.BeginErrorReadLine();
            game.StandardInput.Write(Way);
            game.StandardInput.Close();
            var output = game.StandardOutput.ReadToEnd();
            game.WaitForExit();
            // Anything but two matches is a failure. The message starts at the last "FAILED";
            // without one, LastIndexOf gives -1 and Max turns it into 0, so the whole output is
            // shown.
            if (Work().Matches(output) is not [var title, var list])
                throw new InvalidOperationException(output[Math.Max(0, output.LastIndexOf("FAILED"))..]);
            Report.Line("scrolling 300 cards, work a frame", Figure(list, 1), "ms");
            Report.Line("scrolling 300 cards, 99th percentile", Figure(list, 2), "ms");
            Report.Line("scrolling 300 cards, beside the title", Figure(list, 1) / Figure(title, 1), "times");
        }
        finally
        {
            Directory.Delete(data, true);
        }
    }

    static double Figure(Match stats, int group) => double.Parse(stats.Groups[group].Value, CultureInfo.InvariantCulture);

    [GeneratedRegex("work a frame: ([0-9.]+) ms, work p99: ([0-9.]+) ms")]
    private static partial Regex Work();
}
