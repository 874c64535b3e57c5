namespace Engine;

using System.Security.Cryptography;
using System.Text;

/// <summary>Other networks in which players have an account. Every call answers exactly once; failures give empty texts or false.</summary>
public interface ISocial
{
    bool IsReady { get; }

    /// <summary>Who is logged in there, empty if nobody is. Only that player can know the id.</summary>
    string UserId(string network);
    void Login(string network, Action<string> done);
    void Logout(string network);
    void Post(string network, string message, Action<bool> done);
}

/// <summary>Asks for a name and a passphrase instead of another network's page. Their digest is the id, so whoever brings it has proved something.</summary>
sealed class PanelSocial : ISocial
{
    const int ShortestPassphrase = 8;

    /// <summary>Trying a passphrase costs a third of a second.</summary>
    const int Rounds = 600_000;

    readonly Dictionary<string, string> users = [];

    public bool IsReady => true;

    public string UserId(string network) => users.GetValueOrDefault(network, "");

    public void Login(string network, Action<string> done) =>
        Ask(
            network,
            "Choose a name and a passphrase of 8 letters or more. The same two sign you in on any device. Use different ones on each server: whoever runs it could try them elsewhere.",
            done
        );

    void Ask(string network, string text, Action<string> done)
    {
        SystemPanel panel = null!;
        panel = SystemPanel.Show(
            network,
            text,
            ["Cancel", "Sign in"],
            answer =>
            {
                if (answer != 1)
                    done("");
                else if (panel.Inputs is [{ Length: > 0 } name, { Length: >= ShortestPassphrase } passphrase])
                    Background.Run(() =>
                    {
                        var id = Digest(network, name, passphrase);
                        Background.Post(() => done(users[network] = id));
                    });
                else
                    Ask(network, "A name is needed, and a passphrase of 8 letters or more.", done);
            },
            new PanelField("Name"),
            new PanelField("Passphrase", IsSecret: true)
        );
    }

    static string Digest(string network, string name, string passphrase) =>
        Convert.ToHexStringLower(
            Rfc2898DeriveBytes.Pbkdf2(
                Encoding.UTF8.GetBytes(passphrase.Normalize()),
                Encoding.UTF8.GetBytes($"{network}/{name.ToLowerInvariant()}"),
                Rounds,
                HashAlgorithmName.SHA512,
                32
            )
        );

    public void Logout(string network) => users.Remove(network);

    public void Post(string network, string message, Action<bool> done) =>
        SystemPanel.Show(network, message, ["Cancel", "Post"], answer => done(answer == 1));
}
