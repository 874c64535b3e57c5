namespace VemraUtil.Share;

using System.Numerics;
using AssetBundles;
using KITRA.Common;
using KITRA.Network.Api;
using SkiaSharp;
using VemraUtil.Movie;

/// <summary>Hands pictures, movies and words of the game to other programs, and tells the server.</summary>
public static class Share
{
    /// <summary>A photo taken in a small window is still worth showing.</summary>
    const float SmallestHeight = 1080;

    static WWW? www;

    /// <summary>A photo is about to be taken: messages that only the player is to see leave the screen.</summary>
    public static event Action? WillTakePhoto;

    /// <summary>Screens wait for it: it becomes true however a share ends.</summary>
    public static bool IsFinished { get; private set; } = true;

    /// <summary>An empty path shares the text alone.</summary>
    public static void ShareExecute(string filePath, string text, string mimeType)
    {
        IsFinished = false;
        Platform.Sharing.Share(filePath, text, mimeType, isShared =>
        {
            if (isShared)
                new UserShare().Send(QueueType.Sync);
            IsFinished = true;
        });
    }

    public static IEnumerator ShareScreenShot(string msg) => ShareImage("screenshot.png", msg, SaveScreen);

    /// <param name="setLogo">Puts the logo in place of the controls, and takes it away again. The player sees neither.</param>
    /// <param name="frame">Only what lies within it is shared.</param>
    public static IEnumerator ShareWithLogo(string msg, Action<bool> setLogo, Node? frame = null) =>
        ShareImage("screenshot.png", msg, path => SaveWithLogo(path, setLogo, frame));

    static IEnumerator SaveWithLogo(string path, Action<bool> setLogo, Node? frame)
    {
        // The message about the picture before may still be fading out.
        yield return Wait.While(static () => SystemPanel.IsAnyLeaving);
        yield return Wait.EndOfFrame;
        WillTakePhoto?.Invoke();
        setLogo(true);
        try
        {
            foreach (var root in Scenes.All.SelectMany(scene => scene.Roots))
            foreach (var person in root.GetAll<LayeredCharacter>(hidden: false))
                person.EndBlink();
            using var picture = Capture.Unseen(Math.Max(Screen.PixelsPerUnit, SmallestHeight / Screen.Height));
            Files.Write(path, Capture.ToPng(picture, frame.Exists() ? Within(picture, frame) : null));
        }
        finally
        {
            setLogo(false);
        }
    }

    static IEnumerator SaveScreen(string path)
    {
        yield return Wait.EndOfFrame;
        using var picture = Capture.Screen(scale: Screen.PixelsPerUnit);
        Files.Write(path, Capture.ToPng(picture));
    }

    static SKRectI Within(SKImage picture, Node frame)
    {
        Vector2 from = frame.ToScreen(new(frame.Rect.X, frame.Rect.Y)),
            to = frame.ToScreen(new(frame.Rect.X + frame.Rect.Width, frame.Rect.Y + frame.Rect.Height));
        var scale = (float)picture.Width / Screen.Width;
        // Layout counts from the bottom, pictures from the top.
        var part = SKRectI.Floor(
            new(from.X * scale, picture.Height - to.Y * scale, to.X * scale, picture.Height - from.Y * scale),
            inwards: true
        );
        return SKRectI.Intersect(part, SKRectI.Create(picture.Width, picture.Height));
    }

    /// <summary>
    /// A picture of one thing alone, taken by a camera of its own; as large as its logo frame or, with 0, as itself.
    /// <paramref name="prepare"/> brings the copy that is taken to where the original has got to by itself.
    /// </summary>
    public static IEnumerator ShareTexture(
        Node? goOrigin,
        Camera? camera,
        string msg,
        string fileName,
        int w,
        int h,
        int textureHeight,
        Func<Node, IEnumerator>? prepare = null
    )
    {
        if (!goOrigin.Exists() || !camera.Exists() || camera.Node.GetBelow<Canvas>() is not { } canvas)
            yield break;
        // The camera stays off: what it sees is for the picture, not for the screen.
        camera.Node.Active = true;
        camera.Enabled = false;
        canvas.Camera = camera;
        var frame = Node.Create("Shared", canvas.Node);
        var copy = goOrigin.Clone(frame);
        copy.Active = true;
        copy.AnchoredPosition = default;
        copy.Rotation = 0;
        copy.Scale = new(1);
        if (copy.GetBelow<ShareLogo>() is { } logo)
        {
            logo.Node.Active = true;
            w = (int)MathF.Round(logo.Node.Rect.Width);
            h = (int)MathF.Round(logo.Node.Rect.Height);
            if (textureHeight > 0)
                copy.AnchoredPosition = new(0, (h - textureHeight) * .5f);
        }
        var raw = copy.Get<RawPicture>();
        // Its round corners would be black ones.
        raw?.Radius = 0;
        var picture = raw?.Texture;
        if (w < 1)
            w = Math.Max(1, picture?.Width ?? (int)copy.Rect.Width);
        if (h < 1)
            h = Math.Max(1, picture?.Height ?? (int)copy.Rect.Height);
        frame.SizeDelta = new(w, h);
        if (copy.Get<Graphic>() != null)
        {
            copy.AnchorMin = new(0);
            copy.AnchorMax = new(1);
            copy.SizeDelta = new(0);
        }
        frame.SetLayer(camera.Node.Layer);
        yield return prepare?.Invoke(copy);
        yield return ShareImage(fileName, msg, path =>
            CameraCapture.SaveCapture(path, camera, w, h, camera.HalfHeight * h / Screen.Height)
        );
        frame.Destroy();
        if (camera.Exists())
            camera.Node.Active = false;
    }

    /// <summary>The old file goes first: when saving fails, the player is told so and gets no other picture in its place.</summary>
    static IEnumerator ShareImage(string name, string msg, Func<string, IEnumerator> save)
    {
        IsFinished = false;
        var path = Files.Inside(Files.Persistent, name);
        Files.Delete(path);
        yield return save(path);
        SePlayer.PlaySE(SeId.Photo, false);
        ShareExecute(path, msg, "image/png");
    }

    /// <summary>A movie of the content server is downloaded first. A new one takes the place of one still on its way.</summary>
    public static IEnumerator ShareMovie(string path, string text, Action<AssetBundleError>? onError, string filePath)
    {
        IsFinished = false;
        if (path.StartsWith("http", StringComparison.OrdinalIgnoreCase))
        {
            www?.Cancel();
            var address = path;
            path = LocalConfig.GetLocalPath(address);
            if (MoviePlayer.IsNeedDownload(address, path))
            {
                var download = WWW.Download(address, path, default, AssetTypeId.Movie, filePath);
                www = download;
                yield return download;
                download.Dispose();
                if (www == download)
                    www = null;
                if (download.Error != AssetBundleError.None)
                {
                    IsFinished = true;
                    onError?.Invoke(download.Error);
                    yield break;
                }
                MoviePlayer.WriteHash(address, path);
            }
        }
        ShareExecute(path, text, "video/mp4");
    }
}
