namespace Bench;

using System.Collections;
using Engine;

/// <summary>The client beside a server of its own in this process, both with a folder that goes afterwards.</summary>
static class OwnServer
{
    sealed class Caller : Component;

    public static void Run(string profile, string? content, Action<GameServer.Host> measure)
    {
        var folder = Directory.CreateTempSubdirectory("kitra-bench").FullName;
        Files.Start("bench", folder);
        var server = GameServer
            .Host.StartAsync(
                new()
                {
                    DataFolder = Path.Combine(folder, "server"),
                    Profile = profile,
                    ContentFolder = content,
                    Seed = 1,
                    // A crowd that all comes from this machine.
                    ConnectionsPerAddress = 1000,
                    ReportRefusal = Console.Error.WriteLine,
                }
            )
            .GetAwaiter()
            .GetResult();
        try
        {
            measure(server);
        }
        finally
        {
            FrameLoop.Reset();
            server.StopAsync().GetAwaiter().GetResult();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Steps until the routine has ended; gives the frames.</summary>
    public static int Wait(IEnumerator routine, Action frame)
    {
        var caller = Node.Create("Caller");
        var handle = caller.Add<Caller>().StartRoutine(routine);
        var frames = 0;
        for (; !handle.IsFinished; frames++)
            frame();
        caller.Destroy();
        return frames;
    }
}
