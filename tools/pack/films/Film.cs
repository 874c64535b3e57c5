using System.Diagnostics;
using System.Globalization;
using SkiaSharp;

namespace Pack;

/// <summary>Turns drawn shots and music into a movie, with the program "ffmpeg".</summary>
sealed class Film : IDisposable
{
    /// <summary>The units shots are drawn in.</summary>
    public const int Width = 1280, Height = 720;
    public const int Rate = 30;

    // Three quarters of the units look the same in motion and take half the time.
    const int RealWidth = 960, RealHeight = 540;

    /// <summary>A piece of film. Each has people of its own: shots are drawn side by side.</summary>
    /// <param name="Start">Sets the shot up and gives what draws it at a moment between 0 and its length.</param>
    /// <param name="In">Colour of the curtain that sweeps away at the start; none: dusk fades.</param>
    /// <param name="Out">Colour of the curtain that sweeps in at the end.</param>
    public sealed record Shot(float Seconds, Func<Action<SKCanvas, float>> Start, SKColor? In = null, SKColor? Out = null);

    /// <summary>Music that begins at a moment of the film, from a moment of its own, until the next one.</summary>
    public sealed record Music(string File, float At = 0, float From = 0);

    /// <summary>A noise that is heard once from a moment on.</summary>
    public sealed record Sound(string File, float At, float Volume = 1);

    /// <summary>A picture laid over the film for a while; it slides in from <paramref name="Slide"/> units aside.</summary>
    public sealed record Title(int X, int Y, int Width, int Height, float From, float To, float Slide, Action<SKCanvas> Draw);

    // Without the program the game shows still pictures instead.
    public static bool IsPossible { get; } = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .Any(folder => File.Exists(Path.Combine(folder, "ffmpeg")) || File.Exists(Path.Combine(folder, "ffmpeg.exe")));

    readonly string _folder = Directory.CreateTempSubdirectory("film-").FullName;
    readonly string _file;

    /// <summary>Draws the shots and lays the music under them. A draft is made in a hurry, as titles will be laid over it.</summary>
    public Film(IReadOnlyList<Shot> shots, bool draft, Music[] music, params Sound[] sounds)
    {
        _file = Path.Combine(_folder, "film.mp4");
        float length = shots.Sum(s => s.Seconds), start = 0;
        // Cuts fall on the frame next to their moment, so that no shot drifts off the beat.
        var spans = shots.Select(shot => (shot, First: Frame(start), End: Frame(start += shot.Seconds))).ToArray();
        Parallel.For(0, spans.Length, i => Run(pictures => Draw(spans[i].shot, spans[i].End - spans[i].First, pictures),
        [
            "-f", "rawvideo", "-pix_fmt", "bgra", "-s", $"{RealWidth}x{RealHeight}", "-r", $"{Rate}", "-i", "pipe:0",
            .. draft ? Encoding("ultrafast", 16) : Encoding("veryfast", 25), "-an", Piece(i),
        ]));
        File.WriteAllLines(Path.Combine(_folder, "pieces"), spans.Select((_, i) => $"file '{Piece(i)}'"));
        var parts = music.Select((m, i) =>
        {
            // One piece fades as the next begins, the last with the film.
            float end = i + 1 < music.Length ? music[i + 1].At + .25f : length, fade = end - m.At - .35f;
            string leave = i + 1 < music.Length ? $",afade=t=out:st={Text(fade)}:d=0.35" : "";
            return $"atrim={Text(m.From)}:{Text(m.From + end - m.At)},asetpts=PTS-STARTPTS{leave},adelay={(int)(m.At * 1000)}:all=1";
        }).Concat(sounds.Select(s => $"volume={Text(s.Volume)},adelay={(int)(s.At * 1000)}:all=1")).ToArray();
        string mix = string.Concat(parts.Select((part, i) => $"[{i + 1}:a]aformat=sample_rates=44100:channel_layouts=stereo,{part}[s{i}];"))
            + string.Concat(parts.Select((_, i) => $"[s{i}]")) + $"amix=inputs={parts.Length}:normalize=0,afade=t=out:st={Text(length - 1.8f)}:d=1.8,alimiter=limit=0.9[a]";
        Run(null, ["-f", "concat", "-safe", "0", "-i", Path.Combine(_folder, "pieces"), .. music.Select(m => m.File).Concat(sounds.Select(s => s.File)).SelectMany(file => (string[])["-i", file]),
            "-filter_complex", mix, "-map", "0:v", "-map", "[a]", "-c:v", "copy", "-c:a", "aac", "-b:a", "128k", "-t", Text(length), _file]);

        string Piece(int i) => Path.Combine(_folder, $"{i}.mp4");
        static int Frame(float time) => (int)MathF.Round(time * Rate);
    }

    /// <summary>The finished movie; its picture at <paramref name="cover"/> seconds stands for it where no decoder is.</summary>
    public byte[] ToBytes(float cover, params Title[] titles)
    {
        string name = Path.Combine(_folder, Guid.NewGuid().ToString("N")), film = _file;
        if (titles.Length > 0) AddTitles(titles, name, film = name + "-titled.mp4");
        Run(null, ["-ss", Text(cover), "-i", film, "-frames:v", "1", "-q:v", "4", name + ".jpg"]);
        Run(null, ["-i", film, "-i", name + ".jpg", "-map", "0", "-map", "1", "-c", "copy", "-disposition:v:1", "attached_pic", "-movflags", "+faststart", name + ".mp4"]);
        return File.ReadAllBytes(name + ".mp4");
    }

    void AddTitles(Title[] titles, string name, string result)
    {
        var filter = new System.Text.StringBuilder("[0:v]null[v0]");
        var files = new List<string>();
        for (int i = 0; i < titles.Length; i++)
        {
            var t = titles[i];
            files.AddRange(["-i", $"{name}-{i}.png"]);
            File.WriteAllBytes(files[^1], Picture(t));
            string x = $"{t.X * RealWidth / Width}-({Text(t.Slide * RealWidth / Width)})*exp(-9*(t-{Text(t.From)}))";
            filter.Append($";[{i + 1}:v]format=rgba,loop=-1:1:0,setpts=N/{Rate}/TB,fade=in:st={Text(t.From)}:d=0.2:alpha=1,fade=out:st={Text(t.To - .25f)}:d=0.25:alpha=1[t{i}]")
                .Append($";[v{i}][t{i}]overlay=x='{x}':y={t.Y * RealHeight / Height}:enable='between(t,{Text(t.From)},{Text(t.To)})':shortest=1[v{i + 1}]");
        }
        Run(null, ["-i", _file, .. files, "-filter_complex", filter.ToString(), "-map", $"[v{titles.Length}]", "-map", "0:a", .. Encoding("veryfast", 25), "-c:a", "copy", result]);
    }

    static byte[] Picture(Title title)
    {
        using var surface = SKSurface.Create(Svg.Info(title.Width * RealWidth / Width, title.Height * RealHeight / Height));
        surface.Canvas.Scale((float)RealWidth / Width);
        title.Draw(surface.Canvas);
        using var image = surface.Snapshot();
        return image.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    // A whole picture every 48 keeps jumps within the film short.
    static string[] Encoding(string speed, int loss) => ["-c:v", "libx264", "-preset", speed, "-crf", $"{loss}", "-g", "48", "-pix_fmt", "yuv420p", "-threads", "2"];

    static string Text(float value) => value.ToString("F3", CultureInfo.InvariantCulture);

    static void Run(Action<Stream>? feed, IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo("ffmpeg") { RedirectStandardInput = true, RedirectStandardError = true, UseShellExecute = false };
        foreach (string part in (string[])["-v", "error", "-y", .. arguments]) start.ArgumentList.Add(part);
        using var program = Process.Start(start)!;
        var errors = program.StandardError.ReadToEndAsync();
        using (var pictures = program.StandardInput.BaseStream) feed?.Invoke(pictures);
        program.WaitForExit();
        if (program.ExitCode != 0) throw new InvalidOperationException($"ffmpeg: {errors.Result}");
    }

    static void Draw(Shot shot, int frames, Stream pictures)
    {
        using var frame = new SKBitmap(Svg.Info(RealWidth, RealHeight));
        using var canvas = new SKCanvas(frame);
        canvas.Scale((float)RealWidth / Width);
        var draw = shot.Start();
        for (int i = 0; i < frames; i++)
        {
            canvas.Save();
            draw(canvas, (float)i / Rate);
            canvas.Restore();
            Curtain.Draw(canvas, shot, (float)i / Rate, (float)(frames - i) / Rate);
            canvas.Flush();
            pictures.Write(frame.GetPixelSpan());
        }
    }

    public void Dispose() => Directory.Delete(_folder, true);
}

/// <summary>What closes and opens between two shots.</summary>
static class Curtain
{
    public static void Draw(SKCanvas canvas, Film.Shot shot, float since, float left)
    {
        const float Sweep = .22f, Dusk = .4f;
        if (shot.In is { } first && since < Sweep) Band(canvas, first, since / Sweep, true);
        if (shot.Out is { } last && left < Sweep) Band(canvas, last, 1 - left / Sweep, false);
        float shade = Math.Max(shot.In == null ? 1 - since / Dusk : 0, shot.Out == null ? 1 - left / Dusk : 0);
        if (shade <= 0) return;
        using var dusk = new SKPaint { Color = new SKColor(0xFF1A0F38).WithAlpha((byte)(255 * shade)) };
        canvas.DrawRect(0, 0, Film.Width, Film.Height, dusk);
    }

    /// <summary>A slanting sheet: it comes in from the left and leaves to the right.</summary>
    static void Band(SKCanvas canvas, SKColor colour, float part, bool leaves)
    {
        float eased = leaves ? 1 - (1 - part) * (1 - part) : part * part, at = eased * (Film.Width + 300);
        float end = leaves ? Film.Width + 300 : -300;
        using var path = Polygon(new(end, 0), new(at, 0), new(at - 300, Film.Height), new(end, Film.Height));
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        canvas.DrawPath(path, paint);
    }

    public static SKPath Polygon(params SKPoint[] corners)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(corners, true);
        return builder.Detach();
    }
}
