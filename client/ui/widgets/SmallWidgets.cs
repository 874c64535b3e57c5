namespace UI;

/// <summary>Catches touches and draws nothing.</summary>
public sealed class InvisibleCollision : Graphic
{
    public InvisibleCollision() => TakesTouches = true;

    protected override Rect? DrawnArea => default(Rect);
    protected override int Look => 1;

    protected override void Draw(Painter painter) { }
}
