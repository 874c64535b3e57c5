/*
 * Checks that a save survives the death of its process. The parent test starts the test program
 * again with only the explicit saver, waits until enough saves are confirmed, kills it and loads
 * the file itself. Both sides share one folder: the child adds a line after a save that returned
 * 0, and the parent counts those lines.
 */
namespace Tests.Client;

using System.Diagnostics;
using Engine;
using KITRA.Data;
using Shouldly;
using Xunit;

public sealed class SaveKillTests : IDisposable
{
    const string FolderName = "KITRA_TEST_SAVES";

    readonly string folder = Directory.CreateTempSubdirectory("save-kill").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task A_kill_in_the_middle_of_a_save_loses_nothing_that_was_saved()
    {
        for (var round = 0; round < 3; round++)
        {
            var start = new ProcessStartInfo(
                Path.Combine(AppContext.BaseDirectory, "tests"),
                ["-explicit", "only", "-method", $"{typeof(SaveKillTests).FullName}.{nameof(Save_until_killed)}"]
            )
            {
                RedirectStandardOutput = true,
            };
            // The child builds its own instance of this class with another folder, so the shared
            // one must be handed over.
            start.Environment[FolderName] = folder;
            using var process = Process.Start(start)!;
            while (Confirmed() < (round + 1) * 50)
                await Task.Delay(5 + round, TestContext.Current.CancellationToken);
            process.Kill();
            await process.WaitForExitAsync(TestContext.Current.CancellationToken);

            Files.Start("test", folder);
            SaveData.Forget();
            // Each kill can fall between a save and its line, and the next child counts on from
            // the saved value: after three kills the count may be up to 3 ahead.
            SaveData.Instance.advData.parameterData.Get("count").ShouldBeInRange(Confirmed(), Confirmed() + round + 1); // a save may lack its line
            File.Exists(SaveData.Instance.SavePath + ".broken").ShouldBeFalse();
        }
    }

    /// <summary>The number after the last line that was written whole.</summary>
    int Confirmed()
    {
        if (!File.Exists(Lines))
            return 0;
        // The child still has the file open for writing, which the reader must allow.
        using var reader = new StreamReader(new FileStream(Lines, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().Count(x => x == '\n');
    }

    string Lines => Path.Combine(folder, "confirmed");

    /// <summary>Runs in the process that is killed.</summary>
    [Fact(Explicit = true)]
    public void Save_until_killed()
    {
        if (Environment.GetEnvironmentVariable(FolderName) is not { } shared)
            return;
        Files.Start("test", shared);
        SaveData.Forget();
        using var lines = File.AppendText(Path.Combine(shared, "confirmed"));
        // Without it the lines would wait in the writer's buffer and die with the process.
        lines.AutoFlush = true;
        var values = SaveData.Instance.advData.parameterData;
        while (true)
        {
            values.Set("count", values.Get("count") + 1, 1);
            if (SaveData.Instance.Save() == 0)
                lines.Write('\n');
        }
    }
}
