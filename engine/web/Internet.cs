namespace Engine;

using System.Net.NetworkInformation;

/// <summary>Tells whether a server can be expected to answer at all.</summary>
public static class Internet
{
    /// <summary>Set it to answer for the system, null to ask the system again.</summary>
    public static bool? Forced { get; set; }

    /// <summary>A server on this machine counts as connected even without any network.</summary>
    public static bool IsReachable(string server = "") =>
        Forced ?? (IsLoopback(server) || NetworkInterface.GetIsNetworkAvailable());

    static bool IsLoopback(string server) => Uri.TryCreate(server, UriKind.Absolute, out var uri) && uri.IsLoopback;
}
