namespace Engine;

using System.Numerics;

// What keys do to a list.
public partial class ScrollView
{
    /// <summary>The outermost list that a node lies in and keys can move; where code decides on the place, as in pages that snap, they can't.</summary>
    internal static ScrollView? Around(Node node)
    {
        ScrollView? found = null;
        for (var at = node.GetAbove<ScrollView>(); at != null; at = at.Node.Parent?.GetAbove<ScrollView>())
            if (at.IsOn && at.movement != ScrollMovement.Free && at.content.Exists() && node.IsWithin(at.content))
                found = at;
        return found;
    }

    /// <summary>Whether the node's centre lies in the view or at most one view's length outside.</summary>
    internal bool IsNear(Node node)
    {
        var view = Viewport.Rect;
        var away = Vector2.Abs(Bounds(node).Centre - view.Centre) / view.Size;
        return Math.Max(away.X, away.Y) < 1.5f;
    }

    /// <summary>Glides until a control is seen with the row that it stands in, and a piece of the next one.</summary>
    public void Reveal(Node control)
    {
        if (!Measure(out var view, out var all))
            return;
        var row = Bounds(control);
        for (var around = control.Parent; around.Exists() && around != content; around = around.Parent)
        {
            var larger = Bounds(around);
            if (larger.Width > view.Width && horizontal || larger.Height > view.Height && vertical)
                break;
            row = larger;
        }
        Velocity = default;
        var step = default(Vector2);
        for (var axis = 0; axis < 2; axis++)
        {
            var edge = Math.Max(0, Math.Min(row.Size[axis] / 2, (view.Size[axis] - row.Size[axis]) / 2));
            var low = row.Corner[axis] + wheel[axis] - edge - view.Corner[axis];
            var high = row.Corner[axis] + row.Size[axis] + wheel[axis] + edge - view.Corner[axis] - view.Size[axis];
            step[axis] =
                low < 0 ? -low
                : high > 0 ? -high
                : 0;
        }
        step = Axes(step);
        wheel += step + Beyond(view, all, wheel + step);
    }

    /// <summary>Wheel steps that turn a page, of which the last row stays in view.</summary>
    internal float PageSteps => (vertical ? Viewport.Size.Y : Viewport.Size.X) * .85f / wheelStep;

    /// <summary>Glides on by half a view, down or to the right, or back; false if nothing is hidden there.</summary>
    internal bool ScrollOn(bool forward)
    {
        if (movement == ScrollMovement.Free || !Measure(out var view, out var all))
            return false;
        var way = forward ? .5f : -.5f;
        var step = Axes(vertical ? new(0, way * view.Height) : new(-way * view.Width, 0));
        step += Beyond(view, all, wheel + step);
        if (step.Length() < 1)
            return false;
        wheel += step;
        return true;
    }
}
