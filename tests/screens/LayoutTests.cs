using System.Numerics;
using Engine;
using KITRA.App;
using Shouldly;
using Xunit;

namespace Tests.Screens;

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
            Problems().ShouldBeEmpty($"{width} x {height}");
        }
        stage.Faults.ShouldBeEmpty();
    }

    static IEnumerable<string> Problems()
    {
        foreach (var graphic in DrawOrder.Entries.ToArray().Select(entry => entry.Graphic).Where(graphic => graphic.IsInView()))
        {
            if (
                graphic is Text { Value.Length: > 0 } text
                && !IsScrolled(text.Node)
                && text.DrawnArea is { } area
                && Corners(text.Node, area).Any(IsOutside)
            )
                yield return $"\"{text.Value}\" of {text.Node.Path} runs off the screen";
        }
        int controls = 0;
        foreach (var control in Scenes.All.SelectMany(s => s.Roots).SelectMany(root => root.GetAll<Control>(hidden: false)))
        {
            if (!control.Node.IsInView() || IsScrolled(control.Node))
                continue;
            controls++;
            var centre = control.Node.ToScreen(control.Node.Rect.Centre);
            var hit = InputSystem.HitTest(centre)?.Node;
            if (hit?.IsWithin(control.Node) != true)
                yield return $"a tap on {control.Node.Path} reaches {hit?.Path ?? "nothing"}";
        }
        if (controls == 0)
            yield return "there is nothing to tap";
    }

    static Vector2[] Corners(Node node, Rect area) =>
        [.. new Vector2[] { new(area.X, area.Y), new(area.Right, area.Top) }.Select(node.ToScreen)];

    static bool IsOutside(Vector2 point) => point.X < 0 || point.Y < 0 || point.X > Screen.Width || point.Y > Screen.Height;

    static bool IsScrolled(Node node) => node.GetAbove<ScrollView>() != null;
}
