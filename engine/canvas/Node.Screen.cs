namespace Engine;

using System.Numerics;

public sealed partial class Node
{
    internal Canvas? RootCanvas
    {
        get
        {
            Canvas? canvas = null;
            for (var node = this; node != null; node = node.Parent)
                if (node.Get<Canvas>() is { } found)
                    canvas = found;
            return canvas;
        }
    }

    /// <summary>The camera that shows this node: that of its canvas, else the frontmost one that sees its layer.</summary>
    public Camera? SeenBy
    {
        get
        {
            if (RootCanvas is { } canvas)
                return canvas.Camera;
            Camera? front = null;
            foreach (var camera in Camera.All)
                if (camera.Sees(Layer) && (front == null || camera.Depth >= front.Depth))
                    front = camera;
            return front;
        }
    }

    /// <summary>From the node's own space to the screen, in layout units from the bottom left.</summary>
    public Vector2 ToScreen(Vector2 local) => Camera.ToScreen(SeenBy, ToWorld(local));

    /// <summary>Its box touches the screen, whether it shows anything or not.</summary>
    public bool IsOnScreen
    {
        get
        {
            var low = ToScreen(Rect.Corner);
            var high = ToScreen(Rect.Corner + Rect.Size);
            return low.X < Screen.Width && low.Y < Screen.Height && high.X > 0 && high.Y > 0;
        }
    }

    /// <summary>From the screen, where pointers are, to the node's own space.</summary>
    public Vector2 FromScreen(Vector2 point) => ToLocal(Camera.ToWorld(SeenBy, point));

    // ---- a control's face, pressed or not

    internal PressMotion? press;

    Vector2 Middle => (new Vector2(.5f) - pivot) * size;

    Matrix3x2 Pressed(PressMotion motion)
    {
        Measure();
        var matrix = Matrix3x2.CreateScale(motion.Scale, Middle);
        matrix.Translation += motion.Shift;
        return matrix;
    }

    /// <summary>A finger at the rim must not lose the face that shrinks under it.</summary>
    internal Vector2 Unpressed(Vector2 local) => press == null ? local : Vector2.Transform(local, Pressed(press));
}
