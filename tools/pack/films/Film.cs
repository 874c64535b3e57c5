namespace Pack;

using System.Diagnostics;
using System.Globalization;
using SkiaSharp;

/// <summary>Turns drawn shots and music into a movie, with the program "ffmpeg".</summary>
sealed class Film : IDisposable
{
    /// <summary>The units shots are drawn in.</summary>
    public const int Width = 1280,
        Height = 720;
    public const int Rate = 30;

    /// <summary>The finished film's inputs before it are the shots and the one that its cover is taken from.</summary>
    const int FirstSound = 2;

    /// <summary>Pixels to a unit. Three quarters look much the same in motion and take half the time.</summary>
    public const float UsualScale = .75f;

    /// <param name="Scale">Pixels to a unit.</param>
    /// <param name="Loss">How much the encoder may leave out: 18 cannot be told from the drawing.</param>
    public sealed record Quality(float Scale, int Loss)
    {
        public static readonly Quality Usual = new(UsualScale, 25);

        /// <summary>For what a player sees first, and for the whole of a screen.</summary>
        public static readonly Quality Fine = new(1, 18);
    }

    /// <summary>A piece of film. Each has people of its own: shots are drawn side by side.</summary>
    /// <param name="Start">Sets the shot up and gives what draws it at a moment between 0 and its length.</param>
    /// <param name="In">Colour of the curtain that sweeps away at the start; none: dusk fades.</param>
    /// <param name="Out">Colour of the curtain that sweeps in at the end.</param>
    public sealed record Shot(float Seconds, Func<Action<SKCanvas, float>> Start, SKColor? In = null, SKColor? Out = null)
    {
        /// <summary>A title will be laid over it: until then it is kept as a quick, large draft.</summary>
        public bool HasTitle { get; init; }
    }

    /// <summary>Music that begins at a moment of the film, from a moment of its own, until the next one.</summary>
    public sealed record Music(string File, float At = 0, float From = 0);

    /// <summary>A noise that is heard once from a moment on.</summary>
    public sealed record Sound(string File, float At, float Volume = 1);

    /// <summary>A picture laid over one shot for a while, in moments of the film; it slides in from <paramref name="Slide"/> units aside.</summary>
    public sealed record Title(int X, int Y, int Width, int Height, float From, float To, float Slide, Action<SKCanvas> Draw);

    /// <summary>The program is there and has the encoder, which some systems leave out. Else the game shows still pictures.</summary>
    public static bool IsPossible { get; } = HasEncoder();

    static bool HasEncoder()
    {
        try
        {
            string[] question = ["-v", "quiet", "-h", "encoder=libx264"];
            using var program = Process.Start(new ProcessStartInfo("ffmpeg", question) { RedirectStandardOutput = true })!;
            return program.StandardOutput.ReadToEnd().StartsWith("Encoder");
        }
        catch (System.ComponentModel.Win32Exception)
        {
            return false;
        }
    }

    /// <summary>Films are made side by side, and so are the shots of each: more encoders than cores would only fill the memory.</summary>
    static readonly SemaphoreSlim oneForEachCore = new(Environment.ProcessorCount);

    readonly string folder = Directory.CreateTempSubdirectory("film-").FullName;
    readonly (float From, float To)[] spans;
    readonly Quality quality;
    readonly string[] sound;
    readonly string mix;

    /// <summary>Draws the shots.</summary>
    public Film(IReadOnlyList<Shot> shots, Music[] music, params Sound[] sounds)
        : this(Quality.Usual, shots, music, sounds) { }

    public Film(Quality quality, IReadOnlyList<Shot> shots, Music[] music, params Sound[] sounds)
    {
        this.quality = quality;
        // Cuts fall on the frame next to their moment, so that no shot drifts off the beat.
        float length = 0;
        spans =
        [
            .. shots.Select(shot => (MathF.Round(length * Rate) / Rate, MathF.Round((length += shot.Seconds) * Rate) / Rate)),
        ];
        Parallel.For(0, spans.Length, i =>
            Run(
                pictures => Draw(shots[i], (int)MathF.Round((spans[i].To - spans[i].From) * Rate), pictures),
                [
                    "-f",
                    "rawvideo",
                    "-pix_fmt",
                    "bgra",
                    "-s",
                    $"{Pixels(Width)}x{Pixels(Height)}",
                    "-r",
                    $"{Rate}",
                    "-i",
                    "pipe:0",
                    .. shots[i].HasTitle ? Encoding(quality.Loss - 9, "ultrafast") : Encoding(quality.Loss),
                    "-an",
                    Piece(i),
                ]
            )
        );
        sound = [.. music.Select(m => m.File).Concat(sounds.Select(s => s.File))];
        mix = Mix(music, sounds, length);
    }

    int Pixels(int units) => (int)(units * quality.Scale);

    string Piece(int i) => Path.Combine(folder, $"{i}.mp4");

    /// <summary>How the sound is mixed of the inputs from <see cref="FirstSound"/> on.</summary>
    static string Mix(Music[] music, Sound[] sounds, float length)
    {
        var parts = music
            .Select(
                (m, i) =>
                {
                    // One piece fades as the next begins, the last with the film.
                    var end = i + 1 < music.Length ? music[i + 1].At + .25f : length;
                    var leave = i + 1 < music.Length ? $",afade=t=out:st={Text(end - m.At - .35f)}:d=0.35" : "";
                    return $"atrim={Text(m.From)}:{Text(m.From + end - m.At)},asetpts=PTS-STARTPTS{leave},adelay={(int)(m.At * 1000)}:all=1";
                }
            )
            .Concat(sounds.Select(s => $"volume={Text(s.Volume)},adelay={(int)(s.At * 1000)}:all=1"))
            .ToArray();
        return string.Concat(
                parts.Select((part, i) => $"[{FirstSound + i}:a]aformat=sample_rates=44100:channel_layouts=stereo,{part}[s{i}];")
            )
            + string.Concat(parts.Select((_, i) => $"[s{i}]"))
            + $"amix=inputs={parts.Length}:normalize=0,afade=t=out:st={Text(length - 1.8f)}:d=1.8,alimiter=limit=0.9[a]";
    }

    /// <summary>The finished movie; its picture at <paramref name="cover"/> seconds stands for it where no decoder is.</summary>
    public byte[] ToBytes(float cover, params Title[] titles)
    {
        var name = Path.Combine(folder, Guid.NewGuid().ToString("N"));
        string[] pieces = [.. spans.Select((_, i) => Piece(i))];
        Parallel.ForEach(titles, title =>
        {
            var i = Array.FindIndex(spans, span => title.From < span.To);
            pieces[i] = AddTitle(title, i, $"{name}-{i}");
        });
        File.WriteAllLines(name, pieces.Select(piece => $"file '{piece}'"));
        var shown = Array.FindIndex(spans, span => cover < span.To);
        // One call for all: the program takes longer to start than to mix the sound of a short film.
        Run(
            null,
            [
                "-f",
                "concat",
                "-safe",
                "0",
                "-i",
                name,
                "-ss",
                Text(cover - spans[shown].From),
                // Without an end, all the rest would be decoded for this one picture.
                "-t",
                "0.1",
                "-threads",
                "1",
                "-i",
                pieces[shown],
                .. sound.SelectMany(file => (string[])["-i", file]),
                "-filter_complex",
                mix,
                "-map",
                "0:v",
                "-map",
                "[a]",
                "-map",
                "1:v",
                "-c:v:0",
                "copy",
                "-c:a",
                "aac",
                "-b:a",
                "128k",
                "-c:v:1",
                "mjpeg",
                "-q:v:1",
                "4",
                "-frames:v:1",
                "1",
                "-disposition:v:1",
                "attached_pic",
                "-t",
                Text(spans[^1].To),
                "-movflags",
                "+faststart",
                name + ".mp4",
            ]
        );
        return File.ReadAllBytes(name + ".mp4");
    }

    /// <summary>Lays a title over the shot it belongs to.</summary>
    string AddTitle(Title title, int piece, string name)
    {
        File.WriteAllBytes(name + ".png", Picture(title));
        float from = title.From - spans[piece].From,
            to = title.To - spans[piece].From;
        var x = $"{Pixels(title.X)}-({Text(title.Slide * quality.Scale)})*exp(-9*(t-{Text(from)}))";
        Run(
            null,
            [
                "-threads",
                "1",
                "-filter_complex_threads",
                "1",
                "-i",
                Piece(piece),
                "-i",
                name + ".png",
                "-filter_complex",
                $"[1:v]format=rgba,loop=-1:1:0,setpts=N/{Rate}/TB,fade=in:st={Text(from)}:d=0.2:alpha=1,fade=out:st={Text(to - .25f)}:d=0.25:alpha=1[t];"
                    + $"[0:v][t]overlay=x='{x}':y={Pixels(title.Y)}:enable='between(t,{Text(from)},{Text(to)})':shortest=1[v]",
                "-map",
                "[v]",
                .. Encoding(quality.Loss),
                name + ".mp4",
            ]
        );
        return name + ".mp4";
    }

    byte[] Picture(Title title)
    {
        using var surface = SKSurface.Create(Svg.Info(Pixels(title.Width), Pixels(title.Height)));
        surface.Canvas.Scale(quality.Scale);
        title.Draw(surface.Canvas);
        using var image = surface.Snapshot();
        return image.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>
    /// How films are encoded. The next quicker speed takes two thirds of the encoder's time, but makes them almost twice as large.
    /// A whole picture every 48 keeps jumps short. Many pieces are made at once, each best by one thread.
    /// </summary>
    public static string[] Encoding(int loss, string speed = "veryfast") =>
        ["-c:v:0", "libx264", "-preset", speed, "-crf", $"{loss}", "-g", "48", "-pix_fmt", "yuv420p", "-threads", "1"];

    static string Text(float value) => value.ToString("F3", CultureInfo.InvariantCulture);

    public static void Run(Action<Stream>? feed, IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo("ffmpeg")
        {
            RedirectStandardInput = true,
            RedirectStandardError = true,
            UseShellExecute = false,
        };
        foreach (var part in (string[])["-v", "error", "-y", .. arguments])
            start.ArgumentList.Add(part);
        // The large memory pages in which pictures are drawn fastest cost this program a third more time.
        start.Environment.Remove("GLIBC_TUNABLES");
        oneForEachCore.Wait();
        try
        {
            using var program = Process.Start(start)!;
            var errors = program.StandardError.ReadToEndAsync();
            using (var pictures = program.StandardInput.BaseStream)
                feed?.Invoke(pictures);
            program.WaitForExit();
            if (program.ExitCode != 0)
                throw new InvalidOperationException($"ffmpeg: {errors.Result}");
        }
        finally
        {
            oneForEachCore.Release();
        }
    }

    void Draw(Shot shot, int frames, Stream pictures)
    {
        using var frame = new SKBitmap(Svg.Info(Pixels(Width), Pixels(Height)));
        using var canvas = new SKCanvas(frame);
        canvas.Scale(quality.Scale);
        var draw = shot.Start();
        for (var i = 0; i < frames; i++)
        {
            canvas.Save();
            draw(canvas, (float)i / Rate);
            canvas.Restore();
            Curtain.Draw(canvas, shot, (float)i / Rate, (float)(frames - i) / Rate);
            canvas.Flush();
            pictures.Write(frame.GetPixelSpan());
        }
    }

    public void Dispose() => Directory.Delete(folder, true);
}

/// <summary>What closes and opens between two shots.</summary>
static class Curtain
{
    public static void Draw(SKCanvas canvas, Film.Shot shot, float since, float left)
    {
        const float Sweep = .22f,
            Dusk = .4f;
        if (shot.In is { } first && since < Sweep)
            Band(canvas, first, since / Sweep, true);
        if (shot.Out is { } last && left < Sweep)
            Band(canvas, last, 1 - left / Sweep, false);
        var shade = Math.Max(shot.In == null ? 1 - since / Dusk : 0, shot.Out == null ? 1 - left / Dusk : 0);
        if (shade <= 0)
            return;
        using var dusk = new SKPaint { Color = new SKColor(0xFF1A0F38).WithAlpha((byte)(255 * shade)) };
        canvas.DrawRect(0, 0, Film.Width, Film.Height, dusk);
    }

    /// <summary>A slanting sheet: it comes in from the left and leaves to the right.</summary>
    static void Band(SKCanvas canvas, SKColor colour, float part, bool leaves)
    {
        float eased = leaves ? 1 - (1 - part) * (1 - part) : part * part,
            at = eased * (Film.Width + 300);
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
