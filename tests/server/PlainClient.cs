namespace Tests.Server;

using System.Net;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using KITRA.Network;

/// <summary>Speaks the game's protocol with nothing but an HTTP client, a cipher and JSON, as any other client could.</summary>
/// <param name="baseUrl">Where the server is.</param>
/// <param name="trusted">The server's own certificate, if it speaks TLS.</param>
/// <param name="machine">The last number of the loopback address that it calls from.</param>
sealed class PlainClient(string baseUrl, X509Certificate2? trusted = null, int machine = 1) : IDisposable
{
    HttpClient http = Connect(baseUrl, trusted, machine);

    static HttpClient Connect(string url, X509Certificate2? trusted, int machine) =>
        new(
            new SocketsHttpHandler
            {
                SslOptions =
                {
                    RemoteCertificateValidationCallback = (_, shown, _, _) => shown?.GetCertHashString() == trusted?.Thumbprint,
                },
                ConnectCallback = async (call, cancel) =>
                {
                    var line = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
                    line.Bind(new IPEndPoint(new IPAddress([127, 0, 0, (byte)machine]), 0));
                    await line.ConnectAsync(call.DnsEndPoint, cancel);
                    return new NetworkStream(line, ownsSocket: true);
                },
            }
        )
        {
            BaseAddress = new Uri(url),
            Timeout = TimeSpan.FromSeconds(20),
        };

    /// <summary>Goes on with the same session at another address.</summary>
    public void Retarget(string url)
    {
        http.Dispose();
        http = Connect(url, trusted, machine);
    }

    /// <summary>What it says beside each call.</summary>
    public HttpRequestHeaders Headers => http.DefaultRequestHeaders;

    public string AuthCode = "",
        TermId = "",
        Session = "",
        CdnVersion = "";
    public int PlayerId,
        Counter;

    /// <summary>How far the player's clock is from universal time.</summary>
    public TimeSpan Offset { get; init; }

    /// <summary>Sends a call under the next counter, or again under an old one.</summary>
    public async Task<JsonObject> Send(string path, object? fields = null, int counter = 0)
    {
        var body = new JsonObject
        {
            ["player_id"] = PlayerId,
            ["session_id"] = Session,
            ["version_id"] = Protocol.Version,
            ["app_version"] = 214,
            ["request_counter"] = counter > 0 ? counter : ++Counter,
            ["cdn_version"] = CdnVersion,
        };
        foreach (var (key, value) in JsonSerializer.SerializeToNode(fields ?? new { })!.AsObject())
            body[key] = value?.DeepClone();
        return await SendJson(path, body.ToJsonString());
    }

    public Task<JsonObject> SendJson(string path, string json) =>
        SendRaw(path, Cipher().EncryptCbc(Encoding.UTF8.GetBytes(json), Spread(8)));

    public async Task<JsonObject> SendRaw(string path, byte[] body)
    {
        using var answer = await http.PostAsync(path, new ByteArrayContent(body));
        return Read(await answer.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync());
    }

    public async Task<JsonObject> Get(string pathAndQuery) => Read(await http.GetByteArrayAsync(pathAndQuery));

    /// <summary>Sends a call that the rules must accept.</summary>
    public async Task<JsonObject> Do(string path, object? fields = null)
    {
        var answer = await Send(path, fields);
        if (Status(answer) != 1)
            throw new InvalidOperationException($"{path} {fields} was answered with {Status(answer)}");
        return answer;
    }

    public async Task<JsonObject> Login()
    {
        PlayerId = 0;
        Session = "";
        Counter = 0;
        var device = (await Do("user/connectPf", new { auth_code = AuthCode, term_id = TermId }))["pf_user"]!;
        AuthCode = (string)device["auth_code"]!;
        TermId = (string)device["term_id"]!;
        var now = $"{DateTimeOffset.UnixEpoch.ToOffset(Offset):yyyy-MM-dd HH:mm:ss zzz}";
        var login = new
        {
            auth_code = AuthCode,
            term_id = TermId,
            now,
        };
        var answer = await Do("user/login", login);
        PlayerId = (int)answer["login"]!["id"]!;
        Session = (string)answer["session"]!["id"]!;
        return answer;
    }

    public Task<HttpResponseMessage> Debug(object fault) => http.PostAsJsonAsync("debug/next", fault);

    public static int Status(JsonObject answer) => (int)answer["api_status"]!["api_status"]!;

    JsonObject Read(byte[] body) => JsonNode.Parse(Cipher().DecryptCbc(body, Spread(8)))!.AsObject();

    static readonly string key = (string)
        JsonNode.Parse(File.ReadAllText(Path.Combine(Pack.Source.FindRoot(), "settings.json")))!["keys"]!["api"]!;

    static TripleDES Cipher()
    {
        var cipher = TripleDES.Create();
        cipher.Key = Spread(24);
        return cipher;
    }

    static byte[] Spread(int length) =>
        [.. Enumerable.Range(0, length).Select(i => (byte)(PlainClient.key[i % PlainClient.key.Length] + i))];

    public void Dispose() => http.Dispose();
}
