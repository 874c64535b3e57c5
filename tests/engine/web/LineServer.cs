namespace Tests.EngineTests;

using System.Net;
using System.Net.Sockets;
using System.Text;

/// <summary>A server on a free loopback port that answers each request with exactly the bytes a test wants, then hangs up.</summary>
sealed class LineServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Func<string, NetworkStream, Task> answer;

    public LineServer(Func<string, NetworkStream, Task> answer)
    {
        this.answer = answer;
        listener.Start();
        _ = Accept();
    }

    public string Url => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";

    public static ValueTask Send(NetworkStream stream, string text) => stream.WriteAsync(Encoding.Latin1.GetBytes(text));

    async Task Accept()
    {
        while (true)
        {
            TcpClient client;
            try
            {
                client = await listener.AcceptTcpClientAsync();
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or OperationCanceledException)
            {
                return;
            }
            _ = Answer(client);
        }
    }

    async Task Answer(TcpClient client)
    {
        using var _ = client;
        var stream = client.GetStream();
        var request = new StringBuilder();
        var piece = new byte[65536];
        try
        {
            while (!IsWhole(request.ToString()))
                request.Append(Encoding.Latin1.GetString(piece, 0, await stream.ReadAsync(piece)));
            await answer(request.ToString(), stream);
        }
        catch (IOException)
        {
            // The client has gone, as some tests want.
        }
    }

    static bool IsWhole(string request)
    {
        var head = request.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (head < 0)
            return false;
        var length = request
            .Split("\r\n")
            .FirstOrDefault(l => l.StartsWith("Content-Length: ", StringComparison.OrdinalIgnoreCase));
        return length == null || request.Length - head - 4 >= int.Parse(length[16..]);
    }

    public void Dispose() => listener.Dispose();
}
