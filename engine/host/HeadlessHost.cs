namespace Engine;

using SkiaSharp;

/// <summary>The game without display and sound card: frames follow each other at once and count as 1/rate seconds.</summary>
public sealed class HeadlessHost : IHost
{
    SKSurface? surface;
    int exitCode,
        version = -1;
    bool quit;

    public bool Headless => true;
    public string Clipboard { get; set; } = "";

    public void ChooseFile(string folder, Action<string> chosen) => Background.Post(() => chosen(""));

    public WindowPlace Place { get; init; } = new();
    public bool FullScreen
    {
        get => Place.isFullScreen;
        set => Place.isFullScreen = value;
    }
    public MouseCursor Cursor { get; set; }

    /// <summary>Where text is being entered, null if nowhere.</summary>
    public SKRect? TextEntry { get; private set; }

    /// <summary>Set to have the next frame drawn; falls back when that is done.</summary>
    public bool DrawNext { get; set; }

    public HeadlessHost(int width = Screen.MinWidth, int height = Screen.Height) => Screen.Resize(width, height);

    public int Run(Action frame)
    {
        while (!quit)
            frame();
        Host.RaiseQuitting();
        return exitCode;
    }

    public void ReadDevices() => Host.BeginFrame();

    public SKCanvas? BeginDraw()
    {
        if (!DrawNext)
            return null;
        if (version != Screen.Version)
        {
            version = Screen.Version;
            surface?.Dispose();
            surface = CreateSurface(Screen.PixelWidth, Screen.PixelHeight);
        }
        return Host.Begin(surface!, Screen.PixelOffset, Screen.PixelsPerUnit);
    }

    public void Present() => DrawNext = false;

    /// <summary>The picture drawn last, null if none was asked for yet.</summary>
    public SKImage? Shot() => surface?.Snapshot();

    public SKSurface CreateSurface(int width, int height) =>
        SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    public void SetTextEntry(SKRect? field) => TextEntry = field;

    public void Quit(int exitCode = 0)
    {
        this.exitCode = exitCode;
        quit = true;
    }

    public void Dispose() => surface?.Dispose();
}
