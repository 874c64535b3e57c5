namespace VemraUtil;

using System.Numerics;

/// <summary>Slides parts of a screen up while an on-screen keyboard would cover the input.</summary>
public sealed class SoftwareKeyboard : Component
{
    const float SlideTime = .25f;

    public List<Node?> transMoveRoots = [];
    public TextInput? inputField;
    readonly Dictionary<Node, float> originYs = [];
    bool bMoved;

    /// <summary>0 where the device has keys.</summary>
    public static int Height => (int)Device.KeyboardHeight;

    protected override void OnFrame()
    {
        if (!inputField.Exists())
            return;
        if (inputField.IsFocused == bMoved || (Height < 1) != bMoved)
            return;
        bMoved = !bMoved;
        if (bMoved)
            SlideUp(inputField.Node);
        else
            foreach (var (part, y) in originYs)
                Move(part, y);
    }

    void SlideUp(Node input)
    {
        var rect = input.Rect;
        var covered = Height - input.ToScreen(rect.Corner).Y;
        if (covered <= 0)
            return;
        foreach (var part in transMoveRoots)
            if (part.Exists())
            {
                originYs.TryAdd(part, part.LocalPosition.Y);
                Move(part, part.LocalPosition.Y + covered);
            }
    }

    static void Move(Node part, float y)
    {
        if (part.Exists())
            Engine.Tween.Move(part, new Vector2(part.LocalPosition.X, y), SlideTime);
    }
}
