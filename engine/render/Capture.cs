namespace Engine;

using SkiaSharp;

/// <summary>Pictures of the screen or of one camera; whoever takes one disposes it.</summary>
public static class Capture
{
    /// <summary>Leaves stills of the screen empty: drawing them takes most of the time of a game that nobody looks at.</summary>
    public static bool IsBlank { get; set; }

    /// <summary>Somebody takes picture after picture: headless movies then move, too.</summary>
    public static bool IsFilming { get; set; }

    /// <summary>
    /// The frame drawn last, at once, even if its screen has been hidden since. After waiting for the end of the frame
    /// that is the present one. Layout size times <paramref name="scale"/>; <paramref name="blur"/> as in <see cref="BlurEffect.Size"/>.
    /// </summary>
    public static SKImage Screen(float blur = 0, float scale = 1)
    {
        if (IsBlank)
            return SKImage.Create(new SKImageInfo(1, 1));
        int width = (int)MathF.Round(Engine.Screen.Width * scale),
            height = (int)MathF.Round(Engine.Screen.Height * scale);
        using var surface = Offscreen.Make(width, height);
        surface.Canvas.Clear(SKColors.Black);
        surface.Canvas.Scale((float)width / Engine.Screen.Width, (float)height / Engine.Screen.Height);
        Renderer.Replay(surface.Canvas);
        if (blur <= 0)
            return surface.Snapshot();
        using var spare = Offscreen.Make(width, height);
        Gaussian.Blur(surface, spare, blur * 4 * scale);
        return surface.Snapshot();
    }

    /// <summary>The screen as it would be drawn now: shows what was changed since the last frame, and may be changed back before the next.</summary>
    public static SKImage Unseen(float scale = 1)
    {
        Layout.SettleAll();
        var list = new DrawList();
        list.Collect();
        using var surface = Offscreen.Make((int)MathF.Round(list.Width * scale), (int)MathF.Round(list.Height * scale));
        surface.Canvas.Clear(SKColors.Black);
        surface.Canvas.Scale(scale);
        list.Draw(DrawTarget.Of(surface.Canvas));
        return surface.Snapshot();
    }

    /// <summary>The same for callers that go on in a callback: it always comes, with null if there is no picture.</summary>
    public static void Screen(Action<SKImage?> done, float blur = 0, float scale = 1)
    {
        SKImage? picture = null;
        try
        {
            picture = Screen(blur, scale);
        }
        catch (Exception e)
        {
            Log.Error("the screen could not be captured", e);
        }
        done(picture);
    }

    /// <summary>A blurred copy of a picture, that many times smaller: a ground without details.</summary>
    public static SKImage Blurred(SKImage picture, int reduced, float pixels)
    {
        int width = Math.Max(1, picture.Width / reduced),
            height = Math.Max(1, picture.Height / reduced);
        using var surface = Offscreen.Make(width, height);
        using var spare = Offscreen.Make(width, height);
        surface.Canvas.Clear(SKColors.Black);
        surface.Canvas.DrawImage(
            picture,
            SKRect.Create(width, height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        Gaussian.Blur(surface, spare, pixels);
        return surface.Snapshot();
    }

    /// <summary>What a camera's layers show now, whether it is switched on or not.</summary>
    public static SKImage View(Camera camera, int width, int height, float? halfHeight = null)
    {
        Layout.SettleAll();
        using var surface = Offscreen.Make(width, height);
        surface.Canvas.Clear(SKColors.Transparent);
        var list = new DrawList();
        list.Collect(camera, halfHeight ?? camera.HalfHeight, width, height);
        list.Draw(DrawTarget.Of(surface.Canvas));
        return surface.Snapshot();
    }

    /// <summary>PNG of the picture, or of one part of it, without transparency, whatever was left clear.</summary>
    public static byte[] ToPng(SKImage picture, SKRectI? part = null)
    {
        var shown = part ?? SKRectI.Create(picture.Width, picture.Height);
        using var surface = SKSurface.Create(
            new SKImageInfo(shown.Width, shown.Height, SKColorType.Rgba8888, SKAlphaType.Opaque)
        );
        surface.Canvas.Clear(SKColors.Black);
        surface.Canvas.DrawImage(picture, -shown.Left, -shown.Top, SKSamplingOptions.Default);
        using var flat = surface.Snapshot();
        using var data = flat.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
