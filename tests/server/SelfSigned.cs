namespace Tests.Server;

using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

/// <summary>A certificate that no machine trusts, with the files that a server reads it from.</summary>
sealed record SelfSigned(X509Certificate2 Certificate, string File, string KeyFile) : IDisposable
{
    public static SelfSigned Make(string folder, string name = "localhost")
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=KITRA", key, HashAlgorithmName.SHA256);
        var names = new SubjectAlternativeNameBuilder();
        if (IPAddress.TryParse(name, out var number))
            names.AddIpAddress(number);
        else
            names.AddDnsName(name);
        request.CertificateExtensions.Add(names.Build());
        var certificate = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        var made = new SelfSigned(certificate, Path.Combine(folder, "server.pem"), Path.Combine(folder, "key.pem"));
        System.IO.File.WriteAllText(made.File, certificate.ExportCertificatePem());
        System.IO.File.WriteAllText(made.KeyFile, key.ExportPkcs8PrivateKeyPem());
        return made;
    }

    public void Dispose() => Certificate.Dispose();
}
