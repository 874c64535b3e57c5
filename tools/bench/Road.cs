using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Bench;

/// <summary>The way every evening begins: ./play, the title, the tap, the room. In a real window, with a known player.</summary>
static partial class Road
{
    const int Starts = 3;

    /// <summary>A day on which no popup returns with every start.</summary>
    const string Wednesday = "2027-01-13 19:00";
    const string Way = """
        until Harbour
        {0}
        until Start
        {1}
        tap Start
        {2}
        home
        {1}
        """;

    public static void Run(string root)
    {
        var data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            // The first evening reads the files from disk and makes the account.
            // It also sees the day's bonuses and popups, which wait for a tap.
            Walk(root, data, "");
            Times title = new(),
                open = new(),
                room = new();
            for (var i = 0; i < Starts; i++)
            {
                // Of a hundred frames the slowest counts: none may hold the logo up.
                var times = Walk(
                    root,
                    data,
                    "arrive",
                    i == 1 ? "frames 1\nstats 100" : "",
                    i == 0 ? "frames 150\nstats 300" : ""
                );
                title.Add(times["until Harbour"]);
                open.Add(times["until Start"]);
                room.Add(times["arrive"] - times["tap Start"]);
            }
            Report.Line("from the command to the moving title", title.At(.5), "ms");
            Report.Line("from the command to a title that takes the tap", open.At(.5), "ms");
            Report.Line("from the tap to a home that takes taps", room.At(.5), "ms");
        }
        finally
        {
            Directory.Delete(data, true);
        }
    }

    /// <summary>When each step was done, in milliseconds from the command. Figures that drive mode prints are handed on.</summary>
    static Dictionary<string, double> Walk(string root, string data, string arrival, string entrance = "", string measure = "")
    {
        var start = Stopwatch.GetTimestamp();
        using var game = Processes.Start(
            Path.Combine(root, "play"),
            ["--profile", "played", "--date", Wednesday, "--data", data, "--drive", "-"]
        );
        game.ErrorDataReceived += (_, _) => { };
        game.BeginErrorReadLine();
        game.StandardInput.Write(string.Format(CultureInfo.InvariantCulture, Way, entrance, measure, arrival));
        game.StandardInput.Close();
        var times = new Dictionary<string, double>();
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith("FAILED"))
                throw new InvalidOperationException(line);
            if (line.StartsWith("ok "))
                times[line[3..].Split(" (")[0]] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            foreach (Match figure in Figure().Matches(line))
                Report.Line(
                    $"{(times.ContainsKey("tap Start") ? "room" : times.ContainsKey("until Start") ? "title" : "entrance")}, {figure.Groups[1].Value}",
                    double.Parse(figure.Groups[2].Value, CultureInfo.InvariantCulture),
                    figure.Groups[3].Value
                );
        }
        game.WaitForExit();
        return times;
    }

    [GeneratedRegex(@"([a-z][a-z0-9 ]*): ([0-9.]+) ?(\w*)")]
    internal static partial Regex Figure();
}
