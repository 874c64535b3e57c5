namespace Tests.Client;

using Engine;
using KITRA;
using KITRA.Launcher;
using KITRA.Modal;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>What the player's taps do to a message dialog.</summary>
public sealed class AnswerTests : IDisposable
{
    readonly Stage stage = new();
    readonly List<string> answers = [];

    public AnswerTests() => Stage.Load(SceneId.Test_SceneHomeApp);

    public void Dispose() => stage.Dispose();

    ModalCommon Ask(bool isOneShot = true, bool isBackPositive = false)
    {
        var dialog = ModalManager.Open2Button(
            Size.M,
            "Leave?",
            "",
            "No",
            () => answers.Add("no"),
            "Yes",
            () => answers.Add("yes"),
            isOneShot,
            isOneShot,
            null,
            isBackPositive
        )!;
        FrameLoop.Run(30);
        return dialog;
    }

    [Fact]
    public void After_the_first_answer_no_other_one_counts()
    {
        var dialog = Ask();
        dialog.SetBgButtonListener(() => answers.Add("outside"));
        Stage.Tap(dialog.buttonNegative!.Node);
        Stage.Tap(dialog.buttonPositive!.Node);
        Stage.Press(Key.Escape);
        dialog.Exists().ShouldBeTrue("it is still on its way out");
        Stage.Run(() => !dialog.Exists(), 60);
        answers.ShouldBe(["no"]);
        BackButtonManager.backActions.ShouldNotContain(action => action.Target!.GetType().DeclaringType == typeof(ModalCommon));
    }

    [Theory, InlineData(false, "no"), InlineData(true, "yes")]
    public void The_back_key_gives_the_answer_it_was_given(bool isBackPositive, string answer)
    {
        var dialog = Ask(isBackPositive: isBackPositive);
        Stage.Press(Key.Escape);
        Stage.Run(() => !dialog.Exists(), 60);
        answers.ShouldBe([answer]);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Only_a_tap_on_what_the_back_key_does_not_give_is_an_outcome(bool isBackPositive)
    {
        Answer(dialog => Stage.Press(Key.Escape)).ShouldBeFalse();
        Answer(dialog => dialog.Node.Destroy()).ShouldBeFalse();
        Answer(dialog => Stage.Tap(dialog.buttonPositive.Node)).ShouldBe(!isBackPositive);
        Answer(dialog => Stage.Tap(dialog.buttonNegative!.Node)).ShouldBe(isBackPositive);

        bool Answer(Action<ModalCommon> give)
        {
            var question = ModalManager.Ask(Size.M, "Leave?", "", "No", "Yes", isBackPositive);
            var asking = ModalManager.Instance.StartRoutine(question);
            FrameLoop.Run(30);
            give(ModalManager.ObjectList[^1].Get<ModalCommon>()!);
            Stage.Run(() => !asking.IsRunning, 60);
            return question.Result<bool>();
        }
    }

    [Fact]
    public void A_dialog_that_an_app_hid_for_a_while_still_closes()
    {
        var dialog = Ask();
        HideForAWhile();
        Stage.Press(Key.Escape);
        FrameLoop.Run(2);
        dialog.Exists().ShouldBeTrue("it is still on its way out");
        HideForAWhile();
        Stage.Run(() => !dialog.Exists(), 60);
        answers.ShouldBe(["no"]);

        void HideForAWhile()
        {
            dialog.Node.Active = false;
            FrameLoop.Run(2);
            dialog.Node.Active = true;
            FrameLoop.Run(30);
        }
    }

    [Fact]
    public void A_tap_beside_the_dialog_counts_only_when_asked_for()
    {
        var dialog = Ask();
        Beside();
        (dialog.bFinished, answers.Count).ShouldBe((false, 0));
        dialog.SetBgButtonListener(() => answers.Add("outside"));
        // It is deaf at first, to the second click of a double click.
        FrameLoop.Run(30);
        Beside();
        Stage.Run(() => !dialog.Exists(), 60);
        answers.ShouldBe(["outside"]);

        static void Beside()
        {
            DeviceState.PointerDown(40, 40);
            FrameLoop.Run(1);
            DeviceState.PointerUp(40, 40);
            FrameLoop.Run(2);
        }
    }

    [Fact]
    public void A_dialog_that_its_caller_closes_takes_answers_until_then()
    {
        var dialog = Ask(isOneShot: false);
        dialog.IsAutoFinish = false;
        Stage.Tap(dialog.buttonNegative!.Node);
        Stage.Tap(dialog.buttonPositive!.Node);
        FrameLoop.Run(60);
        var ended = false;
        VemraUtil.Scene.SceneManager.StartCoroutineByInstance(dialog.Finish(() => ended = true));
        Stage.Tap(dialog.buttonNegative.Node);
        Stage.Tap(dialog.buttonPositive.Node);
        Stage.Run(() => !dialog.Exists(), 60);
        // The one that answered last may be repeated to the end.
        (ended, string.Join(' ', answers)).ShouldBe((true, "no yes yes"));
    }

    [Fact]
    public void The_launcher_comes_back_when_the_last_dialog_has_gone_in_any_order()
    {
        Launcher.Instance.Node.Active = true;
        Launcher.Enable = true;
        var button = Launcher.Instance.buttonLauncher!.Node;
        var lower = Ask();
        var upper = Ask();
        button.Active.ShouldBeFalse();
        lower.Node.Destroy();
        button.Active.ShouldBeFalse();
        upper.Node.Destroy();
        button.Active.ShouldBeTrue();
    }
}
