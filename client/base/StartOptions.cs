namespace KITRA.App;

/// <summary>What the command line asks for.</summary>
public sealed record StartOptions
{
    public const string Help = """
        Options:
          --lang ja|en|zh|ko     language of the game
          --size 1334x750        size of the window
          --data DIR             folder that keeps account and settings
          --profile NAME         the account made when that folder is empty: new, played or veteran
          --date "Y-M-D H:M"     the time at which such a folder's own server begins
          --no-townsfolk         leave the made-up townspeople out of rankings and friend lists
          --crowd N              add namesakes to them until there are so many, for long rankings
          --server URL           play on this game server instead of one of your own
          --scene NAME           start there; "gallery" shows all widgets
          --link ADDRESS         as if this link had started the game; "popupid=7" in it shows that popup at home
          --headless             no window, no sound, as fast as it can
          --drive FILE           play a script of steps ("-": standard input)
          --shots DIR            where a drive's pictures go
          --record FILE          write what would be heard as a WAV file, instead of playing it
          --seed N               same luck every time
        """;

    public bool Headless { get; init; }
    public string? Drive { get; init; }
    public string? Data { get; init; }
    public string Profile { get; init; } = "new";
    public string? Scene { get; init; }
    public Uri? Server { get; init; }
    public string Link { get; init; } = "";
    public string? Language { get; init; }
    public int Width { get; init; } = 1334;
    public int Height { get; init; } = 750;

    /// <summary>Without a size the window opens as it was left.</summary>
    public bool HasSize { get; init; }
    public int? Seed { get; init; }
    public string? Shots { get; init; }
    public string? Record { get; init; }
    public DateTimeOffset? Date { get; init; }
    public bool Townsfolk { get; init; } = true;
    public int Crowd { get; init; }

    public static StartOptions Read(string[] args)
    {
        var options = new StartOptions();
        for (var i = 0; i < args.Length; i++)
        {
            string Next() => ++i < args.Length ? args[i] : throw new ArgumentException($"{args[^1]} needs a value");
            options = args[i] switch
            {
                "--headless" => options with { Headless = true },
                "--drive" => options with { Drive = Next() },
                "--data" => options with { Data = Next() },
                "--profile" => options with { Profile = OneOf(Next(), "new", "played", "veteran") },
                "--date" => options with { Date = GameServer.HostOptions.ReadDate(Next()) },
                "--no-townsfolk" => options with { Townsfolk = false },
                "--crowd" => options with
                {
                    Crowd = int.TryParse(Next(), out var crowd) ? crowd : throw new ArgumentException("--crowd needs a number"),
                },
                "--shots" => options with { Shots = Next() },
                "--record" => options with { Record = Next() },
                "--scene" => options with { Scene = Next() },
                "--link" => options with { Link = Next() },
                "--server" => options with { Server = ReadAddress(Next()) },
                "--lang" => options with
                {
                    Language = OneOf(Next(), [.. Network.Language.All.Select(language => language.Code)]),
                },
                "--size" => options.WithSize(Next()),
                "--seed" => options with
                {
                    Seed = int.TryParse(Next(), out var seed) ? seed : throw new ArgumentException("--seed needs a number"),
                },
                _ => throw new ArgumentException($"unknown option {args[i]}"),
            };
        }
        return options;
    }

    StartOptions WithSize(string size)
    {
        var parts = size.Split('x');
        return
            parts.Length == 2
            && int.TryParse(parts[0], out var width)
            && int.TryParse(parts[1], out var height)
            && width > 0
            && height > 0
            ? this with
            {
                Width = width,
                Height = height,
                HasSize = true,
            }
            : throw new ArgumentException($"'{size}' is no size such as 1334x750");
    }

    /// <summary>"HOST:8080" is enough.</summary>
    static Uri ReadAddress(string text) =>
        Uri.TryCreate(text.Contains("://") ? text : "http://" + text, UriKind.Absolute, out var address)
        && address.Scheme is "http" or "https"
            ? address
            : throw new ArgumentException($"'{text}' is no address such as https://HOST:8080");

    static string OneOf(string value, params string[] allowed) =>
        allowed.Contains(value) ? value : throw new ArgumentException($"'{value}' is none of {string.Join(", ", allowed)}");
}
