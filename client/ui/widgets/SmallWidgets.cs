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

/// <summary>Picks a file of the player's. No screen uses it.</summary>
public static class FileDialog
{
    public static string Open(string fileFilter, string title, string lastOpenedFileKey) => "";

    public static string Save(string desc, string initialDirectory) => "";
}
