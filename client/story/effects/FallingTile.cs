namespace KITRA.Adv.Direction.Object;

using System.Numerics;

/// <summary>Lets a repeating texture fall through its rectangle.</summary>
public sealed class FallingTile : Component
{
    public required RawPicture picture;

    /// <summary>Layout units a second, y up.</summary>
    public Vector2 speed;

    /// <summary>The side of one tile in layout units.</summary>
    public float tile = 512;

    Vector2 offset;

    protected override void OnFrame()
    {
        offset -= speed * Clock.Delta / tile;
        offset = new(offset.X % 1, offset.Y % 1);
        picture.uvRect = new(offset.X, offset.Y, Node.Width / tile, Node.Height / tile);
    }
}
