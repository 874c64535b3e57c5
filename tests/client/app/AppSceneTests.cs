using Engine;
using KITRA.Debug;
using KITRA.Modal;
using KITRA.SceneHome.App;
using Shouldly;
using Tests.Screens;
using VemraUtil;
using Xunit;

namespace Tests.Client;

public sealed class AppSceneTests : IDisposable
{
    readonly Stage stage = new();
    public void Dispose() => stage.Dispose();

    static void OpenApp()
    {
        AppSceneManager.LoadAppScene(SceneId.Test_SceneHomeApp, null);
        Stage.Run(() => !AppSceneManager.IsLoading);
    }

    static void GoBack()
    {
        Stage.Press(Key.Escape);
        Stage.Run(() => AppSceneManager.LatestScene() == null && !AppSceneManager.IsLoading);
        FrameLoop.Run(2);
    }

    [Fact]
    public void Of_two_stacked_dialogs_only_the_top_one_is_sharp()
    {
        Stage.Load(SceneId.SceneHome);
        OpenApp();
        Stage.Tap(Stage.Find("Dialogs"));
        FrameLoop.Run(30);
        var first = ModalManager.ObjectList[0];
        first.Layer.ShouldBe((int)Layer.Modal);
        BlurEffect.All.Count(effect => effect.IsActive && effect.Size > 0).ShouldBe(1);

        Stage.Tap(first.Get<ModalCommon>()!.buttonPositive!.Node);
        FrameLoop.Run(30);
        var second = ModalManager.ObjectList[1];
        (first.Layer, second.Layer).ShouldBe(((int)Layer.UI, (int)Layer.Modal));
        first.Get<Canvas>()!.Camera!.Get<BlurEffect>()!.IsActive.ShouldBeTrue();
        second.Get<Canvas>()!.Camera!.Get<BlurEffect>().ShouldBeNull();

        Stage.Press(Key.Escape);
        FrameLoop.Run(60);
        second.Exists().ShouldBeFalse();
        first.Exists().ShouldBeFalse();
        BlurEffect.All.ShouldAllBe(effect => !effect.IsActive);
        stage.Faults.ShouldBeEmpty();
    }

    [Fact]
    public void Two_hundred_visits_to_an_app_leave_nothing_behind()
    {
        Stage.Load(SceneId.SceneHome);
        for (var i = 0; i < 3; i++) { OpenApp(); GoBack(); }
        var before = Count();
        for (var i = 0; i < 200; i++) { OpenApp(); GoBack(); }
        Count().ShouldBe(before);
        stage.Faults.ShouldBeEmpty();

        static (int Nodes, int Routines, int Textures, int Canvases, int BackActions) Count() =>
            (Scenes.All.SelectMany(scene => scene.Roots).Sum(Nodes), Routines.Count, Texture.LoadedCount, Canvas.All.Count, KITRA.BackButtonManager.backActions.Count());

        static int Nodes(Node node) => 1 + node.Children.Sum(Nodes);
    }
}
