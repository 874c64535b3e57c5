namespace Engine;

/// <summary>Draws nothing but takes touches: covers what lies below, or gives a handler its place.</summary>
public sealed class TouchArea : Graphic
{
    public TouchArea() => touch = true;

    protected internal override Rect? DrawnArea => default(Rect);
    protected internal override int Look => 1;

    protected internal override void Draw(Painter painter) { }
}
