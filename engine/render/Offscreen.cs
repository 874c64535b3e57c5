namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>A picture beside the screen that keeps its surface while its size stays.</summary>
sealed class Offscreen : IDisposable
{
    public SKSurface? Surface { get; private set; }
    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Makes room; true if what was drawn before is gone.</summary>
    public bool Need(int width, int height)
    {
        if (Surface != null && width == Width && height == Height)
            return false;
        Dispose();
        Width = Math.Max(1, width);
        Height = Math.Max(1, height);
        Surface = Make(Width, Height);
        return true;
    }

    public static SKSurface Make(int width, int height) =>
        Host.Current?.CreateSurface(width, height)
        ?? SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    /// <summary>Draws the layout to the full surface.</summary>
    public DrawTarget Target(float width, float height) =>
        new(Surface!.Canvas, Matrix3x2.CreateScale(Width / width, Height / height), false);

    /// <summary>Lays it over the whole layout.</summary>
    public void Show(in DrawTarget target, float width, float height)
    {
        var canvas = target.Canvas;
        canvas.SetMatrix(DrawList.ToSkia(Matrix3x2.CreateScale(width / Width, height / Height) * target.View));
        canvas.DrawSurface(Surface!, 0, 0, new SKSamplingOptions(SKFilterMode.Linear));
        canvas.SetMatrix(DrawList.ToSkia(target.View));
    }

    public void Dispose()
    {
        Surface?.Dispose();
        Surface = null;
    }
}

/// <summary>The blurred picture below a dialog, kept while nothing below it changes.</summary>
sealed class BlurPicture : IDisposable
{
    const double Renewal = .1;

    readonly Offscreen spare = new(),
        soft = new();
    float size;
    long stamp,
        cast;
    double drawn;

    /// <summary>How often it was drawn anew, for tests and figures.</summary>
    public static long Renewals { get; private set; }

    public void Draw(DrawList list, in DrawTarget target, int part, in DrawPart below)
    {
        float width = list.Width,
            height = list.Height,
            scale = MathF.Abs(target.View.M22);
        // Blurred to some pixels, detail is lost anyway: a quarter of the size looks the same and costs a sixteenth.
        var pixels = below.Effects.Blur * 4 * scale;
        var reduced =
            pixels >= 4 ? 4
            : pixels >= 2 ? 2
            : 1;
        var gone =
            !(target.Again && soft.Surface != null)
            && soft.Need((int)MathF.Round(width * scale / reduced), (int)MathF.Round(height * scale / reduced));
        var same =
            !gone
            && size == below.Effects.Blur
            && cast == below.Cast
            && (Clock.RealTime - drawn < Renewal - .001 || (stamp != 0 && stamp == below.Stamp));
        if (!same)
        {
            size = below.Effects.Blur;
            cast = below.Cast;
            stamp = below.Stamp;
            drawn = Clock.RealTime;
            Renewals++;
            spare.Need(soft.Width, soft.Height);
            soft.Surface!.Canvas.Clear(SKColors.Black);
            list.DrawSharp(soft.Target(width, height), part, size);
            Gaussian.Blur(soft.Surface, spare.Surface!, pixels / reduced);
        }
        list.ShowBlurred(target, part, soft);
    }

    public void Dispose()
    {
        spare.Dispose();
        soft.Dispose();
        size = 0;
    }
}

/// <summary>The fading pictures behind what moves.</summary>
sealed class Trail : IDisposable
{
    readonly Offscreen now = new(),
        all = new();
    readonly SKPaint paint = new();
    long drawn;

    public void Draw(DrawList list, in DrawTarget target, int part, float amount)
    {
        float width = list.Width,
            height = list.Height,
            scale = MathF.Abs(target.View.M22);
        // Whoever captures the screen wants what was seen there, and must not wipe it out.
        if (target.Again && all.Surface != null && Clock.Frame <= drawn + 1)
        {
            all.Show(target, width, height);
            return;
        }
        drawn = Clock.Frame;
        var first = all.Need((int)MathF.Round(width * scale), (int)MathF.Round(height * scale));
        now.Need(all.Width, all.Height);
        now.Surface!.Canvas.Clear(SKColors.Black);
        list.DrawColoured(now.Target(width, height), part, 0);
        paint.Color = SKColors.White.WithAlpha((byte)(first ? 255 : (1 - amount) * 255));
        all.Surface!.Canvas.ResetMatrix();
        all.Surface.Canvas.DrawSurface(now.Surface, 0, 0, paint);
        all.Show(target, width, height);
    }

    public void Dispose()
    {
        now.Dispose();
        all.Dispose();
    }
}
