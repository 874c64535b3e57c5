namespace KITRA.Debug;

using System.Numerics;
using KITRA.SceneWeekQuest.Game;

// Plays the spell game of the weekly quest.
public sealed partial class Drive
{
    /// <summary>A hand that is slow enough to touch all that lies on its way.</summary>
    const int DragFrames = 20;

    /// <summary>The spell game, if it takes a touch now.</summary>
    static MinigameMain? GameThatWaits() =>
        new Shown().Find("Minigame")?.Get<MinigameMain>() is { NextCircle: not null, buttonPause.Interactable: true } game
        && !game.circleSpells.Exists(circle => circle.IsAnimation)
            ? game
            : null;

    /// <summary>Touches so many right circles, or wrong ones, each once the clock runs and the last has been shown.</summary>
    static IEnumerator Cast(int count, bool isWrong, bool isDrag)
    {
        Vector2? finger = null;
        for (var i = 0; i < count; i++)
        {
            MinigameMain? game = null;
            for (var wait = Await(() => (game = GameThatWaits()) != null ? null : "no spell is waited for"); wait.MoveNext(); )
                yield return null;
            yield return Frames(2);
            var order = game!.Data.SpellOrders;
            var circle = isWrong ? game.circleSpells.First(one => one.Node.Active && one.SpellNo == order[^1]) : game.NextCircle!;
            var target = circle.Node.ToScreen(circle.Node.Rect.Centre);
            if (!isDrag)
            {
                yield return TapAt(target);
                continue;
            }
            if (finger == null)
                DeviceState.PointerDown(target.X, target.Y);
            var from = finger ?? target;
            for (var step = 1; step <= DragFrames; step++)
            {
                var at = Vector2.Lerp(from, target, (float)step / DragFrames);
                DeviceState.PointerMove(at.X, at.Y);
                yield return null;
            }
            finger = target;
        }
        if (finger is { } last)
            DeviceState.PointerUp(last.X, last.Y);
        yield return null;
    }
}
