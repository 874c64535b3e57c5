namespace Engine;

using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>Headless: a still picture, which costs nothing, and the movie itself while the screen is being filmed. It then waits for each picture. A recording has its sound.</summary>
sealed class SteppedMovie(string input, MovieHead head, double from, bool loop) : MovieStream
{
    readonly StillMovie still = new(head, loop ? double.PositiveInfinity : head.Length);
    readonly AudioStream? sound = head.HasSound && AudioRecorder.Current != null ? DecodeSound(input, from) : null;
    readonly SKImageInfo format = DecodedMovie.PictureFormat(head);
    Process? process;
    BlockReader? blocks;
    double begun;
    bool hasEnded;

    /// <summary>All of it at once: a recording runs ahead of any decoder.</summary>
    static AudioStream? DecodeSound(string input, double from)
    {
        using var process = Decoder.Start(input, from, false, [.. DecodedMovie.SoundArguments, "-f", "s16le"]);
        _ = process.StandardError.ReadToEndAsync();
        using var samples = new MemoryStream();
        process.StandardOutput.BaseStream.CopyTo(samples);
        var sound = AudioStream.Open(DecodedMovie.SoundRate, 2);
        sound?.Put(MemoryMarshal.Cast<byte, short>(samples.GetBuffer().AsSpan(0, (int)samples.Length)));
        sound?.Flush();
        return sound;
    }

    public override bool Paused
    {
        set => sound?.Paused = value;
    }

    public override float Gain
    {
        set => sound?.Gain = value;
    }

    public override SKImage? Take(double time)
    {
        if (!Capture.IsFilming)
            return still.Take(time);
        if (blocks == null)
            Start(Math.Max(time, from));
        SKImage? due = null;
        while (!hasEnded && begun + blocks!.Time <= time + .002)
        {
            due?.Dispose();
            due = Read();
            hasEnded = !blocks.Next();
        }
        return due;
    }

    void Start(double time)
    {
        begun = time;
        process = Decoder.Start(
            input,
            time % head.Length,
            loop,
            [.. DecodedMovie.PictureArguments(format), "-f", "matroska", "-live", "1"]
        );
        _ = process.StandardError.ReadToEndAsync();
        blocks = new(new BufferedStream(process.StandardOutput.BaseStream, 65536));
        hasEnded = !blocks.Next();
    }

    SKImage Read()
    {
        using var data = SKData.Create(blocks!.Length);
        unsafe
        {
            blocks.Read(new Span<byte>((void*)data.Data, blocks.Length));
        }
        return SKImage.FromPixels(format, data, format.RowBytes);
    }

    public override bool IsReady => true;

    public override bool HasEnded(double time) => still.HasEnded(time);

    public override double LoadedTo => head.Length;

    public override void Dispose()
    {
        sound?.Dispose();
        if (process == null)
            return;
        Decoder.End(process);
        process.Dispose();
        process = null;
    }
}
