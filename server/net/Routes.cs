namespace GameServer;

/// <summary>What a call does: reads and changes its player, and answers with records.</summary>
delegate Answer Handler(Call call);

/// <summary>Every call by its path.</summary>
static class Routes
{
    public static readonly Dictionary<string, Handler> All = new(StringComparer.Ordinal);

    /// <summary>Calls that come before a session exists.</summary>
    public static readonly HashSet<string> Open = ["system/getUrl", "user/connectPf", "user/login"];

    static Routes()
    {
        Startup.Add(All);
        Login.Add(All);
    }
}
