/*
 * Records the running game as a sheet of small, time-stamped frames, and can also watch the screen
 * for flashing. Both get pictures in the same order: HaveNextDrawn asks for the coming frame, a
 * yield lets it be drawn, and LastDrawn fetches it. Film hands its pictures to a FilmStrip, which
 * keeps scaled copies until ToPng lays them out. WatchFlashes only arms the watch; ThrowIfFlashing
 * then gives the meter one picture per call and asks for the next.
 */
namespace KITRA.Debug;

using System.Globalization;
using SkiaSharp;

public sealed partial class Drive
{
    FlashMeter? flashes;

    /// <summary>Saves what moves as a strip of frames: film NAME SECONDS [every FRAMES] [across COLUMNS] [dance].</summary>
    IEnumerator Film(DriveStep s)
    {
        const int usual = 24;
        const float framesASecond = 60;
        // Not the frame that begins just then: it would have a row for itself.
        var end = Clock.RealTime + s.Number(1) - .005;
        // Three seconds give 180 / 24 = 7.5, rounded up to every 8th frame, so 23 pictures at a
        // steady 60 frames a second. Option returns at least 1, so the remainder below never
        // divides by zero.
        var every = (int)Option(s, "every", MathF.Ceiling(s.Number(1) * framesASecond / usual));
        using var strip = new FilmStrip((int)Option(s, "across", 6));
        var dancing = s.Args.Contains("dance") ? Routine.ByHand(Dance(s.Number(1))) : null;
        var begun = Clock.RealTime;
        Capture.IsFilming = true;
        try
        {
            for (var frame = 0; Clock.RealTime < end; frame++)
            {
                // Stepped by hand on each pass, also for frames that are not kept, so the dance
                // goes on while the film runs.
                dancing?.Step();
                if (frame % every != 0)
                {
                    yield return null;
                    continue;
                }
                HaveNextDrawn();
                yield return null;
                using var picture = LastDrawn();
                strip.Add(picture, (float)(Clock.RealTime - begun));
            }
        }
        finally
        {
            // Reached also when the dance or a capture throws, so filming does not stay on.
            Capture.IsFilming = false;
        }
        Files.Write(PictureFile(s[0]), strip.ToPng());
    }

    /// <summary>From now on every frame is drawn, and too many flashes are a fault.</summary>
    IEnumerator WatchFlashes()
    {
        Capture.IsFilming = true;
        // Asked for before the meter exists, so that the first ThrowIfFlashing has a picture to
        // fetch.
        HaveNextDrawn();
        yield return null;
        flashes = new();
    }

    void ThrowIfFlashing()
    {
        if (flashes == null)
            return;
        using var picture = LastDrawn();
        HaveNextDrawn();
        if (!flashes.Add(picture))
            throw new DriveException("a quarter of the screen has flashed more than three times in a second");
    }

    /// <summary>The number after a word among the step's later ones.</summary>
    static float Option(DriveStep s, string word, float otherwise) =>
        Array.IndexOf(s.Args, word, 2) is var at and > 0 ? Math.Max(1, s.Number(at + 1)) : otherwise;
}

/// <summary>Pictures of the screen side by side, each with its time. However many stand in a row, it is two screens wide.</summary>
sealed class FilmStrip(int columns) : IDisposable
{
    const int Gap = 4;

    readonly List<(SKImage Picture, float Time)> frames = [];

    public void Add(SKImage picture, float time)
    {
        // With 6 columns a picture 1920 wide shrinks to 640; the gaps come on top in ToPng.
        int width = picture.Width * 2 / columns,
            height = picture.Height * 2 / columns;
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.DrawImage(
            picture,
            SKRect.Create(width, height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        // The strip owns this scaled copy until Dispose, so the caller may dispose of its own
        // picture at once.
        frames.Add((surface.Snapshot(), time));
    }

    public byte[] ToPng()
    {
        if (frames.Count == 0)
            throw new DriveException("the film has no frame");
        int width = frames[0].Picture.Width + Gap,
            height = frames[0].Picture.Height + Gap;
        // Rounded up: 24 frames in 6 columns take 4 rows, 25 take 5.
        var rows = (frames.Count + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(Math.Min(columns, frames.Count) * width, rows * height));
        surface.Canvas.Clear(SKColors.Black);
        for (var i = 0; i < frames.Count; i++)
            Draw(surface.Canvas, frames[i].Picture, frames[i].Time, i % columns * width, i / columns * height);
        using var all = surface.Snapshot();
        return Capture.ToPng(all);
    }

    static void Draw(SKCanvas canvas, SKImage picture, float time, float x, float y)
    {
        const float size = 18;
        canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
        using var font = new SKFont(SKTypeface.Default, size);
        using var paint = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        var text = time.ToString("0.00", CultureInfo.InvariantCulture);
        canvas.DrawRect(x, y, font.MeasureText(text) + 6, size + 4, paint);
        paint.Color = SKColors.White;
        canvas.DrawText(text, x + 3, y + size, SKTextAlign.Left, font, paint);
    }

    public void Dispose() => frames.ForEach(static frame => frame.Picture.Dispose());
}
