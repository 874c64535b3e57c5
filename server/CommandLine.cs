namespace GameServer;

/// <summary>How a server of its own is told what to do.</summary>
static class CommandLine
{
    public const string Help = """
        ./serve [options]
          --open                 let other computers of the network play; else only this one can
          --port N               listen there (8080)
          --data DIR             folder that keeps the accounts (.data/server)
          --profile NAME         what new accounts look like: new, played or veteran
          --play-money           sell for the game's play money, although others can reach the server
          --certificate FILE     speak https: a certificate with its chain as PEM, or a PFX file
          --key FILE             the key of a PEM certificate
          --url URL              the address that players use, behind a proxy on this machine;
                                 with --open, others also reach the server past the proxy
          --connections N        so many at a time for one address (200)
          --date "Y-M-D H:M"     the time at which a new data folder begins
          --trust-date           the clock is right, although the server has not run for over a month
          --no-townsfolk         leave the made-up townspeople out of rankings and friend lists
          --crowd N              add namesakes to them until there are so many, for long rankings
          --content DIR          other content than .build/content
          --tables DIR           other tables than .build/tables
          --seed N               same luck every time
          --debug-faults         take orders to fail, see server/README.md
          --debug-protocol N     pass for a server of another build
        """;

    /// <exception cref="ArgumentException">Says what is wrong with them.</exception>
    public static HostOptions Read(string[] args)
    {
        var options = new HostOptions { Port = 8080, DataFolder = Path.Combine(Settings.Find().Root, ".data", "server") };
        for (var i = 0; i < args.Length; i++)
        {
            var name = args[i];
            string Next() => ++i < args.Length ? args[i] : throw new ArgumentException($"{name} needs a value");
            int Number(int least, int most) =>
                int.TryParse(Next(), out var number) && number >= least && number <= most
                    ? number
                    : throw new ArgumentException($"{name} takes a number from {least} to {most}, not '{args[i]}'");
            options = name switch
            {
                "--port" => options with { Port = Number(0, 65535) },
                "--data" => options with { DataFolder = Next() },
                "--content" => options with { ContentFolder = FolderWith("assetlist.dat", Next(), "packed content") },
                "--tables" => options with { TablesFolder = FolderWith("master_*.json", Next(), "master tables") },
                "--profile" => options with
                {
                    Profile = Next() is "new" or "played" or "veteran"
                        ? args[i]
                        : throw new ArgumentException($"'{args[i]}' is none of new, played, veteran"),
                },
                "--seed" => options with { Seed = Number(int.MinValue, int.MaxValue) },
                "--date" => options with { FirstDate = HostOptions.ReadDate(Next()) },
                "--trust-date" => options with { TrustsDate = true },
                "--no-townsfolk" => options with { Townsfolk = false },
                "--crowd" => options with { Crowd = Number(0, 1_000_000) },
                "--url" => options with { PublicUrl = ReadAddress(Next()) },
                "--certificate" => options with { Certificate = Next() },
                "--key" => options with { CertificateKey = Next() },
                "--debug-faults" => options with { TakesFaultOrders = true },
                "--debug-protocol" => options with { ProtocolVersion = Number(1, int.MaxValue) },
                "--play-money" => options with { TakesPlayMoney = true },
                "--connections" => options with { ConnectionsPerAddress = Number(1, int.MaxValue) },
                "--open" => options with { OpenToNetwork = true },
                _ => throw new ArgumentException($"unknown option {name}; --help lists them"),
            };
        }
        return options is { CertificateKey: not null, Certificate: null }
            ? throw new ArgumentException("--key belongs to a --certificate")
            : options;
    }

    static string FolderWith(string pattern, string folder, string what) =>
        Directory.Exists(folder) && Directory.EnumerateFiles(folder, pattern).Any()
            ? folder
            : throw new ArgumentException($"'{folder}' holds no {what}");

    static Uri ReadAddress(string text) =>
        Uri.TryCreate(text.TrimEnd('/') + "/", UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? address
            : throw new ArgumentException($"'{text}' is no address such as https://HOST/");
}
