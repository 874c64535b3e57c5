namespace UI;

using System.Numerics;

/// <summary>Catches touches and draws nothing.</summary>
public sealed class InvisibleCollision : Graphic
{
    public InvisibleCollision() => TakesTouches = true;

    protected override Rect? DrawnArea => default(Rect);
    protected override int Look => 1;

    protected override void Draw(Painter painter) { }
}

/// <summary>Keeps a text input's caret in a place of its own.</summary>
public sealed class InputFieldCaretFixer : BehaviourBase
{
    public Vector2 position;
    public TextInput? inputField;
    Node? transCaret;

    protected override void OnCreate() => inputField?.Selected.Add(OnSelect);

    void OnSelect()
    {
        if (!inputField.Exists())
            return;
        if (!transCaret.Exists())
            transCaret = inputField.Node.Find($"{inputField.Node.Name} Input Caret");
        if (transCaret.Exists())
            transCaret.AnchoredPosition = position;
    }
}

/// <summary>Picks a file of the player's. No screen uses it.</summary>
public static class FileDialog
{
    public static string Open(string fileFilter, string title, string lastOpenedFileKey) => "";

    public static string Save(string desc, string initialDirectory) => "";
}

/// <summary>A part of a texture with its place and size, to be put into a view.</summary>
public sealed class TextureExtData
{
    public float X { get; init; }
    public float Y { get; init; }
    public int TextureWidth { get; init; }
    public int TextureHeight { get; init; }
    public Texture? Texture { get; init; }
    public Texture? TextureAlpha { get; init; }
    public Rect UvRect { get; init; } = new(0, 0, 1, 1);

    public void Set(RawPicture? image)
    {
        if (!image.Exists())
            return;
        image.Repeat = false;
        image.uvRect = UvRect;
        image.Texture = Texture;
        image.Node.LocalPosition = new(X, Y, 0);
        image.Node.Size = new(TextureWidth, TextureHeight);
    }
}
