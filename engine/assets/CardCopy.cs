namespace Engine;

using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>A picture's copy on the graphics card: written by the <see cref="UploadThread"/>, drawn by the main thread.</summary>
sealed partial class CardCopy : IDisposable
{
    enum State
    {
        Waiting,
        Uploading,
        Uploaded,

        /// <summary>It was drawn before its turn came, so that Skia has made a copy itself.</summary>
        Late,
        Taken,
    }

    readonly WeakReference<SKImage> picture;
    readonly Lock gate = new();
    readonly ManualResetEventSlim isWritten = new();
    readonly nint handle;
    readonly SKAlphaType alpha;
    volatile State state;
    uint texture;
    SKImage? image;

    public int Width { get; }
    public int Height { get; }
    public nint Pixels { get; }
    public bool IsBgra { get; }

    public CardCopy(SKImage picture)
    {
        this.picture = new(picture);
        alpha = picture.AlphaType;
        Width = picture.Width;
        Height = picture.Height;
        IsBgra = picture.ColorType == SKColorType.Bgra8888;
        using var pixels = picture.PeekPixels();
        if (pixels == null || pixels.RowBytes != Width * 4)
        {
            state = State.Late;
            return;
        }
        Pixels = pixels.GetPixels();
        // The pixels must outlive a release of the picture until they are copied.
        handle = picture.Handle;
        Hold(handle);
    }

    /// <summary>Has the upload thread write the texture, unless it comes too late.</summary>
    public void Write(Func<CardCopy, uint> upload)
    {
        if (handle == 0)
            return;
        lock (gate)
            if (state == State.Waiting)
                state = State.Uploading;
        if (state == State.Uploading)
        {
            texture = upload(this);
            lock (gate)
                state = texture == 0 ? State.Late : State.Uploaded;
        }
        LetGo(handle);
        isWritten.Set();
    }

    /// <summary>The copy to draw; null if Skia has to copy the picture itself.</summary>
    public SKImage? Take(GRContext card)
    {
        if (state is State.Late or State.Taken)
            return image;
        lock (gate)
            if (state == State.Waiting)
                state = State.Late;
        if (state == State.Uploading)
            isWritten.Wait();
        if (state != State.Uploaded)
            return null;
        state = State.Taken;
        using var backend = new GRBackendTexture(
            Width,
            Height,
            false,
            new GRGlTextureInfo(UploadThread.Texture2D, texture, UploadThread.Rgba8)
        );
        image = SKImage.FromAdoptedTexture(card, backend, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888, alpha);
        return image;
    }

    /// <summary>Frees the copy of a released picture once no shader holds it: a collected shader would free it on the wrong thread.</summary>
    public bool FreeIfUnused(GRContext card)
    {
        if (state == State.Uploading || picture.TryGetTarget(out var original) && original.Handle != 0)
            return false;
        if (Take(card) != null && !IsUnique(image!.Handle))
            return false;
        Dispose();
        return true;
    }

    public void Dispose() => image?.Dispose();

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_refcnt_safe_ref")]
    private static partial void Hold(nint counted);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_refcnt_safe_unref")]
    private static partial void LetGo(nint counted);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_refcnt_unique")]
    [return: MarshalAs(UnmanagedType.U1)]
    private static partial bool IsUnique(nint counted);
}
