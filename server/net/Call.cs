namespace GameServer;

using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

/// <summary>One request that has been read: its fields, the player who sent it, and the game it is played in.</summary>
sealed class Call(Game game, string path, JsonElement body, Database database, string baseUrl, string address)
{
    public Game Game => game;
    public string Path => path;
    public Database Database => database;

    /// <summary>The address by which this client reaches the server, ending with a slash.</summary>
    public string BaseUrl => baseUrl;

    /// <summary>The network address that it came from.</summary>
    public string Address => address;

    /// <summary>Null for the few calls made before login.</summary>
    public Player Player { get; set; } = null!;

    /// <summary>The player's, unless the call names one.</summary>
    public Language Language
    {
        get => field ?? Player.Get<UserConfig>().Language;
        set;
    }

    public DateTimeOffset Now { get; } = game.Clock.Now;

    /// <summary>Kinds of notice that the answer asks the client to raise.</summary>
    public SortedSet<ToastType> Notices { get; } = [];

    /// <summary>Whether a time of the tables is on; an empty start or end leaves that side open.</summary>
    public bool IsWithin(string start, string end) => !(Wire.Date(start) > Now) && !(Wire.Date(end) <= Now);

    /// <summary>What every call brings. A malformed one is refused before anything is done: a refusal afterwards would take back what has to count, such as a guessed password.</summary>
    public PostBase Header { get; } = Read<PostBase>(body);

    static readonly JsonSerializerOptions bodyOptions = new(Wire.Json)
    {
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ContractRules.Apply, ContractRules.CheckLists } },
    };

    /// <summary>What the client sent; a body that does not fit is refused.</summary>
    public T Read<T>()
        where T : PostBase => Read<T>(body);

    static T Read<T>(JsonElement body)
    {
        try
        {
            return body.Deserialize<T>(bodyOptions)!;
        }
        catch (JsonException misfit)
        {
            throw new Refusal(AppStatus.Ignore, misfit.Message);
        }
    }
}
