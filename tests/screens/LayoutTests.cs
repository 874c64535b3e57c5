namespace Tests.Screens;

using Engine;
using KITRA;
using KITRA.Debug;
using Shouldly;
using Xunit;

/// <summary>Whatever the window's shape, a player reads every text whole and reaches every control.</summary>
public sealed class LayoutTests
{
    const int Gallery = 100;

    [Theory]
    [InlineData((int)SceneId.SceneTitle), InlineData((int)SceneId.SceneHome), InlineData(Gallery)]
    public void Everything_lies_on_the_screen_within_reach(int scene)
    {
        using var stage = new Stage();
        foreach (var (width, height) in new[] { (1334, 750), (2400, 1080) })
        {
            Screen.Resize(width, height);
            Scenes.Load(scene);
            FrameLoop.Run(240);
            LayoutCheck.Problems().ShouldBeEmpty($"{width} x {height}");
            new Surface().Entries.ShouldContain(entry => entry.Graphic.Node.Get<Control>() != null);
        }
        stage.Faults.ShouldBeEmpty();
    }
}
