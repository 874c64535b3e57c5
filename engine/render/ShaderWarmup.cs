namespace Engine;

using System.Diagnostics;
using System.Numerics;
using SkiaSharp;

/// <summary>
/// Draws once in each way that screens draw, so that the driver has compiled their shaders before somebody waits for them.
/// On a first start each shader takes 20 to 50 ms without a graphics card, and a new screen needs a dozen.
/// </summary>
sealed class ShaderWarmup : IDisposable
{
    /// <summary>A frame goes on to the next drawing until so much time is used up: with compiled shaders at hand that is many.</summary>
    static readonly TimeSpan frameBudget = TimeSpan.FromMilliseconds(3);

    /// <summary>At rest on whole pixels, growing and tilted.</summary>
    static readonly Matrix3x2[] onScreen =
    [
        Matrix3x2.CreateTranslation(8, 8),
        Matrix3x2.CreateScale(.97f) * Matrix3x2.CreateTranslation(8.4f, 8.3f),
        Matrix3x2.CreateRotation(.05f) * Matrix3x2.CreateTranslation(20, 8),
    ];

    /// <summary>Tilted on a captured screen, and as small as in the blurred picture below a dialog, whose rounded size turns tilted rectangles askew.</summary>
    static readonly Matrix3x2[] captured =
    [
        onScreen[^1],
        Matrix3x2.CreateScale(.2504f, .2507f) * Matrix3x2.CreateTranslation(8.4f, 8.3f),
        Matrix3x2.CreateRotation(.05f) * Matrix3x2.CreateScale(.2504f, .2507f) * Matrix3x2.CreateTranslation(20, 8),
    ];

    readonly GRContext card;
    readonly DrawList frame;
    readonly Offscreen other = new(),
        spare = new();
    readonly Painter painter = new();
    readonly WarmupGraphics graphics = new();
    readonly IEnumerator<bool> steps;
    SKSurface? window;

    /// <param name="frame">What the screen shows now; the next screen fades in over a captured picture of it.</param>
    public ShaderWarmup(GRContext card, DrawList frame)
    {
        this.card = card;
        this.frame = frame;
        steps = Steps().GetEnumerator();
    }

    /// <summary>Draws for one frame what the screen's next clearing covers; false once all is done.</summary>
    public bool Run(SKSurface window)
    {
        this.window = window;
        var start = Stopwatch.GetTimestamp();
        bool goesOn;
        do
        {
            goesOn = steps.MoveNext();
            // Else Skia leaves out what the clearing covers.
            card.Flush();
        } while (goesOn && steps.Current && Stopwatch.GetElapsedTime(start) < frameBudget);
        return goesOn;
    }

    /// <summary>False where there is nothing more to do in this frame.</summary>
    IEnumerable<bool> Steps()
    {
        var pictures = Background.Run(graphics.Prepare);
        other.Need(Screen.PixelWidth, Screen.PixelHeight);
        for (var i = 0; i < frame.Count; i++)
        {
            other.Surface!.Canvas.ResetMatrix();
            other.Surface.Canvas.Scale(Screen.DrawScale);
            frame.DrawSample(DrawTarget.Of(other.Surface.Canvas), i);
            yield return true;
        }
        while (!pictures.IsFinished)
            yield return false;
        foreach (var (graphic, alphas) in graphics.Make())
        {
            // Skia draws neighbouring pictures as one, so that solid ones need the shader of faded ones.
            var rareAlphas = graphic is Picture { DrawMode: PictureDraw.Plain, Material: null } ? alphas : [1];
            foreach (var place in onScreen)
            foreach (var alpha in place == onScreen[^1] ? rareAlphas : alphas)
            {
                Draw(window!, graphic, place, alpha);
                yield return true;
            }
            foreach (var place in captured)
            foreach (var alpha in rareAlphas)
            {
                Draw(other.Surface!, graphic, place, alpha);
                yield return true;
            }
        }
        // A captured screen, at first whole and then fading.
        using (var captured = other.Surface!.Snapshot())
            foreach (var alpha in (float[])[1, .5f])
            {
                var graphic = WarmupGraphics.Of(new RawPicture { Image = captured }, captured.Width, captured.Height);
                Draw(window!, graphic, Matrix3x2.Identity, alpha);
                yield return true;
            }
        FadeLargePicture(window!.Canvas);
        yield return true;
        // The blur below a dialog.
        spare.Need(other.Width, other.Height);
        Gaussian.Blur(other.Surface!, spare.Surface!, 2);
        yield return true;
        other.Show(DrawTarget.Of(window!.Canvas), Screen.Width / 2, Screen.Height / 2);
    }

    /// <summary>People fade as one picture. Its render target is kept, so that no story has to make it in the frame of an entrance.</summary>
    static void FadeLargePicture(SKCanvas canvas)
    {
        float side = Screen.PixelHeight;
        using var half = new SKPaint { Color = SKColors.White.WithAlpha(128) };
        canvas.SaveLayer(SKRect.Create(side, side), half);
        canvas.DrawRect(0, 0, side, side, half);
        canvas.Restore();
    }

    void Draw(SKSurface surface, Graphic graphic, Matrix3x2 place, float alpha)
    {
        var canvas = surface.Canvas;
        var depth = canvas.SaveCount;
        canvas.Save();
        var matrix = DrawList.ToSkia(place);
        // A layer of its own is then as small as it is on screens. A tilted clip would need other shaders than screens do.
        canvas.ResetMatrix();
        canvas.ClipRect(SKRectI.Ceiling(matrix.MapRect(SKRect.Create(graphic.Node.Size.X, graphic.Node.Size.Y))));
        canvas.SetMatrix(matrix);
        painter.Canvas = canvas;
        painter.Size = graphic.Node.Size;
        painter.Alpha = alpha;
        painter.PixelScale = new Vector2(place.M11, place.M12).Length();
        if (graphic.Material is { } material)
            material.Draw(graphic, painter);
        else
            graphic.Draw(painter);
        canvas.RestoreToCount(depth);
    }

    public void Dispose()
    {
        steps.Dispose();
        other.Dispose();
        spare.Dispose();
    }
}
