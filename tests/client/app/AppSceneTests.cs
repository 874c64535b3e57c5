namespace Tests.Client;

using Engine;
using KITRA.Debug;
using KITRA.Modal;
using KITRA.SceneHome.App;
using Shouldly;
using Tests.Screens;
using VemraUtil;
using Xunit;

public sealed class AppSceneTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose()
    {
        TestApp.Told = null;
        stage.Dispose();
    }

    static void LoadHome()
    {
        Stage.Load(SceneId.SceneHome);
        Stage.Run(() => KITRA.SceneHome.SceneHome.TakesTaps);
    }

    static void OpenApp()
    {
        AppSceneManager.LoadAppScene(SceneId.Test_SceneHomeApp, null);
        Stage.Run(() => !AppSceneManager.IsBusy);
    }

    static void GoBack()
    {
        Stage.Press(Key.Escape);
        Stage.Run(() => AppSceneManager.LatestScene() == null && !AppSceneManager.IsBusy);
        FrameLoop.Run(2);
    }

    [Fact]
    public void Of_two_stacked_dialogs_only_the_top_one_is_sharp()
    {
        LoadHome();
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

    /// <summary>B lies over A, both opened from home.</summary>
    static List<string> Stack()
    {
        var steps = new List<string>();
        LoadHome();
        OpenApp();
        TestApp.Told = steps.Add;
        Stage.Tap(Stage.Find("Another app"));
        Stage.Run(() => !AppSceneManager.IsBusy && AppSceneManager.NumExecuteAppScenes(true) == 2);
        return steps;
    }

    static TestApp Top => (TestApp)AppSceneManager.LatestScene()!;

    [Fact]
    public void Only_the_app_that_was_opened_on_something_hears_of_it()
    {
        LoadHome();
        OpenApp();
        AppSceneManager.LoadAppScene(SceneId.Test_SceneHomeApp, null, opening: new(7));
        // Refused while the other opens, and forgotten.
        AppSceneManager.LoadAppScene(SceneId.Test_Movie, null, opening: new(8));
        Stage.Run(() => !AppSceneManager.IsBusy);
        (Top.SceneID, Top.Opening.Id).ShouldBe((SceneId.Test_SceneHomeApp, 7));
        OpenApp();
        Top.Opening.Id.ShouldBe(0);
    }

    [Fact]
    public void An_app_is_covered_and_uncovered_in_order()
    {
        var steps = Stack();
        steps.ShouldBe(["B.FirstPrepare", "A.InterrputBeforePrepare", "B.Prepare", "A.Interrput", "B.AfterPrepare", "B.Intro"]);
        steps.Clear();
        Stage.Press(Key.Escape);
        Stage.Run(() => steps.Contains("A.Intro") && !AppSceneManager.IsBusy);
        steps.ShouldBe(["B.Release", "A.Resume", "A.Intro"]);
        Top.SceneID.ShouldBe(SceneId.Test_SceneHomeApp);
        stage.Faults.ShouldBeEmpty();
    }

    [Fact]
    public void Who_presses_the_back_key_while_an_app_still_opens_leaves_that_app_and_no_other()
    {
        var steps = new List<string>();
        LoadHome();
        OpenApp();
        TestApp.Told = steps.Add;
        Stage.Tap(Stage.Find("Another app"));
        Stage.Press(Key.Escape);
        Stage.Press(Key.Escape);
        Stage.Run(() => steps.Contains("A.Intro") && !AppSceneManager.IsBusy);
        steps.ShouldContain("B.Prepare");
        steps.ShouldNotContain("B.Intro");
        FrameLoop.Run(60);
        Top.SceneID.ShouldBe(SceneId.Test_SceneHomeApp);
        stage.Faults.ShouldBeEmpty();
    }

    [Fact]
    public void An_app_opened_again_comes_to_the_top_and_the_back_key_still_closes_the_other()
    {
        var steps = Stack();
        OpenApp();
        steps.Clear();
        Stage.Press(Key.Escape);
        Stage.Run(() => steps.Contains("B.Intro") && !AppSceneManager.IsBusy);
        Stage.Press(Key.Escape);
        Stage.Run(() => AppSceneManager.LatestScene() == null && !AppSceneManager.IsBusy);
        steps.ShouldBe(["A.Release", "B.Resume", "B.Intro", "B.Release"]);
    }

    [Fact]
    public void One_that_only_goes_away_leaves_the_app_below_as_it_is_but_closable()
    {
        var steps = Stack();
        steps.Clear();
        Top.DestroyOnly = true;
        Top.SetReturnPrevApp();
        Stage.Run(() => AppSceneManager.NumExecuteAppScenes(true) == 1 && !AppSceneManager.IsBusy);
        steps.ShouldBe(["B.Release"]);
        Top.SetReturnPrevApp();
        Stage.Run(() => AppSceneManager.LatestScene() == null && !AppSceneManager.IsBusy);
        FrameLoop.Run(5);
        KITRA.Common.Loading.LoadingManager.IsViewSimple.ShouldBeFalse();
    }

    [Theory]
    [InlineData(AppSceneManager.LoadOption.RemoveAppScene, true), InlineData(AppSceneManager.LoadOption.RemoveAllScene, false)]
    public void An_app_can_take_the_place_of_the_open_one_or_of_home_too(AppSceneManager.LoadOption option, bool homeStays)
    {
        LoadHome();
        OpenApp();
        AppSceneManager.LoadAppScene(SceneId.Test_Movie, null, option);
        Stage.Run(() => !AppSceneManager.IsBusy);
        Top.SceneID.ShouldBe(SceneId.Test_Movie);
        VemraUtil.Scene.SceneManager.IsLoaded(SceneId.Test_SceneHomeApp).ShouldBeFalse();
        VemraUtil.Scene.SceneManager.IsLoaded(SceneId.SceneHome).ShouldBe(homeStays);
    }

    [Fact]
    public void The_way_home_closes_all_from_the_top()
    {
        var steps = Stack();
        steps.Clear();
        AppSceneManager.OnEndAppScene = () => steps.Add("end");
        // The back key just before changes nothing.
        Top.SetReturnPrevApp();
        Top.SetReturnHome();
        Stage.Run(() => steps.Contains("end"));
        steps.ShouldBe(["B.Release", "A.Release", "end"]);
        (AppSceneManager.PrevSceneID(SceneId.Test_Movie), KITRA.BackButtonManager.backActions.Count()).ShouldBe(
            (SceneId.SceneHome, 0)
        );
    }

    /// <summary>As after a battle: home and the first app were unloaded for another scene.</summary>
    [Fact]
    public void An_app_whose_scene_has_gone_is_rebuilt_from_what_it_left()
    {
        Stack();
        Top.SetReturnPrevApp();
        Stage.Run(() => AppSceneManager.NumExecuteAppScenes(true) == 1 && !AppSceneManager.IsBusy);
        Stage.Tap(Stage.Find("Another app"));
        Stage.Run(() => AppSceneManager.NumExecuteAppScenes(true) == 2 && !AppSceneManager.IsBusy);
        var steps = new List<string>();
        TestApp.Told = steps.Add;
        VemraUtil.Scene.SceneManager.Load(SceneId.Test_Movie, false, true);
        Stage.Run(() => steps.Contains("B.Intro"));
        steps.Clear();
        Top.SetReturnPrevApp();
        Stage.Run(() => steps.Contains("A.Intro") && !AppSceneManager.IsBusy);
        steps.ShouldBe(["B.Release", "A.Prepare", "A.Restore Test app", "A.AfterPrepare", "A.Intro"]);
    }

    [Fact]
    public void Unloading_what_is_not_there_keeps_nobody_waiting()
    {
        LoadHome();
        VemraUtil.Scene.SceneManager.UnloadAsync(SceneId.SceneShop);
        Stage.Run(() => !VemraUtil.Scene.SceneManager.IsLoading, 5);
    }

    [Fact]
    public void Visits_to_an_app_leave_nothing_behind()
    {
        LoadHome();
        for (var i = 0; i < 3; i++)
        {
            OpenApp();
            GoBack();
        }
        var before = Count();
        for (var i = 0; i < 10; i++)
        {
            OpenApp();
            GoBack();
        }
        Count().ShouldBe(before);
        stage.Faults.ShouldBeEmpty();

        static (int Nodes, int Routines, int Textures, int Canvases, int BackActions) Count() =>
            (
                // The last tap may still be heard.
                Scenes.All.SelectMany(scene => scene.Roots).Where(root => root.Get<Sound.Manager>() == null).Sum(Nodes),
                Routines.Count,
                Texture.LoadedCount,
                Canvas.All.Count,
                KITRA.BackButtonManager.backActions.Count()
            );

        static int Nodes(Node node) => 1 + node.Children.Sum(Nodes);
    }
}
