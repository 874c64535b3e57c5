/*
 * Plays a scripted duel in a game process of its own and turns its output into figures while it
 * runs. Play writes the whole script first, then reads line by line until the output closes. The
 * "ok" lines show how far the script is: they start and stop the clock for the opening, and each
 * "ok stats" moves on to the next name in Measured.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Bench;

/// <summary>A boss duel played to its end in a real window, with hearts and chains of skills, beside the title.</summary>
static class Duel
{
    // The first duel fills the cache. Each "stats" tells of the 600 frames before it.
    const string Way = """
        until Start
        frames 700
        stats
        home
        duel 11108
        until Top
        home
        frames 1
        duel 11108 1 sticks
        until Plate
        until Top
        dance 16
        stats
        dance 16
        stats
        dance
        stats
        """;

    /// <summary>
    /// One name for each "stats" in Way, in the same order, so the two must be changed together.
    /// </summary>
    static readonly string[] Measured = ["title", "duel, start", "duel, middle", "duel, end"];

    public static void Run(string root)
    {
        var data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            Play(root, data);
        }
        finally
        {
            Directory.Delete(data, true);
        }
    }

    static void Play(string root, string data)
    {
        using var game = Processes.Start(
            Path.Combine(root, "play"),
            ["--profile", "played", "--seed", "1", "--data", data, "--drive", "-"]
        );
        game.ErrorDataReceived += (_, _) => { };
        game.BeginErrorReadLine();
        game.StandardInput.Write(Way);
        game.StandardInput.Close();
        var start = 0L;
        var measured = 0;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith("FAILED"))
                throw new InvalidOperationException(line);
            // "frames 1" stands only once in Way, just before the second duel, so the first duel,
            // which fills the cache, is not timed.
            if (line == "ok frames 1")
                start = Stopwatch.GetTimestamp();
            else if (line == "ok until Plate")
                Report.Line(
                    "duel, from the start to the opening curtain",
                    Stopwatch.GetElapsedTime(start).TotalMilliseconds,
                    "ms"
                );
            else if (line == "ok stats")
                measured++;
            // The figures of a "stats" are expected before its "ok" line, while measured still
            // points to their name.
            foreach (Match figure in Road.Figure().Matches(line))
                Report.Line(
                    $"{Measured[measured]}, {figure.Groups[1].Value}",
                    double.Parse(figure.Groups[2].Value, CultureInfo.InvariantCulture),
                    figure.Groups[3].Value
                );
        }
        game.WaitForExit();
    }
}
