using System.Diagnostics;
using SkiaSharp;

namespace Engine;

/// <summary>Headless: a still picture, which costs nothing, and the movie itself while the screen is being filmed. It then waits for each picture.</summary>
sealed class SteppedMovie(string input, MovieHead head, double from, bool loop) : MovieStream
{
    readonly StillMovie still = new(head, loop ? double.PositiveInfinity : head.Length);
    readonly SKImageInfo format = DecodedMovie.PictureFormat(head);
    Process? process;
    BlockReader? blocks;
    double begun;
    bool hasEnded;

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
        process = Decoder.Start(input, time % head.Length, loop, [.. DecodedMovie.PictureArguments(format), "-f", "matroska", "-live", "1"]);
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
        if (process == null)
            return;
        Decoder.End(process);
        process.Dispose();
        process = null;
    }
}
