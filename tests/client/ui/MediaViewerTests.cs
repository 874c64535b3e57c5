namespace Tests.Client;

using Engine;
using KITRA;
using KITRA.Common;
using KITRA.Modal;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>Movies over the whole screen; without a window they are a still picture and a running clock.</summary>
public sealed class MediaViewerTests : IDisposable
{
    readonly Stage stage = new();
    readonly string movie;
    readonly FullScreenViewMediaController viewer;
    Routine? run;

    public MediaViewerTests()
    {
        Stage.Load(SceneId.Test_SceneHomeApp);
        BackButtonManager.Init();
        movie = Path.Combine(Files.Persistent, "film.mp4");
        File.WriteAllBytes(movie, []);
        viewer = Templates.Load<FullScreenViewMediaController>("ui/MediaViewer", ModalManager.Instance.Node)!;
    }

    public void Dispose() => stage.Dispose();

    void Open(string path, bool asksToSkip = false, bool closesByTap = false, double end = 0)
    {
        var isOpen = false;
        viewer.DidOpen = () => isOpen = true;
        run = viewer.StartRoutine(
            viewer.Open(MediaType.Movie, path, "", asksToSkip, closesByTap, false, false, 0, end, "", null, "")
        );
        Stage.Run(() => isOpen || Dialogs().Any());
        FrameLoop.Run(2);
    }

    static IEnumerable<ModalCommon> Dialogs() =>
        ModalManager.ObjectList.Where(node => node.Exists()).Select(node => node.Get<ModalCommon>()!);

    static int BackActions => BackButtonManager.backActions.Count();

    [Fact]
    public void A_kept_viewer_shows_one_movie_after_another()
    {
        viewer.IsAutoDestroy = false;
        Open(movie, end: 1);
        Stage.Run(() => !run!.IsRunning, 120);
        (viewer.IsPlayFailed, BackActions).ShouldBe((false, 0));
        Open(movie, closesByTap: true);
        FrameLoop.Run(120);
        run!.IsRunning.ShouldBeTrue("the first movie's end must not end the second");
        Stage.Tap(viewer.eventTrigger!.Node);
        Stage.Run(() => !run.IsRunning, 60);
        BackActions.ShouldBe(0);
    }

    [Fact]
    public void A_film_is_as_loud_as_music_and_silent_once_that_comes_back()
    {
        var settings = KITRA.Data.SaveData.Instance.userData;
        settings.VolumeBGM = .3f;
        settings.IsMuteBGM = true;
        Open(movie, closesByTap: true);
        var film = viewer.displayUGUI!.Player!;
        (film.IsPlaying, film.Volume, film.Mute).ShouldBe((true, .3f * Sound.Manager.MusicLevel, true));
        FrameLoop.Run(60);
        Stage.Tap(viewer.eventTrigger!.Node);
        (viewer.Exists(), film.IsPlaying).ShouldBe((true, false));
    }

    [Fact]
    public void A_film_takes_no_tap_that_was_meant_for_what_it_covers()
    {
        Open(movie, closesByTap: true);
        Stage.Tap(viewer.eventTrigger!.Node);
        FrameLoop.Run(60);
        run!.IsRunning.ShouldBeTrue();
        Stage.Tap(viewer.eventTrigger.Node);
        Stage.Run(() => !run.IsRunning, 60);
    }

    [Fact]
    public void A_tap_while_a_film_fades_out_asks_nothing()
    {
        Open(movie, asksToSkip: true, end: 2);
        Stage.Run(() => BackActions == 0);
        Stage.Tap(viewer.eventTrigger!.Node);
        Stage.Run(() => !viewer.Exists(), 60);
        Dialogs().ShouldBeEmpty();
    }

    [Fact]
    public void The_back_key_asks_whether_to_skip_and_can_ask_again()
    {
        Open(movie, asksToSkip: true);
        Device.KeepAwake.ShouldBeTrue();
        Stage.Press(Key.Escape);
        FrameLoop.Run(30);
        var dialog = Dialogs().Single();
        Stage.Press(Key.Escape);
        Stage.Run(() => !dialog.Exists(), 60);
        (run!.IsRunning, BackActions).ShouldBe((true, 1));
        Stage.Tap(viewer.eventTrigger!.Node);
        FrameLoop.Run(30);
        Stage.Tap(Dialogs().Single().buttonPositive!.Node);
        Stage.Run(() => !viewer.Exists(), 60);
        (BackActions, Device.KeepAwake).ShouldBe((0, false));
    }

    [Fact]
    public void A_movie_that_is_missing_on_the_server_can_be_given_up()
    {
        KITRA.Data.AssetPathManager.IsValid = false;
        run = viewer.StartRoutine(
            viewer.Open(
                MediaType.Movie,
                "http://localhost:1/movie/none.mp4",
                "",
                false,
                false,
                false,
                false,
                0,
                0,
                "",
                null,
                "none.mp4"
            )
        );
        for (var tries = 1; tries <= 3; tries++)
        {
            Stage.Run(() => Dialogs().Any());
            FrameLoop.Run(30);
            var dialog = Dialogs().Single();
            dialog.buttonNegative!.Node.Active.ShouldBe(tries == 3, dialog.textSentence!.Value);
            Stage.Tap((tries == 3 ? dialog.buttonNegative : dialog.buttonPositive)!.Node);
            Stage.Run(() => !dialog.Exists(), 60);
        }
        Stage.Run(() => !viewer.Exists(), 60);
        KITRA.Common.Loading.LoadingManager.IsViewSimple.ShouldBeFalse();
    }

    [Fact]
    public void Without_an_address_it_says_so_and_leaves()
    {
        Open("");
        Stage.Tap(Dialogs().Single().buttonPositive!.Node);
        Stage.Run(() => !viewer.Exists(), 60);
        KITRA.Common.Loading.LoadingManager.IsViewSimple.ShouldBeFalse();
    }
}
