namespace Tests.EngineTests;

using Engine;
using Shouldly;
using Xunit;

public class WebRequestTests
{
    static void Finish(params WebRequest[] requests)
    {
        for (var i = 0; i < 500 && !requests.All(r => r.IsDone); i++)
            Background.Publish(0.02);
        requests.ShouldAllBe(r => r.IsDone);
    }

    [Fact]
    public void Sends_bytes_and_headers_and_reads_the_answer()
    {
        var seen = "";
        using var server = new LineServer(
            async (request, stream) =>
            {
                seen = request;
                await LineServer.Send(stream, "HTTP/1.1 200 OK\r\nX-Kind: tea\r\nContent-Length: 3\r\n\r\n\u0001\u00ff\n");
            }
        );
        var call = WebRequest
            .Post(server.Url + "a?b=1", [0, 200, 13, 10])
            .SetHeader("Cookie", "k=v; w=1")
            .SetHeader("Content-Type", "x/y")
            .Send();
        call.IsDone.ShouldBeFalse();
        Finish(call);

        call.Data.ShouldBe(new byte[] { 1, 255, 10 });
        (call.Status, call.Error, call.Progress, call.Header("x-kind")).ShouldBe((200, "", 1f, "tea"));
        seen.ShouldStartWith("POST /a?b=1 ");
        seen.ShouldContain("Cookie: k=v; w=1\r\n");
        seen.ShouldContain("Content-Type: x/y\r\n");
        seen.ShouldEndWith("\r\n\r\n\0\u00c8\r\n");
    }

    [Theory]
    [InlineData("HTTP/1.1 500 Oh no\r\nContent-Length: 4\r\n\r\nbody", false, true, 500, "HTTP 500 Oh no")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\ncut", true, false, 200, null)]
    [InlineData("", true, false, 0, null)]
    public void Tells_failures_apart_and_never_completes_a_broken_download(
        string reply,
        bool network,
        bool http,
        int status,
        string? error
    )
    {
        using var server = new LineServer(async (_, stream) => await LineServer.Send(stream, reply));
        var taker = new Taker();
        var call = new WebRequest("GET", server.Url) { Handler = taker }.Send();
        Finish(call);
        (call.IsNetworkError, call.IsHttpError, call.Status).ShouldBe((network, http, status));
        call.Error.ShouldNotBeEmpty();
        if (error != null)
            call.Error.ShouldBe(error);
        (taker.Log.Contains("complete"), taker.Log[^1]).ShouldBe((false, "close"));
    }

    [Fact]
    public void Streams_in_pieces_with_progress()
    {
        const int size = 1_000_000;
        var half = new TaskCompletionSource();
        using var server = new LineServer(
            async (_, stream) =>
            {
                await LineServer.Send(stream, $"HTTP/1.1 200 OK\r\nContent-Length: {size}\r\n\r\n{new string('a', size / 2)}");
                await half.Task;
                await LineServer.Send(stream, new string('b', size / 2));
            }
        );
        var taker = new Taker();
        var call = new WebRequest("GET", server.Url) { Handler = taker }.Send();
        SpinWait.SpinUntil(() => call.Progress >= 0.5f, 5000).ShouldBeTrue();
        call.Progress.ShouldBe(0.5f);
        half.SetResult();
        Finish(call);
        (taker.Length, taker.Largest <= 131072, call.Error).ShouldBe((size, true, ""));
        taker.Log.ShouldBe(["complete", "close"]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_answer_without_end_is_given_up(bool isCall)
    {
        var piece = new string('a', 1 << 20);
        using var server = new LineServer(
            async (_, stream) =>
            {
                await LineServer.Send(stream, "HTTP/1.1 200 OK\r\n\r\n");
                while (true)
                    await LineServer.Send(stream, piece);
            }
        );
        var call = new WebRequest("GET", server.Url) { IsCall = isCall, Handler = isCall ? new Taker() : null }.Send();
        Finish(call);
        (call.IsNetworkError, call.Data.Length).ShouldBe((true, 0));
    }

    [Fact]
    public void Six_run_at_once_and_disposing_makes_room()
    {
        var running = 0;
        var open = new TaskCompletionSource();
        using var server = new LineServer(
            async (_, stream) =>
            {
                Interlocked.Increment(ref running);
                await open.Task;
                await LineServer.Send(stream, "HTTP/1.1 204 Fine\r\n\r\n");
            }
        );
        var calls = Enumerable.Range(0, 8).Select(_ => WebRequest.Get(server.Url).Send()).ToArray();
        SpinWait.SpinUntil(() => Volatile.Read(ref running) == 6, 5000).ShouldBeTrue();
        Background.Publish(0.05);
        running.ShouldBe(6);

        foreach (var call in calls)
            call.Dispose();
        Finish(calls);
        calls.ShouldAllBe(c => c.IsNetworkError && c.Error == "Aborted");

        open.SetResult();
        var next = WebRequest.Get(server.Url).Send();
        Finish(next);
        next.Status.ShouldBe(204);
    }

    sealed class Taker : DownloadHandler
    {
        public readonly List<string> Log = [];
        public int Length,
            Largest;

        public override bool Receive(byte[] data, int length)
        {
            Length += length;
            Largest = Math.Max(Largest, length);
            return true;
        }

        public override void Complete() => Log.Add("complete");

        public override void Close() => Log.Add("close");
    }
}
