namespace Tests.Client;

using Common.Modal;
using Engine;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>What is sharp while a dialog is open.</summary>
public sealed class ScreenBlurTests : IDisposable
{
    readonly Stage stage = new();
    readonly BlurEffect effect;

    public ScreenBlurTests()
    {
        var camera = Node.Create("Main").Add<Camera>().Node;
        effect = camera.Add<BlurEffect>();
        camera.Add<ScreenBlur>();
        // What another test has left blurred is sharp again by then.
        FrameLoop.Run(30);
    }

    public void Dispose() => stage.Dispose();

    /// <summary>Or it would flash up blurred as it closes, and with it the header that lies over it.</summary>
    [Fact]
    public void A_dialog_within_its_screen_stays_sharp_until_the_blur_behind_it_has_gone()
    {
        var dialog = Node.Create("Dialog").Add<Canvas>();
        var blur = dialog.Node.Add<BlurBelow>();
        FrameLoop.Run(30);
        (effect.Enabled, effect.Below).ShouldBe((true, dialog));

        blur.Enabled = false;
        FrameLoop.Run(2);
        (effect.Enabled, effect.Below).ShouldBe((true, dialog));
        FrameLoop.Run(30);
        effect.Enabled.ShouldBeFalse();
    }

    /// <summary>Or the screen's counters would blur, and then snap back into focus with the dialog's copy of them.</summary>
    [Fact]
    public void A_dialog_that_waits_for_its_pictures_does_not_blur_the_screen_yet()
    {
        var dialog = Node.Create("Dialog").Add<Canvas>().Node;
        var group = dialog.Add<Group>();
        group.Alpha = 0;
        dialog.Add<ModalBlur>();
        FrameLoop.Run(10);
        effect.Enabled.ShouldBeFalse();

        group.Alpha = .1f;
        FrameLoop.Run(10);
        effect.Enabled.ShouldBeTrue();
    }

    [Fact]
    public void The_screen_stays_blurred_behind_a_panel_that_another_has_left()
    {
        var lower = SystemPanel.Show("Pay", "", ["Cancel"], static _ => { });
        SystemPanel.Show("Share", "", ["Cancel"], static _ => { }).Close();
        FrameLoop.Run(30);
        (effect.Enabled, effect.Below).ShouldBe((true, lower.Get<Canvas>()));
    }

    /// <summary>Or it would lag behind, and light up for a moment: the blurred picture is renewed only now and then.</summary>
    [Fact]
    public void The_veil_between_two_dialogs_lies_over_the_blur()
    {
        using var series = new DialogSeries();
        var dialog = Node.Create("Dialog").Add<Canvas>().Node;
        var blur = dialog.Add<ModalBlur>();
        FrameLoop.Run(10);
        blur.Close();
        FrameLoop.Run(1);
        (effect.Enabled, effect.Below).ShouldBe((true, Stage.Find("SeriesVeil").Get<Canvas>()));
    }
}
