namespace Tests.Client.Assets;

using System.Text;
using AssetBundles;
using Engine;
using KITRA.Network;
using Shouldly;
using VemraUtil;
using VemraUtil.Movie;
using VemraUtil.Share;
using Xunit;
using Status = VemraUtil.MoviePlayer.MovieStatus;

public sealed class MovieTests : ContentStage
{
    static readonly byte[] film = ReadFilm();

    static byte[] ReadFilm()
    {
        using var stream = typeof(MovieTests).Assembly.GetManifestResourceStream("redblue.mp4")!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    protected override void FillContent() => AddFile("movie/film.mp4", film);

    static string Url => ServerConfig.AssetUrl + "movie/film.mp4";

    [Fact]
    public void A_cut_in_movie_that_failed_once_stays_marked_but_plays_after_a_retry()
    {
        LoadLists();
        var node = Node.Create("Cut-in");
        var cutIn = node.Add<KITRA.SceneBattle.BattleCutinMoviePlayer>();
        cutIn.videoPlayer = node.Add<MediaPlayer>();
        var reported = new List<Status>();
        MediaPlayer.ForcedError = "broken";
        Run(cutIn.Prepare(Url, reported.Add, "film.mp4"));
        MediaPlayer.ForcedError = null;
        Run(cutIn.Prepare(Url, reported.Add, "film.mp4"));
        reported.ShouldBe([Status.ErrorVideo, Status.FinishPrepare]);
        (cutIn.IsError, cutIn.IsFinished).ShouldBe((true, false));
        cutIn.Dispose();
        (cutIn.Status, cutIn.IsFinished).ShouldBe((Status.None, true));
    }

    [Fact]
    public void A_movie_is_kept_and_plays_from_its_file()
    {
        LoadLists();
        var path = LocalConfig.GetLocalPath(Url);
        (LocalConfig.Exists(Url), MoviePlayer.IsNeedDownload(Url, path)).ShouldBe((false, true));
        using (var player = new MoviePlayer())
        {
            Run(player.Prepare(Url, "", ""));
            (player.Status, player.Width, player.MovieTime).ShouldBe((Status.FinishPrepare, 64, 2));
        }

        var www = Wait(WWW.Download(Url, path, default, AssetTypeId.Movie, "film.mp4"));
        www.Error.ShouldBe(AssetBundleError.None);
        www.Dispose();
        MoviePlayer.IsNeedDownload(Url, path).ShouldBeTrue();
        MoviePlayer.WriteHash(Url, path);
        MoviePlayer.IsNeedDownload(Url, path).ShouldBeFalse();
        File.ReadAllBytes(path).ShouldBe(film);

        var events = new List<string>();
        using var local = new MoviePlayer { OnMetadataReady = () => events.Add("size"), OnFinished = () => events.Add("end") };
        var view = Node.Create("View").Add<MovieView>();
        Run(local.Prepare(path, "", ""));
        Run(local.Play(null, view, true));
        (local.Status, local.IsPlaying, view.Node.Size.X).ShouldBe((Status.Playing, true, 64));
        FrameLoop.Run(60);
        local.Progress.ShouldBe(.5f, .02);
        local.Progress = .9f;
        FrameLoop.Run(30);
        (local.IsFinish, string.Join(' ', events)).ShouldBe((true, "size end"));

        Run(LocalConfig.DeleteCache());
        LocalConfig.Exists(Url).ShouldBeFalse();
    }

    [Fact]
    public void A_shared_movie_is_downloaded_once()
    {
        LoadLists();
        Environment.SetEnvironmentVariable("XDG_PICTURES_DIR", Folder);
        var shared = Path.Combine(UserFolders.Pictures, "KITRA");
        for (var i = 0; i < 2; i++)
        {
            Run(Share.ShareMovie(Url, "Look", null, "film.mp4"));
            FrameLoop.Run(5);
            Share.IsFinished.ShouldBeTrue();
            File.Delete(Path.Combine(Content, "movie/film.mp4"));
        }
        Directory.GetFiles(shared).Select(File.ReadAllBytes).ShouldBe([film, film]);

        var failure = AssetBundleError.None;
        Run(Share.ShareMovie(Url + ".mp4", "Look", error => failure = error, "none.mp4"));
        (failure, Share.IsFinished, Directory.GetFiles(shared).Length).ShouldBe((AssetBundleError.DownloadFailed, true, 2));
    }

    [Fact]
    public void Errors_and_silence_end_the_waiting()
    {
        MediaPlayer.ForcedError = "broken";
        using var player = new MoviePlayer();
        var missing = LocalConfig.GetLocalPath("none.mp4");
        Run(player.Prepare(missing, "", ""));
        (player.Status, player.ErrorString).ShouldBe((Status.ErrorVideo, "broken"));
        MediaPlayer.ForcedError = null;

        // An event that never comes, as from a server that accepts and says nothing.
        var prepare = player.Prepare(missing, "", "");
        player.MediaPlayer!.Enabled = false;
        Run(prepare, 4000).ShouldBeInRange(3590, 3610);
        player.Status.ShouldBe(Status.TimeOut);
        Run(player.Play(null, null, false));
        player.Status.ShouldBe(Status.TimeOut);
    }

    /// <summary>On Windows such a path may name another machine, which would get the player's sign-in.</summary>
    [Fact]
    public void A_server_can_have_no_other_file_of_the_player_opened()
    {
        var path = Path.Combine(Folder, "film.mp4");
        File.WriteAllBytes(path, film);
        using var player = new MoviePlayer();
        Run(player.Prepare(path, "", ""));
        (player.Status, player.MediaPlayer!.IsOpen).ShouldBe((Status.ErrorVideo, false));
    }

    [Theory]
    [InlineData("https://x/../../etc/passwd", "")]
    [InlineData("https://x/a.mp4", ".mp4")]
    [InlineData(@"https://x/a.b\..\..\c", "")]
    public void No_address_leads_out_of_the_folder(string url, string ending)
    {
        var path = LocalConfig.GetLocalPath(url);
        Path.GetFullPath(path).ShouldBe(Path.GetFullPath(LocalConfig.MovieSavePath) + Hash128.Of(url) + ending);
    }

    [Fact]
    public void A_movie_stays_cached_when_the_local_server_gets_another_port()
    {
        var path = LocalConfig.GetLocalPath("http://127.0.0.1:40001/movie/a.mp4");
        LocalConfig.GetLocalPath("http://127.0.0.1:40002/movie/a.mp4").ShouldBe(path);
        LocalConfig.GetLocalPath("http://127.0.0.1:40001/movie/b.mp4").ShouldNotBe(path);
    }

    [Theory]
    [InlineData(-5, 0), InlineData(2, 120)]
    public void The_end_of_a_cookie_is_told_once(int seconds, int frames)
    {
        var end = new DateTimeOffset(KITRA.App.GameTimer.Now.AddSeconds(seconds)).ToUnixTimeSeconds();
        var policy = Convert.ToBase64String(
            Encoding.UTF8.GetBytes(
                """{"Statement":[{"Condition":{"DateLessThan":{"AWS:EpochTime":END}}}]}""".Replace("END", $"{end}")
            )
        );
        var told = 0;
        Run(
                MoviePlayer.CheckExpire(
                    $"CloudFront-Policy={policy.Replace('+', '-').Replace('=', '_').Replace('/', '~')}; CloudFront-Key=1",
                    () => told++
                )
            )
            .ShouldBeInRange(frames - 60, frames + 2);
        Run(MoviePlayer.CheckExpire("CloudFront-Policy=%%%; x", () => told++));
        told.ShouldBe(1);
    }
}
