namespace Engine;

/// <summary>Other networks in which players have an account. Every call answers exactly once; failures give empty texts or false.</summary>
public interface ISocial
{
    bool IsReady { get; }

    /// <summary>Who is logged in there, empty if nobody is.</summary>
    string UserId(string network);
    void Login(string network, Action<string> done);
    void Logout(string network);
    void Post(string network, string message, Action<bool> done);
}

/// <summary>Asks for a made-up id instead of leaving the machine.</summary>
sealed class PanelSocial : ISocial
{
    readonly Dictionary<string, string> users = [];

    public bool IsReady => true;

    public string UserId(string network) => users.GetValueOrDefault(network, "");

    public void Login(string network, Action<string> done)
    {
        SystemPanel panel = null!;
        panel = SystemPanel.Show(
            network,
            "This game never leaves your computer. Make up any ID to go on.",
            ["Cancel", "Sign in"],
            answer =>
            {
                var id = answer == 1 ? panel.Input : "";
                if (id != "")
                    users[network] = id;
                done(id);
            },
            "Letters and digits"
        );
    }

    public void Logout(string network) => users.Remove(network);

    public void Post(string network, string message, Action<bool> done) =>
        SystemPanel.Show(network, message, ["Cancel", "Post"], answer => done(answer == 1));
}
