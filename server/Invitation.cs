namespace GameServer;

using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;

/// <summary>The address with which other players start the game.</summary>
static class Invitation
{
    public static string Address(HostOptions options, string ownUrl)
    {
        if (options.PublicUrl != null)
            return options.PublicUrl.AbsoluteUri;
        var name = NetworkAddress();
        if (options.Certificate is { } file)
            name = NameIn(file, name);
        var own = new Uri(ownUrl);
        return $"{own.Scheme}://{name}:{own.Port}/";
    }

    /// <summary>Players' games accept the server under the names and numbers of its certificate only; the number needs no lookup.</summary>
    static string NameIn(string certificate, string address)
    {
        using var read =
            X509Certificate2.GetCertContentType(certificate) == X509ContentType.Pkcs12
                ? X509CertificateLoader.LoadPkcs12FromFile(certificate, password: null)
                : X509CertificateLoader.LoadCertificateFromFile(certificate);
        return read.MatchesHostname(address) ? address : read.GetNameInfo(X509NameType.DnsName, forIssuer: false);
    }

    /// <summary>That of the network which leads further: virtual ones of this computer do not.</summary>
    static string NetworkAddress() =>
        NetworkInterface
            .GetAllNetworkInterfaces()
            .Where(card => card.OperationalStatus == OperationalStatus.Up)
            .Select(card => card.GetIPProperties())
            .OrderByDescending(card => card.GatewayAddresses.Count)
            .SelectMany(card => card.UnicastAddresses)
            .Select(entry => entry.Address)
            .FirstOrDefault(address =>
                address.AddressFamily == AddressFamily.InterNetwork && !System.Net.IPAddress.IsLoopback(address)
            )
            ?.ToString()
        ?? System.Net.Dns.GetHostName();
}
