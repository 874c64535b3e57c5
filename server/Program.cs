using System.Runtime.InteropServices;
using Host = GameServer.Host;
using HostOptions = GameServer.HostOptions;

const string Usage =
    "server [--port N] [--data DIR] [--content DIR] [--tables DIR] [--profile new|played|veteran] [--date DATE] [--seed N] [--no-townsfolk] [--crowd N] [--open] [--connections N] [--play-money] [--url URL] [--certificate FILE [--key FILE]] [--debug-faults]";

var options = new HostOptions { Port = 8080, DataFolder = Path.Combine(GameServer.Settings.Find().Root, ".data", "server") };
for (var i = 0; i < args.Length; i++)
{
    string Next() => ++i < args.Length ? args[i] : throw new ArgumentException(Usage);
    options = args[i] switch
    {
        "--port" => options with { Port = int.Parse(Next()) },
        "--data" => options with { DataFolder = Next() },
        "--content" => options with { ContentFolder = Next() },
        "--tables" => options with { TablesFolder = Next() },
        "--profile" => options with { Profile = Next() },
        "--seed" => options with { Seed = int.Parse(Next()) },
        "--date" => options with { FirstDate = HostOptions.ReadDate(Next()) },
        "--no-townsfolk" => options with { Townsfolk = false },
        "--crowd" => options with { Crowd = int.Parse(Next()) },
        "--url" => options with { PublicUrl = new Uri(Next().TrimEnd('/') + "/") },
        "--certificate" => options with { Certificate = Next() },
        "--key" => options with { CertificateKey = Next() },
        "--debug-faults" => options with { TakesFaultOrders = true },
        "--play-money" => options with { TakesPlayMoney = true },
        "--connections" => options with { ConnectionsPerAddress = int.Parse(Next()) },
        "--open" => options with { OpenToNetwork = true },
        _ => throw new ArgumentException(Usage),
    };
}

var end = new TaskCompletionSource();
using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
await using var host = await Host.StartAsync(options);
Console.WriteLine($"listening on {host.BaseUrl}");
if (host.IsNew)
    Console.Error.WriteLine(
        $"{Path.GetFullPath(options.DataFolder)} holds no players yet. If people have played here before, stop and name their folder with --data."
    );
if (options is { OpenToNetwork: true, Certificate: null, PublicUrl: null })
    Console.Error.WriteLine(
        "This server speaks plain HTTP: whoever can read the traffic can take over every account. See \"Whom it trusts\" in server/README.md."
    );
await end.Task;

void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.TrySetResult();
}
