namespace Tests.Client;

using Engine;
using global::Common.Modal;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.SplashScreen;
using Shouldly;
using SkiaSharp;
using Tests.Screens;
using Xunit;

public sealed class LoadingTests : IDisposable
{
    readonly Stage stage = new();

    public LoadingTests() => Stage.Load(SceneId.Test_SceneHomeApp);

    public void Dispose() => stage.Dispose();

    static (bool Shown, bool Visible, bool Captured, bool Steps) State =>
        (
            LoadingManager.IsViewSimple,
            LoadingManager.IsViewSimpleLoading,
            LoadingManager.IsScreenCapVisible,
            LoadingManager.IsProgress
        );

    [Fact]
    public void The_last_call_decides_what_shows()
    {
        LoadingManager.SetSimpleLoading(true);
        State.ShouldBe((true, true, false, false));
        LoadingManager.SetTouchBlock(true);
        State.ShouldBe((true, false, false, false));
        LoadingManager.SetTouchBlock(false);
        State.ShouldBe((false, false, false, false));

        LoadingManager.IsSplash = true;
        LoadingManager.SetSimpleLoading(false, false, true, true);
        State.ShouldBe((true, true, false, true));
        LoadingManager.Reset();
        State.Shown.ShouldBeFalse("a new start must not stay covered");
    }

    [Fact]
    public void The_screen_stays_as_a_picture_while_it_changes_below()
    {
        LoadingManager.StartCoroutineByInstance(LoadingManager.SetScreenCaptureLoading(true));
        FrameLoop.Run(2);
        State.ShouldBe((true, true, true, true));
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressMax(8);
        for (var i = 0; i < 3; i++)
            LoadingManager.AddProgressCount();
        Stage.Find("textProgressNum").Get<Text>()!.Value.ShouldBe("3/8");
        LoadingManager.SetProgressText(string.Join(' ', Enumerable.Repeat("lanterns", 20)));
        Stage.Find("textProgress").Get<Text>()!.Value.ShouldEndWith("...");
        LoadingManager.SetSimpleLoading(false);
        State.ShouldBe((false, false, false, false));
    }

    [Fact]
    public void Who_taps_what_is_said_while_an_app_loads_need_not_wait_for_it()
    {
        var isCovered = false;
        var isOpen = false;
        using var white = new SKBitmap(1, 1);
        SplashScreenManager.Instance.appScreen!.Texture = new("white", SKImage.FromBitmap(white));
        SplashScreenManager.Say(1, "Report back. To me.");
        SplashScreenManager.FadeInScreen(SplashScreenManager.TextureType.SHOP, () => isCovered = true);
        Stage.Run(() => isCovered, 240);
        Stage.Tap(SplashScreenManager.Instance.words!.Node);
        SplashScreenManager.FadeOutScreen(() => isOpen = true);
        Stage.Run(() => isOpen, 40);
    }

    [Fact]
    public void Messages_of_a_burst_share_a_bar_and_a_later_one_takes_it()
    {
        foreach (var text in new[] { "one", "two", "two", "three" })
            ToastCommonManager.SetToastCommon(text);
        FrameLoop.Run(1);
        Bars().ShouldBe(["one\ntwo\nthree"]);
        FrameLoop.Run(120);
        ToastCommonManager.SetToastCommon("four");
        Bars().ShouldBe(["four"]);
        FrameLoop.Run(120);
        ToastCommonManager.IsToastNow.ShouldBeTrue();
        Stage.Run(() => !ToastCommonManager.IsToastNow, 240);
        Bars().ShouldBeEmpty();
    }

    [Fact]
    public void A_message_that_comes_in_the_moment_in_which_the_last_one_goes_is_shown()
    {
        ToastCommonManager.SetToastCommon("one");
        var bar = ToastCommonManager.Instance.Node.GetAll<ToastCommonBar>()[0];
        Stage.Run(() => bar.isEnd, 240);
        ToastCommonManager.SetToastCommon("two");
        FrameLoop.Run(10);
        Bars().ShouldBe(["two"]);
    }

    [Fact]
    public void A_message_stays_through_a_call_and_a_later_one_waits_for_its_end()
    {
        ToastCommonManager.SetToastCommon("said before");
        FrameLoop.Run(10);
        LoadingManager.SetSimpleLoading(true);
        FrameLoop.Run(60);
        Bars().ShouldBe(["said before"]);
        FrameLoop.Run(180);
        ToastCommonManager.SetToastCommon("said meanwhile");
        FrameLoop.Run(10);
        Bars().ShouldBeEmpty();
        LoadingManager.SetSimpleLoading(false);
        FrameLoop.Run(10);
        Bars().ShouldBe(["said meanwhile"]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_message_is_read_in_its_dialog_or_on_the_plain_screen(bool isBelowHeader)
    {
        Node Open()
        {
            var dialog = Node.Create("Dialog");
            return isBelowHeader ? dialog.Add<BlurBelow>().Node : dialog.Add<ModalBlur>().Node;
        }
        // A screen's own place may lie on what a dialog sells.
        var place = Node.Create("Place").Add<BarPlace>().Node;
        place.AnchoredPosition = new(88, -200);
        ToastCommonManager.SetToastCommon("said before");
        FrameLoop.Run(10);
        Top().ShouldBe(-200);
        var dialog = Open();
        FrameLoop.Run(60);
        Bars().ShouldBeEmpty();
        dialog.Destroy();
        FrameLoop.Run(10);
        Bars().ShouldBe(["said before"]);

        Open();
        FrameLoop.Run(80);
        ToastCommonManager.SetToastCommon("said in it");
        FrameLoop.Run(10);
        Bars().ShouldBe(["said in it"]);
        Top().ShouldBeGreaterThan(-100);
    }

    [Fact]
    public void A_message_that_was_not_read_stays_behind_with_its_screen()
    {
        ToastCommonManager.SetToastCommon("sold out");
        FrameLoop.Run(10);
        var dialog = Node.Create("Dialog").Add<ModalBlur>().Node;
        FrameLoop.Run(60);
        VemraUtil.Scene.SceneManager.CurrentSceneId = SceneId.SceneBattle;
        dialog.Destroy();
        FrameLoop.Run(10);
        Bars().ShouldBeEmpty();
    }

    static float Top() => ToastCommonManager.Instance.Node.GetAll<ToastCommonBar>()[0].Node.AnchoredPosition.Y;

    static IEnumerable<string> Bars() =>
        ToastCommonManager.Instance.Node.GetAll<ToastCommonBar>(hidden: false).Select(bar => bar.toastText!.Value);
}
