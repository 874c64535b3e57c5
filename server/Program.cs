using System.Runtime.InteropServices;
using Host = GameServer.Host;
using HostOptions = GameServer.HostOptions;

const string Usage =
    "server [--port N] [--data DIR] [--content DIR] [--tables DIR] [--profile new|played|veteran] [--date DATE] [--seed N] [--no-townsfolk] [--crowd N] [--open] [--play-money] [--url URL] [--debug-faults]";

var options = new HostOptions { Port = 8080, DataFolder = Path.Combine(".data", "server") };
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
        "--debug-faults" => options with { TakesFaultOrders = true },
        "--play-money" => options with { TakesPlayMoney = true },
        "--open" => options with { OpenToNetwork = true },
        _ => throw new ArgumentException(Usage),
    };
}

var end = new TaskCompletionSource();
using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
await using var host = await Host.StartAsync(options);
Console.WriteLine($"listening on {host.BaseUrl}");
await end.Task;

void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.TrySetResult();
}
