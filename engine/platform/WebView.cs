using System.Numerics;

namespace Engine;

/// <summary>Shows a page as text in a part of the screen, in front of everything. It goes with its node.</summary>
public sealed class WebView : Component
{
    static readonly Color paper = new(.98f, .96f, .92f), ink = new(.11f, .09f, .18f), link = new(.5f, .25f, .5f);

    Node? page, sheet, column;
    WebRequest? loading;
    string address = "";
    bool isVisible;
    Vector4 margins;

    /// <summary>Told what the page sends to the program: the part of an "app:" link behind the colon.</summary>
    public Listeners<string> Received { get; } = new();

    public string Address => address;

    public bool IsVisible
    {
        get => isVisible;
        set
        {
            isVisible = value;
            if (value && !page.Exists() && this.Exists()) Build();
            if (page.Exists()) page.Active = value && IsActive;
        }
    }

    /// <summary>Distances from the screen's edges, divided by the render scale as phones count their pixels.</summary>
    public void SetMargins(float left, float top, float right, float bottom)
    {
        margins = new Vector4(left, top, right, bottom) * Screen.RenderScale;
        Arrange();
    }

    public void Load(string url)
    {
        address = url;
        loading?.Dispose();
        loading = url.StartsWith("http", StringComparison.OrdinalIgnoreCase) ? WebRequest.Get(url).Send() : null;
        Show(loading == null ? new(url, []) : new("\u2026", []));
    }

    protected internal override void OnFrame()
    {
        if (loading is not { IsDone: true } answer) return;
        loading = null;
        Show(answer.Error == "" ? PageText.Read(answer.Text)
            : new(Platform.Translate("This page cannot be shown here."), [(Platform.Translate("Open in the browser"), "browser:" + address)]));
    }

    protected internal override void OnEnable() => IsVisible = isVisible;

    protected internal override void OnDisable() { if (page.Exists()) page.Active = false; }

    protected internal override void OnDestroy()
    {
        loading?.Dispose();
        if (page.Exists()) page.Destroy();
    }

    void Build()
    {
        page = new Node("WebView");
        var canvas = page.Add<Canvas>();
        (canvas.SortingLayer, canvas.Order) = ("ModalFront", 20000);
        sheet = new Node("Page");
        sheet.SetParent(page);
        (sheet.AnchorMin, sheet.AnchorMax) = (Vector2.Zero, Vector2.One);
        var ground = sheet.Add<Plate>();
        (ground.Color, ground.Lower, ground.Radius, ground.TakesTouches) = (paper, paper, 8, true);
        sheet.Add<ClipMask>();

        column = new Node("Column");
        column.SetParent(sheet);
        (column.AnchorMin, column.AnchorMax, column.Pivot, column.SizeDelta) = (new(0, 1), Vector2.One, new(.5f, 1), Vector2.Zero);
        var group = column.Add<VerticalGroup>();
        (group.Spacing, group.Padding) = (16, new(32, 24, 32, 24));
        column.Add<SizeFitter>();
        sheet.Add<ScrollView>().Content = column;
        Arrange();
        Scenes.Keep(page);
    }

    void Arrange()
    {
        if (!sheet.Exists()) return;
        sheet.OffsetMin = new(margins.X, margins.W);
        sheet.OffsetMax = new(-margins.Z, -margins.Y);
    }

    void Show(PageText content)
    {
        if (!page.Exists()) Build();
        page!.Active = isVisible && IsActive;
        while (column!.Children.Count > 0) column.Children[0].Destroy();
        Line(content.Text, ink);
        foreach (var (text, target) in content.Links)
        {
            var line = Line(text == "" ? target : text, link);
            line.TakesTouches = true;
            line.Node.Add<Button>().Clicked.Add(() => Follow(target));
        }
    }

    Text Line(string text, Color color)
    {
        var node = new Node("Line");
        node.SetParent(column!);
        (node.AnchorMin, node.AnchorMax, node.SizeDelta) = (new(0, 1), Vector2.One, Vector2.Zero);
        var line = node.Add<Text>();
        (line.Value, line.Color, line.Wrap, line.Align, line.FontSize) = (text, color, true, TextAlign.Left | TextAlign.Top, 22);
        node.Add<SizeFitter>();
        return line;
    }

    void Follow(string target)
    {
        if (target.StartsWith("app:", StringComparison.OrdinalIgnoreCase)) Received.Invoke(target[4..]);
        else if (target.StartsWith("browser:", StringComparison.Ordinal)) Browser.Open(target[8..]);
        else if (Uri.TryCreate(new Uri(address), target, out var next) && next.Scheme is "http" or "https") Load(next.AbsoluteUri);
        else Browser.Open(target);
    }
}
