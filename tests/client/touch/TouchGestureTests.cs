namespace Tests.Client;

using System.Numerics;
using Engine;
using KITRA.SceneTouch;
using KITRA.SceneTouch.Item;
using Shouldly;
using Xunit;

/// <summary>Taps and strokes along one line: nothing below 0, the head up to 200, the body up to 400, then a raised hand.</summary>
public sealed class TouchGestureTests
{
    readonly Node head = new("Head") { Tag = "Top" },
        body = new("Body") { Tag = "Body" },
        hand = new("Hand") { Tag = "RightHighTouch" };

    Node? HitTest(Vector2 at) =>
        at.X switch
        {
            < 0 => null,
            < 200 => head,
            < 400 => body,
            _ => hand,
        };

    [Theory]
    [InlineData(new[] { 10, 99 }, .1f, "tap HEAD")]
    [InlineData(new[] { 10, 100 }, .1f, "")] // too far for a tap, not back for a stroke
    [InlineData(new[] { 10, 110, 60, 60 }, .1f, "stroke HEAD")] // lifting afterwards is no tap
    [InlineData(new[] { 10, 110, 70 }, .1f, "")]
    [InlineData(new[] { 100, 160, 40, 130 }, .1f, "stroke HEAD")] // from the middle to both sides
    [InlineData(new[] { 10, 190, 90 }, .1f, "stroke HEAD")] // back, but not as far as it began
    [InlineData(new[] { 100, 140, 100, 140, 100 }, .1f, "stroke HEAD")] // small, but again and again
    [InlineData(new[] { 10, 10, 10 }, .3f, "")] // a long press
    [InlineData(new[] { 10, 30, 30 }, .3f, "tap HEAD")]
    [InlineData(new[] { 190, 210, 190 }, .1f, "")] // it has left the part
    [InlineData(new[] { -50, 250, 350, 260 }, .1f, "stroke BODY")] // measured from where it reaches the person
    [InlineData(new[] { 450, 450 }, .1f, "tap HIGHTOUCH")]
    [InlineData(new[] { 450, 560, 450 }, .1f, "")]
    public void A_touch_is_a_tap_a_stroke_or_nothing(int[] path, float secondsAStep, string expected)
    {
        var gesture = new TouchGesture(HitTest);
        var actions = new List<string>();
        gesture.Begin(new(path[0], 0));
        foreach (var x in path[1..])
            if (gesture.Move(new(x, 0), secondsAStep, takesSwipes: true) is not CharaPartType.NONE and var stroked)
                actions.Add($"stroke {stroked}");
        if (gesture.End(new(path[^1], 0)) is not CharaPartType.NONE and var tapped)
            actions.Add($"tap {tapped}");
        string.Join(", ", actions).ShouldBe(expected);
    }

    [Fact]
    public void A_hand_that_rests_and_trembles_does_not_stroke()
    {
        var gesture = new TouchGesture(HitTest);
        gesture.Begin(new(100, 0));
        for (var frame = 0; frame < 300; frame++)
            gesture.Move(new(100 + frame % 4, 0), 1 / 60f, takesSwipes: true).ShouldBe(CharaPartType.NONE);
    }

    [Theory]
    [InlineData(10, 20, false)]
    [InlineData(-21, 20, true)]
    [InlineData(21, -20, true)]
    [InlineData(-19, -20, false)]
    public void Only_a_sideways_drag_lifts_an_item(float x, float y, bool lifts) =>
        TouchItem.IsSideways(new(x, y), 45).ShouldBe(lifts);
}
