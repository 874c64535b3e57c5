namespace Engine;

using System.Runtime.CompilerServices;
using SkiaSharp;

/// <summary>
/// Copies large pictures to the graphics card on a thread of its own. Left to Skia, the frame that first draws one
/// stands still for it: without a graphics card up to 30 ms for a person, most of it spent on fresh memory.
/// </summary>
static class Uploads
{
    const int LeastPixels = 256 * 256;
    static readonly TimeSpan longestWait = TimeSpan.FromMilliseconds(500);

    static readonly ConditionalWeakTable<SKImage, CardCopy> copies = [];
    static readonly List<CardCopy> all = [];
    static UploadThread? thread;
    static GRContext? card;

    /// <summary>Without a thread Skia copies each picture when it is first drawn.</summary>
    public static void Start(GRContext context, UploadThread? uploader)
    {
        card = context;
        thread = uploader;
    }

    /// <summary>Safe on workers; nobody may dispose of the picture during the call.</summary>
    public static void Add(SKImage picture)
    {
        if (thread is not { } uploader || picture.Width * picture.Height < LeastPixels)
            return;
        var copy = new CardCopy(picture);
        copies.AddOrUpdate(picture, copy);
        lock (all)
            all.Add(copy);
        uploader.Add(copy);
    }

    /// <summary>Waits for all that was added before; on the main thread it does nothing.</summary>
    public static void WaitUntilDone() => thread?.WaitUntilDone(longestWait);

    /// <summary>Flushes the frame without waiting for more than the picture that is being copied. For the main thread only.</summary>
    public static void FlushFrame(GRContext context)
    {
        thread?.GiveWay(true);
        context.Flush();
        thread?.GiveWay(false);
    }

    /// <summary>What to draw for a picture: the graphics card's copy if there is one. For the main thread only.</summary>
    public static SKImage OnCard(SKImage picture)
    {
        if (card == null || !copies.TryGetValue(picture, out var copy))
            return picture;
        return copy.Take(card) ?? picture;
    }

    /// <summary>Frees the copies of released pictures. For the main thread only.</summary>
    public static void FreeUnused()
    {
        lock (all)
            all.RemoveAll(static copy => copy.FreeIfUnused(card!));
    }

    /// <summary>The graphics card is about to go.</summary>
    public static void Stop()
    {
        thread?.Dispose();
        foreach (var copy in all)
            copy.Dispose();
        all.Clear();
        copies.Clear();
        card = null;
        thread = null;
    }
}
