namespace Engine;

using SkiaSharp;

/// <summary>A picture in memory that is read from its package when somebody needs it, and can be given back.</summary>
public sealed class Texture : IShared
{
    const int MostHalvings = 4,
        QuickToHalve = 256 * 256;

    /// <summary>Eight times the largest picture of the game. A small file from somebody else's server could unpack to gigabytes.</summary>
    internal const long MostPixels = 1 << 25;

    static int loadedCount;
    Func<SKImage?>? load;
    readonly Lock gate = new();
    SKImage? image;
    SKImage[] smaller = [];

    /// <summary>How many of the smaller copies can be drawn without holding up a frame.</summary>
    volatile int drawable;
    BackgroundWork? halving,
        loading;
    bool isCounted;

    /// <summary>A picture that exists already; releasing it does nothing.</summary>
    public Texture(string name, SKImage image)
    {
        Name = name;
        Width = image.Width;
        Height = image.Height;
        this.image = image;
    }

    internal Texture(string name, int width, int height, Func<SKImage?> load)
    {
        Name = name;
        Width = width;
        Height = height;
        this.load = load;
    }

    /// <summary>Decodes a PNG, JPEG or WebP file; null if it is none or damaged. Safe on workers.</summary>
    public static Texture? Read(string name, byte[] file)
    {
        if (Decode(file) is not { } image)
            return null;
        Uploads.Add(image);
        Interlocked.Increment(ref loadedCount);
        return new(name, image.Width, image.Height, () => Decode(file))
        {
            image = image,
            isCounted = true,
            Net = TextureNet.Of(image),
        };
    }

    static SKImage? Decode(byte[] file)
    {
        using var codec = SKCodec.Create(new MemoryStream(file));
        if (codec == null || (long)codec.Info.Width * codec.Info.Height > MostPixels)
            return null;
        var pixels = PixelMemory.Create(codec.Info.Width, codec.Info.Height);
        if (codec.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success)
        {
            pixels.Dispose();
            return null;
        }
        // An immutable bitmap lends its pixels to the image instead of copying them.
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>Pictures from packages and files that are in memory now.</summary>
    public static int LoadedCount => Volatile.Read(ref loadedCount);

    public bool IsLoaded => Volatile.Read(ref image) != null;

    /// <summary>Quicker to draw than the whole, where the picture is large.</summary>
    internal TextureNet? Net { get; private set; }

    /// <summary>The round of <see cref="Assets.ReleaseUnused"/> in which it was last asked for.</summary>
    internal int LastUse { get; set; }

    /// <summary>The picture; decodes it at once if nobody preloaded it.</summary>
    public SKImage Image
    {
        get
        {
            LastUse = Assets.Round;
            return Volatile.Read(ref image) ?? Load();
        }
    }

    /// <summary>How many smaller copies can be drawn: with each, it may look finer.</summary>
    internal int Copies => drawable;

    /// <summary>Decodes the picture before it is drawn; safe on workers. A headless game draws little and decodes just that.</summary>
    internal void LoadAhead()
    {
        if (Host.Current is not { Headless: true })
            Load();
    }

    /// <summary>Decodes the picture; safe on workers.</summary>
    internal SKImage Load(bool isDrawnWhole = true)
    {
        lock (gate)
        {
            LastUse = Assets.Round;
            if (this.image is { } ready)
                return ready;
            var image = load?.Invoke() ?? Sprite.Missing.Texture.Image;
            Net = TextureNet.Of(image);
            if (isDrawnWhole)
                Uploads.Add(image);
            Volatile.Write(ref this.image, image);
            isCounted = true;
            Interlocked.Increment(ref loadedCount);
            return image;
        }
    }

    /// <summary>Whether it can be drawn without holding up the frame. If not, this begins to decode it on a worker; small ones and those of headless games are decoded where they are drawn.</summary>
    public bool IsReady()
    {
        if (loading is { IsFinished: false })
            return false;
        if (IsLoaded || Width * Height <= QuickToHalve || Host.Current is not { Headless: false })
            return true;
        loading = Background.Run(Prepare);
        return false;
    }

    /// <summary>Has all ready that drawing needs. For workers: it waits until the graphics card has the picture.</summary>
    public void Prepare()
    {
        LoadAhead();
        Uploads.WaitUntilDone();
    }

    /// <summary>The picture halved so many times, for those who always draw it small. The first time takes a while: ask on a worker.</summary>
    internal SKImage Reduced(int halvings)
    {
        SKImage image;
        lock (gate)
        {
            image = Load(isDrawnWhole: halvings == 0);
            if (halvings <= Math.Min(drawable, smaller.Length))
                return halvings == 0 ? image : smaller[halvings - 1];
            for (var i = 0; i < halvings; i++)
            {
                if (i == smaller.Length)
                    Volatile.Write(ref smaller, [.. smaller, Halve(image)]);
                image = smaller[i];
            }
            Uploads.Add(image);
        }
        Uploads.WaitUntilDone();
        drawable = halvings;
        return image;
    }

    /// <summary>
    /// The copy to draw at so many screen pixels for one of its own, so that it does not flicker.
    /// In a window a missing copy is made on a worker, and a larger one serves meanwhile.
    /// </summary>
    internal SKImage AtScale(float scale)
    {
        var image = Image;
        if (scale is <= 0 or >= Painter.Least)
            return image;
        var halvings = Math.Clamp((int)MathF.Log2(1 / scale), 1, MostHalvings);
        var smaller = Volatile.Read(ref this.smaller);
        var drawable = Math.Min(this.drawable, smaller.Length);
        if (drawable >= halvings)
            return smaller[halvings - 1];
        if (Host.Current is not { Headless: false } || Width * Height <= QuickToHalve)
            return Reduced(halvings);
        HalveInBackground(halvings);
        return drawable > 0 ? smaller[drawable - 1] : image;
    }

    void HalveInBackground(int halvings)
    {
        if (halving is not { IsFinished: false })
            halving = Background.Run(() => Reduced(halvings));
    }

    /// <summary>Where a part of the picture lies in one of its copies.</summary>
    internal SKRect PartOf(SKImage copy, SKRect part)
    {
        float x = (float)copy.Width / Width,
            y = (float)copy.Height / Height;
        return new(part.Left * x, part.Top * y, part.Right * x, part.Bottom * y);
    }

    static SKImage Halve(SKImage image)
    {
        var half = PixelMemory.Create((image.Width + 1) / 2, (image.Height + 1) / 2);
        using (var pixels = half.PeekPixels())
            image.ScalePixels(pixels, new SKSamplingOptions(SKFilterMode.Linear));
        half.SetImmutable();
        return SKImage.FromBitmap(half);
    }

    /// <summary>Gives the memory back; the next use reads the picture anew.</summary>
    public void Release()
    {
        if (load == null)
            return;
        lock (gate)
        {
            if (this.image == null)
                return;
            if (this.image != Sprite.Missing.Texture.Image)
                this.image.Dispose();
            this.image = null;
            Net?.Dispose();
            Net = null;
            foreach (var image in smaller)
                image.Dispose();
            Volatile.Write(ref smaller, []);
            drawable = 0;
            isCounted = false;
            Interlocked.Decrement(ref loadedCount);
        }
    }

    ~Texture()
    {
        if (isCounted)
            Interlocked.Decrement(ref loadedCount);
    }

    /// <summary>Its package closes: what is in memory stays until the texture itself is collected, what is not is read by the new way.</summary>
    internal void Detach(Func<SKImage?>? load)
    {
        // A worker may be decoding it from the file.
        lock (gate)
            this.load = image == null ? load : null;
    }
}
