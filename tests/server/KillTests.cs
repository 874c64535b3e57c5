namespace Tests.Server;

using System.Diagnostics;
using System.Text.Json.Nodes;
using Shouldly;
using Xunit;

public sealed class KillTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("server-kill").FullName;
    Process? process;

    /// <summary>The server as a program of its own; it prints its address once it listens.</summary>
    string Start(string redirection = "")
    {
        var start = new ProcessStartInfo("bash") { RedirectStandardOutput = true };
        foreach (
            var argument in new[]
            {
                "-c",
                $"exec \"$0\" \"$@\" {redirection}",
                Path.Combine(AppContext.BaseDirectory, "GameServer"),
                "--port",
                "0",
                "--profile",
                "played",
                "--data",
                Path.Combine(folder, "data"),
                "--content",
                Path.Combine(folder, "content"),
                "--tables",
                Path.Combine(folder, "tables"),
            }
        )
            start.ArgumentList.Add(argument);
        process = Process.Start(start)!;
        return process.StandardOutput.ReadLine()!.Split(' ')[^1];
    }

    public KillTests()
    {
        SmallTables.Write(Path.Combine(folder, "tables"));
        Directory.CreateDirectory(Path.Combine(folder, "content"));
        File.WriteAllText(Path.Combine(folder, "content", "assetlist.dat"), "");
    }

    [Fact]
    public async Task A_server_whose_log_lies_on_a_full_disk_goes_on()
    {
        Directory.CreateDirectory(Path.Combine(folder, "data", "backups", "unfinished-journal")); // no copy can be made
        using var client = new PlainClient(Start("2>/dev/full"));
        await client.Login();
        using var end = Process.Start("kill", [$"{process!.Id}"]);
        await process.WaitForExitAsync();
        process.ExitCode.ShouldBe(0);
    }

    [Fact]
    public async Task A_killed_server_has_kept_everything_it_confirmed()
    {
        var url = Start();
        using var client = new PlainClient(url);
        var start = (await client.Login())["user"]!["list"]![0]!["id"]!.GetValue<int>();
        start.ShouldBe(client.PlayerId);

        for (var round = 0; round < 3; round++)
        {
            // Draw until the server dies in the middle of it; what it answered last must be there afterwards.
            var last = Premium(await client.Do("gacha/buy", new { mode_id = 11 }));
            using var killer = new Timer(_ => process!.Kill(), null, 150 + round * 70, Timeout.Infinite);
            try
            {
                while (true)
                    last = Premium(await client.Do("gacha/buy", new { mode_id = 11 }));
            }
            catch (HttpRequestException) { }
            await process!.WaitForExitAsync();
            var lost = client.Counter;

            url = Start();
            using var next = new PlainClient(url)
            {
                PlayerId = client.PlayerId,
                Session = client.Session,
                Counter = lost,
            };
            // The draw without an answer is sent again under its number: it counts once, whether it was kept or not.
            Premium(await next.Send("gacha/buy", new { mode_id = 11 }, lost)).ShouldBe(last - 5);
            Premium(await next.Do("user/recoveryAp")).ShouldBe(last - 5);
            client.Counter = next.Counter;
            client.Retarget(url);
        }
    }

    static int Premium(JsonObject answer) =>
        (int)answer["item"]!["list"]!.AsArray().Single(item => (int)item!["id"]! == SmallTables.Premium)!["free_count"]!;

    public void Dispose()
    {
        // A server that outlives a failed test would also keep the test run waiting for its output.
        process?.Kill();
        process?.WaitForExit();
        process?.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
