namespace Engine;

/// <summary>Shows a dancer: its floor is the lower edge of the node's rectangle, which the figure's height fills.</summary>
public class DancingFigure : Graphic
{
    /// <summary>Height of a standing dancer in units of the drawing.</summary>
    const float Height = 1100;

    [Field]
    string? dancer;

    /// <summary>The dancer shown; moves are asked of it.</summary>
    public Dancer? Dancer { get; private set; }

    public void Load(DancerModel? model) =>
        Dancer = model == null ? null : new Dancer(model) { FirstBlink = 1 + Node.Id * .618f % 1 * 3 };

    protected internal override void OnCreate()
    {
        if (dancer != null && Dancer == null)
            Load(DancerModel.Load(dancer));
    }

    protected internal override void OnFrame()
    {
        if (Color.A > 0)
            Dancer?.Advance(Clock.Delta);
    }

    protected internal override bool SortsByZ => true;

    protected internal override Rect? DrawnArea
    {
        get
        {
            if (Dancer == null)
                return default(Rect);
            var rect = Node.Rect;
            var unit = rect.Height / Height;
            var reach = Dancer.Bounds;
            return new Rect(
                rect.X + rect.Width / 2 + (reach.Left - DancerModel.Middle) * unit,
                rect.Y + (DancerModel.Floor - reach.Bottom) * unit,
                reach.Width * unit,
                reach.Height * unit
            );
        }
    }

    protected internal override void Draw(Painter painter)
    {
        if (Dancer == null)
            return;
        var canvas = painter.Canvas;
        canvas.Translate(painter.Size.X / 2, painter.Size.Y);
        canvas.Scale(painter.Size.Y / Height);
        canvas.Translate(-DancerModel.Middle, -DancerModel.Floor);
        Dancer.Draw(canvas, Color with { A = Color.A * painter.Alpha });
    }
}
