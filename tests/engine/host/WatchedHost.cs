namespace Tests.EngineTests;

using Engine;
using SkiaSharp;

/// <summary>A host that somebody watches.</summary>
sealed class WatchedHost : IHost
{
    public bool Headless => false;
    public string Clipboard { get; set; } = "";

    public void ChooseFile(string folder, Action<string> chosen) => chosen("");

    public bool FullScreen { get; set; }
    public WindowPlace Place => new();
    public MouseCursor Cursor { get; set; }

    public int Run(Action frame) => 0;

    public void ReadDevices() { }

    public SKCanvas? BeginDraw() => null;

    public void Present() { }

    public SKSurface CreateSurface(int width, int height) => SKSurface.Create(new SKImageInfo(width, height));

    public void SetTextEntry(SKRect? field) { }

    public void Quit(int exitCode = 0) { }

    public void Dispose() { }
}
