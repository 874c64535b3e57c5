using System.Runtime.InteropServices;
using GameServer;
using Host = GameServer.Host;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(CommandLine.Help);
    return 0;
}
try
{
    var options = CommandLine.Read(args);
    var end = new TaskCompletionSource();
    void Stop(PosixSignalContext signal)
    {
        signal.Cancel = true;
        end.TrySetResult();
    }
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
    using var closedTerminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Stop);
    await using var host = await Host.StartAsync(options);
    Console.WriteLine($"listening on {host.BaseUrl}");
    if (options.OpenToNetwork || options.PublicUrl != null)
        Console.WriteLine($"friends start the game with: ./play --server {Invitation.Address(options, host.BaseUrl)}");
    if (host.IsNew)
        options.ReportError(
            $"{Path.GetFullPath(options.DataFolder)} holds no players yet. If people have played here before, stop and name their folder with --data."
        );
    if (options is { OpenToNetwork: true, Certificate: null, PublicUrl: null } or { PublicUrl.Scheme: "http" })
        options.ReportError(
            "This server speaks plain HTTP: whoever can read the traffic can take over every account. See \"Whom it trusts\" in server/README.md."
        );
    while (await Task.WhenAny(end.Task, Task.Delay(TimeSpan.FromHours(1))) != end.Task)
        await host.LookAfterAccounts();
    return 0;
}
catch (StorageException e) when (e.Trouble is StorageTrouble.Damaged or StorageTrouble.FromNewerGame)
{
    Console.Error.WriteLine($"{e.Message}. \"Copies\" in server/README.md says how to go back to a copy.");
    return 2;
}
catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}
