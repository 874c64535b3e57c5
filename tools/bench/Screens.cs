/*
 * Finds the drive files that carry an options line and plays them in the game, one process a file.
 * Names lists them for the table in Program.cs, and Run plays one together with the chain of
 * drives that follow it. What a drive needs is read from marked lines in its own file by HeadLine.
 * Play passes the figures on and turns a failed game into a failing exit code.
 */
namespace Bench;

using System.Text.RegularExpressions;

/// <summary>Plays the drives of tests/speed, each in a game of its own, and hands on their figures.</summary>
static partial class Screens
{
    const string Options = "# options:",
        Follower = "# then:",
        Figures = "figures of ";

    /// <summary>A drive without options only follows another one.</summary>
    public static IEnumerable<string> Names(string root) =>
        Directory
            .GetFiles(Folder(root), "*.drive")
            .Select(file => Path.GetFileNameWithoutExtension(file))
            .Where(name => HeadLine(root, name, Options) != null)
            .Order();

    public static void Run(string root, string name)
    {
        var data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            // All drives of a chain share the data folder, so a follower starts from what the one
            // before it saved. The chain ends at the first drive without a follower line.
            for (var next = name; next != null; next = HeadLine(root, next, Follower))
                Play(
                    root,
                    [
                        .. new[] { "--date", "2027-01-13 19:00", "--seed", "1", "--lang", "en", "--data", data },
                        .. new[] { "--drive", FileOf(root, next) },
                        .. Word().Matches(HeadLine(root, next, Options) ?? "").Select(word => word.Value.Trim('"')),
                    ]
                );
        }
        finally
        {
            Directory.Delete(data, true);
        }
    }

    static void Play(string root, string[] arguments)
    {
        using var game = Processes.Start(Path.Combine(root, "play"), arguments);
        // No handler is needed: reading the error stream keeps the game from blocking once that
        // pipe is full.
        game.BeginErrorReadLine();
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith(Figures))
                Console.WriteLine(line[Figures.Length..]);
            else if (line.StartsWith("FAILED"))
                Console.WriteLine(line);
        }
        game.WaitForExit();
        if (game.ExitCode != 0)
            Environment.ExitCode = 1;
    }

    /// <summary>
    /// The rest of the first line that starts with the key, trimmed, or null if there is none: "#
    /// then: second" gives "second".
    /// </summary>
    static string? HeadLine(string root, string name, string key) =>
        File.ReadLines(FileOf(root, name)).FirstOrDefault(line => line.StartsWith(key))?[key.Length..].Trim();

    static string FileOf(string root, string name) => Path.Combine(Folder(root), name + ".drive");

    static string Folder(string root) => Path.Combine(root, "tests", "speed");

    /// <summary>
    /// Splits options at white space but keeps a quoted run together: --name "a b" gives --name
    /// and, once Run trims the quotes, a b.
    /// </summary>
    [GeneratedRegex("\"[^\"]*\"|\\S+")]
    private static partial Regex Word();
}
