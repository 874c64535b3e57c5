namespace Engine;

using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>Pictures and sound as the decoder makes them; a thread of its own keeps a few ready.</summary>
sealed class DecodedMovie : MovieStream
{
    const int MostPictures = 8;
    public const int SoundRate = 44100;

    // Sound comes between the pictures: where it runs short, a few more of them are taken, as a gap in it is heard at once.
    const int MostForSound = 24;
    const int EnoughSound = SoundRate * 6 / 10;

    readonly object gate = new();
    readonly Queue<(double Time, SKImage Image)> pictures = new();
    readonly SKImageInfo format;
    readonly AudioStream? sound;
    readonly double from,
        length;
    Process? process;
    double last,
        soundFrom = -1;
    long soundPut;
    bool hasBegun,
        hasEnded,
        isClosed;
    string? failure;

    public DecodedMovie(string input, MovieHead head, double from, bool loop)
    {
        this.from = from;
        last = from;
        length = head.Length;
        format = PictureFormat(head);
        if (head.HasSound)
            sound = AudioStream.Open(SoundRate, 2);
        Task.Factory.StartNew(() => Run(input, loop), TaskCreationOptions.LongRunning);
    }

    public static SKImageInfo PictureFormat(MovieHead head)
    {
        var scale = Math.Min(1, Math.Min(1920.0 / head.Width, 1080.0 / head.Height));
        return new((int)(head.Width * scale), (int)(head.Height * scale), SKColorType.Rgba8888, SKAlphaType.Opaque);
    }

    /// <summary>What makes the decoder write samples for <see cref="SoundRate"/>, left and right in turn.</summary>
    public static readonly string[] SoundArguments = ["-map", "0:a:0", "-c:a", "pcm_s16le", "-ar", "44100", "-ac", "2"];

    /// <summary>What makes the decoder write pictures of that format.</summary>
    public static string[] PictureArguments(SKImageInfo format) =>
        ["-map", "0:v:0", "-vf", $"scale={format.Width}:{format.Height}", "-c:v", "rawvideo", "-pix_fmt", "rgba"];

    public override string? Failure
    {
        get
        {
            lock (gate)
                return failure;
        }
    }

    public override double LoadedTo
    {
        get
        {
            lock (gate)
                return last;
        }
    }

    public override SKImage? Take(double time)
    {
        lock (gate)
        {
            // The first one comes at once, whatever its time.
            SKImage? due = null;
            while (pictures.Count > 0 && (!hasBegun || pictures.Peek().Time <= time + .002))
            {
                due?.Dispose();
                due = pictures.Dequeue().Image;
                hasBegun = true;
                Monitor.PulseAll(gate);
            }
            // The next one reaches the graphics card before its time comes. All that are ready would take too much of its memory.
            if (due != null && pictures.TryPeek(out var next))
                Uploads.Add(next.Image);
            return due;
        }
    }

    public override bool IsReady
    {
        get
        {
            lock (gate)
                return hasEnded || pictures.Count > 0 && (hasBegun || IsFull);
        }
    }

    bool IsFull =>
        pictures.Count >= MostPictures && (sound == null || pictures.Count >= MostForSound || sound.Queued >= EnoughSound);

    public override bool HasEnded(double time)
    {
        lock (gate)
            return hasEnded && pictures.Count == 0 && time >= length;
    }

    public override double? SoundTime
    {
        get
        {
            lock (gate)
            {
                if (sound == null || isClosed || soundFrom < 0)
                    return null;
                var queued = sound.Queued;
                return queued == 0 ? null : soundFrom + (double)(soundPut - queued) / SoundRate;
            }
        }
    }

    public override bool Paused
    {
        set
        {
            lock (gate)
                if (sound != null && !isClosed)
                    sound.Paused = value;
        }
    }

    public override float Gain
    {
        set
        {
            lock (gate)
                if (sound != null && !isClosed)
                    sound.Gain = value;
        }
    }

    async Task Run(string input, bool loop)
    {
        try
        {
            var withSound = sound == null ? [] : SoundArguments;
            var started = Decoder.Start(
                input,
                from,
                loop,
                [.. PictureArguments(format), .. withSound, "-f", "matroska", "-live", "1"]
            );
            lock (gate)
            {
                process = started;
                if (isClosed)
                    Decoder.End(started);
            }
            var complaint = started.StandardError.ReadToEndAsync();
            Receive(new BlockReader(new BufferedStream(started.StandardOutput.BaseStream, 65536)));
            // It also complains about trifles; what counts is that the movie breaks off.
            var line = (await complaint).Split('\n')[0];
            lock (gate)
                if (last < length - 1 && line != "" || from == 0 && !hasBegun && pictures.Count == 0)
                    failure = line == "" ? "the movie has no pictures" : line;
        }
        catch (Exception e)
        {
            lock (gate)
                failure = e.Message;
        }
        lock (gate)
        {
            hasEnded = true;
            if (!isClosed)
                sound?.Flush();
            process?.Dispose();
            process = null;
        }
    }

    void Receive(BlockReader blocks)
    {
        var samples = new byte[65536];
        while (blocks.Next())
        {
            var time = from + blocks.Time;
            if (blocks.Track == 1)
            {
                if (blocks.Length != format.BytesSize)
                    throw new InvalidDataException("a picture of another size");
                using var data = SKData.Create(blocks.Length);
                unsafe
                {
                    blocks.Read(new Span<byte>((void*)data.Data, blocks.Length));
                }
                var image = SKImage.FromPixels(format, data, format.RowBytes);
                lock (gate)
                {
                    while (IsFull && !isClosed)
                        Monitor.Wait(gate, 50);
                    if (isClosed)
                    {
                        image.Dispose();
                        return;
                    }
                    pictures.Enqueue((time, image));
                    last = time;
                }
                continue;
            }
            for (var left = blocks.Length; left > 0; )
            {
                var part = samples.AsSpan(0, Math.Min(left, samples.Length));
                blocks.Read(part);
                left -= part.Length;
                lock (gate)
                {
                    if (isClosed)
                        return;
                    if (soundFrom < 0)
                        soundFrom = time;
                    soundPut += part.Length / 4;
                    sound!.Put(MemoryMarshal.Cast<byte, short>(part));
                }
            }
        }
    }

    public override void Dispose()
    {
        lock (gate)
        {
            if (isClosed)
                return;
            isClosed = true;
            sound?.Dispose();
            while (pictures.TryDequeue(out var picture))
                picture.Image.Dispose();
            if (process != null)
                Decoder.End(process);
            Monitor.PulseAll(gate);
        }
    }
}
