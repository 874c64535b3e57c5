namespace Tests.Client;

using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.SceneHome.UI;
using KITRA.Tutorial;
using Shouldly;
using VemraUtil.Scene;
using Xunit;
using Home = KITRA.SceneHome.SceneHome;

/// <summary>Home's lessons leave exactly one way on.</summary>
public sealed class LessonTests() : HomeStage("played")
{
    static void TapThroughMessages(Func<bool> until)
    {
        for (var taps = 0; !until(); taps++)
        {
            taps.ShouldBeLessThan(60);
            DeviceState.PointerDown(20, 20);
            FrameLoop.Run(1);
            DeviceState.PointerUp(20, 20);
            FrameLoop.Run(27);
        }
    }

    static void ShouldOnlyReach(HomeIcon app)
    {
        static bool IsReached(Node icon) => InputSystem.HitTest(icon.ToScreen(icon.Rect.Centre))?.Node.IsWithin(icon) == true;

        TapThroughMessages(() => Home.TakesTaps);
        Enum.GetValues<HomeIcon>()
            .Where(other => AppMenuManager.GetIcon(other) is { IsActive: true } icon && IsReached(icon.Node))
            .ShouldBe([app]);
    }

    static void SwipeLeft()
    {
        DeviceState.PointerDown(1200, 370);
        for (var x = 1200; x > 950; x -= 25)
        {
            DeviceState.PointerMove(x, 370);
            FrameLoop.Run(1);
        }
        DeviceState.PointerUp(950, 370);
    }

    [Fact]
    public void Each_lesson_of_the_opening_leaves_only_its_icon_to_press()
    {
        ComeHome();
        foreach (
            var (step, app) in new[]
            {
                (TutorialStep.Home1, HomeIcon.Phone),
                (TutorialStep.HomeChat, HomeIcon.Chat),
                (TutorialStep.Home2, HomeIcon.Gacha),
                (TutorialStep.Home3, HomeIcon.Quest),
                (TutorialStep.CardStory, HomeIcon.Cardstory),
            }
        )
        {
            TutorialManager.SetTutorialStep(TutorialType.Prologue, step, false);
            Return();
            ShouldOnlyReach(app);
        }
    }

    [Theory]
    [InlineData(TutorialStep.Start, HomeIcon.Mail)]
    [InlineData(TutorialStep.PostReceive, HomeIcon.Quest)]
    public void A_released_chapter_guides_to_the_post_and_then_the_quest(TutorialStep step, HomeIcon app)
    {
        ComeHome();
        TutorialManager.SetTutorialStep(TutorialType.Home, TutorialStep.Start, false);
        TutorialManager.SetTutorialStep(TutorialType.ReleaseChapter, step, false);
        // The next home data would take the date away again.
        Server.Spoil("info/getHomeData", "timeout", 1);
        ServerSettingManager.Get(ServerSettingType.ChapterReleaseDatetime)!.datetime_value = "2020-01-01 00:00:00 +00:00";
        Return();
        ShouldOnlyReach(app);
    }

    [Fact]
    public void The_page_guide_waits_for_the_second_page_and_comes_back_to_the_first()
    {
        ComeHome();
        TutorialManager.SetTutorialStep(TutorialType.HomeExtension, TutorialStep.Start, false);
        Return();
        // The phone is lit from the first word, but moves only after the last.
        TapThroughMessages(() => InputSystem.Enabled && Scenes.Find("Attention_Tutorial")?.Get<Filter>() is { Unmasks.Count: 1 });
        TutorialManager.IsTutorial(TutorialType.HomeExtension, TutorialStep.Start).ShouldBeTrue();
        // Anywhere else the phone would hide it.
        Scenes.Find("Arrow_Tutorial")!.Parent!.Name.ShouldBe("Attention_Tutorial");
        SwipeLeft();
        // Who has swiped is not asked again while the page comes to rest.
        FrameLoop.Run(20);
        Scenes.Find("Arrow_Tutorial").ShouldBeNull();
        // The player gets to look at the page before it is turned back.
        FrameLoop.Run(100);
        AppMenuManager.CurrentPageIndex.ShouldBe(1);
        TapThroughMessages(() => TutorialManager.IsTutorial(TutorialType.HomeExtension, TutorialStep.End));
        AppMenuManager.CurrentPageIndex.ShouldBe(0);
    }

    [Fact]
    public void A_swipe_over_the_words_that_ask_for_it_turns_the_page()
    {
        ComeHome();
        TutorialManager.SetTutorialStep(TutorialType.HomeExtension, TutorialStep.Start, false);
        Return();
        for (var frames = 0; !TutorialManager.IsMessageOpen; frames++)
        {
            frames.ShouldBeLessThan(600);
            FrameLoop.Run(1);
        }
        FrameLoop.Run(25);
        SwipeLeft();
        FrameLoop.Run(120);
        AppMenuManager.CurrentPageIndex.ShouldBe(1);
    }

    [Theory]
    [InlineData(3, 5)]
    [InlineData(12, 20)]
    public void A_tap_that_begins_before_the_words_can_be_read_does_nothing(int begins, int lasts)
    {
        ComeHome();
        var icon = AppMenuManager.GetIcon(HomeIcon.Phone)!;
        var presses = 0;
        icon.RegistPressAction(() => presses++, false, false, false);
        Lesson.PointAt(icon.Rect, ArrowDir.BottomLeft);
        SceneManager.StartCoroutineByInstance(Lesson.Ask(Message.Position.Left, "TUTORIAL_MESSAGE_27_1_1"));
        void Tap(int frames)
        {
            var at = icon.Rect.ToScreen(icon.Rect.Rect.Centre);
            DeviceState.PointerDown(at.X, at.Y);
            FrameLoop.Run(frames);
            DeviceState.PointerUp(at.X, at.Y);
            FrameLoop.Run(40);
        }

        FrameLoop.Run(begins);
        Tap(lasts);
        (TutorialManager.IsMessageOpen, presses).ShouldBe((true, 0));
        Tap(5);
        (TutorialManager.IsMessageOpen, presses).ShouldBe((false, 1));
    }
}
