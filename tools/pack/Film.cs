using System.Diagnostics;
using System.Globalization;
using SkiaSharp;

namespace Pack;

/// <summary>Writes drawn pictures and a piece of music as a movie, with the program "ffmpeg".</summary>
sealed class Film
{
    public const int Width = 1280, Height = 720, Rate = 24;

    // Shots are drawn for 1280 x 720; three quarters of that look the same in motion and take half the time.
    const int RealWidth = 960, RealHeight = 540;

    /// <summary>A picture to lay over a film, in the units of a shot.</summary>
    public static byte[] Title(int width, int height, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(Svg.Info(width * RealWidth / Width, height * RealHeight / Height));
        surface.Canvas.Scale((float)RealWidth / Width);
        draw(surface.Canvas);
        using var image = surface.Snapshot();
        return image.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>A piece of film: draws itself at a moment between 0 and its length in seconds.</summary>
    public sealed record Shot(float Seconds, Action<SKCanvas, float> Draw);

    // Without the program the game shows still pictures instead.
    public static bool IsPossible { get; } = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .Any(folder => File.Exists(Path.Combine(folder, "ffmpeg")) || File.Exists(Path.Combine(folder, "ffmpeg.exe")));

    /// <summary>Draws shots one after another and lays music under them.</summary>
    public static byte[] Make(IReadOnlyList<Shot> shots, string music, float musicFrom = 0)
    {
        float length = shots.Sum(s => s.Seconds);
        return Run(pictures => Draw(shots, pictures),
        [
            "-f", "rawvideo", "-pix_fmt", "bgra", "-s", $"{RealWidth}x{RealHeight}", "-r", Rate.ToString(), "-i", "pipe:0",
            "-ss", Text(musicFrom), "-i", music, "-t", Text(length), "-af", $"afade=t=in:d=0.6,afade=t=out:st={Text(length - 1.6f)}:d=1.6",
            "-c:v", "libx264", "-preset", "veryfast", "-crf", "23", "-pix_fmt", "yuv420p", "-threads", "2", "-c:a", "aac", "-b:a", "96k",
        ]);
    }

    /// <summary>Lays pictures over a film, each for its span of seconds.</summary>
    public static byte[] AddTitles(string film, IReadOnlyList<(string File, int X, int Y, float From, float To)> titles)
    {
        var filter = new System.Text.StringBuilder("[0:v]null[v0]");
        for (int i = 0; i < titles.Count; i++)
        {
            var (_, x, y, from, to) = titles[i];
            filter.Append($";[{i + 1}:v]format=rgba,loop=-1:1:0,setpts=N/{Rate}/TB,fade=in:st={Text(from)}:d=0.3:alpha=1,fade=out:st={Text(to - .3f)}:d=0.3:alpha=1[t{i}]")
                .Append($";[v{i}][t{i}]overlay={x * RealWidth / Width}:{y * RealHeight / Height}:enable='between(t,{Text(from)},{Text(to)})':shortest=1[v{i + 1}]");
        }
        return Run(null, ["-i", film, .. titles.SelectMany(t => (string[])["-i", t.File]), "-filter_complex", filter.ToString(),
            "-map", $"[v{titles.Count}]", "-map", "0:a", "-c:v", "libx264", "-preset", "veryfast", "-crf", "24", "-pix_fmt", "yuv420p", "-threads", "2", "-c:a", "copy"]);
    }

    static string Text(float value) => value.ToString("F2", CultureInfo.InvariantCulture);

    static byte[] Run(Action<Stream>? feed, IEnumerable<string> arguments)
    {
        string file = Path.Combine(Path.GetTempPath(), $"film-{Guid.NewGuid():N}.mp4");
        var start = new ProcessStartInfo("ffmpeg") { RedirectStandardInput = true, RedirectStandardError = true, UseShellExecute = false };
        foreach (string part in (string[])["-v", "error", "-y", .. arguments, "-movflags", "+faststart", file]) start.ArgumentList.Add(part);
        try
        {
            using var program = Process.Start(start)!;
            var errors = program.StandardError.ReadToEndAsync();
            using (var pictures = program.StandardInput.BaseStream) feed?.Invoke(pictures);
            program.WaitForExit();
            return program.ExitCode == 0 ? File.ReadAllBytes(file) : throw new InvalidOperationException($"ffmpeg: {errors.Result}");
        }
        finally { File.Delete(file); }
    }

    static void Draw(IReadOnlyList<Shot> shots, Stream pictures)
    {
        using var frame = new SKBitmap(Svg.Info(RealWidth, RealHeight));
        using var canvas = new SKCanvas(frame);
        canvas.Scale((float)RealWidth / Width);
        using var dusk = new SKPaint();
        foreach (var shot in shots)
            for (int i = 0; i < (int)(shot.Seconds * Rate); i++)
            {
                float time = (float)i / Rate;
                canvas.Save();
                shot.Draw(canvas, time);
                canvas.Restore();
                // A curtain of dusk closes and opens between two shots.
                float shade = Math.Max(1 - time / .35f, 1 - (shot.Seconds - time) / .35f);
                if (shade > 0)
                {
                    dusk.Color = new SKColor(0xFF1A0F38).WithAlpha((byte)(255 * shade));
                    canvas.DrawRect(0, 0, Width, Height, dusk);
                }
                canvas.Flush();
                pictures.Write(frame.GetPixelSpan());
            }
    }
}
