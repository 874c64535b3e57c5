namespace Tests.EngineTests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class MediaPlayerTests : IDisposable
{
    // Two seconds: one red, one blue, with sound, a Japanese text track and a green cover.
    readonly string file = Path.GetTempFileName();
    readonly MediaPlayer player;
    readonly List<MovieEvent> log = [];

    public MediaPlayerTests()
    {
        FrameLoop.Reset();
        MediaPlayer.ForcedError = null;
        using (var movie = File.Create(file))
            typeof(MediaPlayerTests).Assembly.GetManifestResourceStream("redblue.mp4")!.CopyTo(movie);
        player = Node.Create("Movie").Add<MediaPlayer>();
        player.Events.Add(log.Add);
    }

    public void Dispose()
    {
        MediaPlayer.ForcedError = null;
        Environment.SetEnvironmentVariable("http_proxy", null);
        player.Close();
        File.Delete(file);
    }

    void Expect(int frames, params MovieEvent[] events)
    {
        log.Clear();
        FrameLoop.Run(frames);
        log.ShouldBe(events);
    }

    void Open(string path)
    {
        player.Open(path);
        for (var i = 0; i < 100 && !log.Contains(MovieEvent.ReadyToPlay) && !log.Contains(MovieEvent.Error); i++)
            FrameLoop.Run(1);
    }

    [Fact]
    public void Without_decoder_a_still_picture_goes_through_all_events_in_time()
    {
        Open(file);
        log.ShouldBe([MovieEvent.MetaDataReady, MovieEvent.ReadyToPlay]);
        (player.Length, player.Width, player.Height, player.IsPlaying).ShouldBe((2, 64, 36, false));
        player.TextTracks.Select(t => t.Language).ShouldBe(["jpn"]);
        using (var cover = SKBitmap.FromImage(player.Picture))
            cover.GetPixel(9, 9).ShouldBe(new SKColor(0xFF00FE00));

        log.Clear();
        player.Play();
        log.ShouldBe([MovieEvent.Started]);
        Expect(60, MovieEvent.FirstFrameReady);
        player.Position.ShouldBe(1, .01);
        player.Pause();
        Expect(60);
        player.Play();
        Expect(59);
        Expect(2, MovieEvent.FinishedPlaying);
        (player.IsPlaying, player.Position).ShouldBe((false, 2));

        player.Seek(1.5);
        player.IsPlaying.ShouldBeTrue();
        Expect(40, MovieEvent.FinishedSeeking, MovieEvent.FinishedPlaying);

        player.Loop = true;
        player.Play();
        Expect(150, MovieEvent.FinishedSeeking);
        player.Position.ShouldBe(.5, .05);
    }

    [Fact]
    public void A_movie_opened_at_a_time_is_ready_there_at_once()
    {
        player.Open(file, from: 1.5);
        SpinWait.SpinUntil(
            () =>
            {
                FrameLoop.Run(1);
                return log.Contains(MovieEvent.ReadyToPlay);
            },
            20000
        );
        player.Position.ShouldBe(1.5);
        player.Play();
        Expect(40, MovieEvent.FirstFrameReady, MovieEvent.FinishedPlaying);
    }

    [Fact]
    public void Every_opening_ends_in_ready_or_error()
    {
        Open(Path.Combine(Path.GetTempPath(), "no such movie.mp4"));
        log.ShouldBe([MovieEvent.MetaDataReady, MovieEvent.ReadyToPlay]);

        log.Clear();
        MediaPlayer.ForcedError = "no line";
        Open(file);
        log.ShouldBe([MovieEvent.Closing, MovieEvent.Error]);
        player.Error.ShouldBe("no line");
        player.Play();
        player.IsPlaying.ShouldBeFalse();
    }

    [Fact]
    public void Subtitles_come_and_go_with_the_time()
    {
        var lines = Path.GetTempFileName();
        File.WriteAllText(
            lines,
            "\uFEFF1\r\n00:00:00,500 --> 00:00:01.000\r\n{\\an8}One <i>line</i>\r\nand two\r\n\r\nstray\r\n\r\n00:00:01,200 --> 00:00:01,4\r\nLast"
        );
        player.LoadSubtitles(lines);
        Open(file);
        player.Play();
        var seen = new List<string>();
        player.Events.Add(e =>
        {
            if (e == MovieEvent.SubtitleChange)
                seen.Add($"{player.Position:F1} {player.Subtitle}");
        });
        FrameLoop.Run(120);
        File.Delete(lines);
        seen.ShouldBe(["0.5 One <i>line</i>\nand two", "1.0 ", "1.2 Last", "1.4 "]);
    }

    [Theory]
    [InlineData(0, 0xFFFE0000)]
    [InlineData(1.2, 0xFF0000FE)]
    public void The_decoder_gives_pictures_from_any_place_through_the_relay_too(double from, uint color)
    {
        Assert.SkipUnless(Decoder.IsInstalled, "ffmpeg is not installed");
        // .NET reads it once a process: the calls of later tests must not go there.
        _ = HttpClient.DefaultProxy;
        Environment.SetEnvironmentVariable("http_proxy", "http://127.0.0.1:9");
        var asked = "";
        using var server = new LineServer(
            async (request, stream) =>
            {
                asked = request;
                var movie = File.ReadAllBytes(file);
                await LineServer.Send(stream, $"HTTP/1.1 200 OK\r\nContent-Length: {movie.Length}\r\n\r\n");
                await stream.WriteAsync(movie);
            }
        );
        using var relay = new MovieRelay(server.Url, new() { ["Cookie"] = "secret=1" });
        MovieHead head;
        using (var content = relay.OpenRead())
            head = MovieHead.Read(content);
        foreach (var input in new[] { file, relay.Address })
        {
            using var movie = new DecodedMovie(input, head, from, false);
            SpinWait.SpinUntil(() => movie.IsReady, 20000).ShouldBeTrue();
            movie.Failure.ShouldBeNull();
            using var first = movie.Take(from)!;
            using var pixels = SKBitmap.FromImage(first);
            var seen = pixels.GetPixel(30, 20);
            var wanted = new SKColor(color);
            (
                Math.Abs(seen.Red - wanted.Red) + Math.Abs(seen.Green - wanted.Green) + Math.Abs(seen.Blue - wanted.Blue)
            ).ShouldBeLessThan(12);
            var pictures = 1;
            SpinWait
                .SpinUntil(
                    () =>
                    {
                        if (movie.Take(from + pictures / 30.0) is { } next)
                        {
                            pictures++;
                            next.Dispose();
                        }
                        return movie.HasEnded(2);
                    },
                    20000
                )
                .ShouldBeTrue();
            pictures.ShouldBe((int)Math.Round((2 - from) * 30));
        }
        asked.ShouldContain("Cookie: secret=1");
    }

    [Fact]
    public void A_movie_of_another_format_or_codec_is_refused()
    {
        Assert.SkipUnless(Decoder.IsInstalled, "ffmpeg is not installed");
        MovieHead head;
        using (var content = File.OpenRead(file))
            head = MovieHead.Read(content);
        var bytes = System.Text.Encoding.Latin1;
        var otherCodec = bytes.GetString(File.ReadAllBytes(file)).Replace("avc1", "mp4v");
        foreach (var content in new[] { otherCodec, "#EXTM3U\n#EXT-X-TARGETDURATION:1\n#EXTINF:1,\n/etc/passwd\n" })
        {
            File.WriteAllText(file, content, bytes);
            using var movie = new DecodedMovie(file, head, 0, false);
            SpinWait.SpinUntil(() => movie.IsReady, 20000).ShouldBeTrue();
            movie.Failure!.ShouldContain("not on whitelist");
        }
        Should.Throw<InvalidDataException>(() => MovieHead.Read(File.OpenRead(file)));
    }
}
