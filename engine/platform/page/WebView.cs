namespace Engine;

using System.Numerics;

/// <summary>Shows a page in a part of the screen, in front of everything: texts, lists, tables, pictures and links. It goes with its node.</summary>
public sealed class WebView : Component
{
    const float FadeSeconds = .2f;

    readonly Stack<string> before = [];
    Node? page,
        sheet,
        column;
    Group? fade;
    ScrollView? scroll;
    PageColumn? content;
    WebRequest? loading;
    string address = "";
    Uri here = new("about:blank");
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
            if (value && !page.Exists() && this.Exists())
                Build();
            if (page.Exists())
                page.Active = value && IsActive;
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
        loading = null;
        if (!url.StartsWith("http", StringComparison.OrdinalIgnoreCase))
            Show([new(PagePart.Text, new(url, []))]);
        // The page before stays until this one is there.
        else
            loading = WebRequest.Get(url).SetHeader("Accept-Language", Fonts.Language).Send();
    }

    protected internal override void OnFrame()
    {
        if (fade is { Alpha: < 1 })
            fade.Alpha += Clock.UnscaledDelta / FadeSeconds;
        content?.ShowPictures();
        if (loading is not { IsDone: true } answer)
            return;
        loading = null;
        if (answer.Error == "")
            Show(PageReader.Read(answer.Text));
        else
            Show([
                new(PagePart.Text, new(Platform.Translate("This page cannot be shown here."), [])),
                LinkTo(Platform.Translate("Open in the browser"), "browser:" + address),
            ]);
    }

    protected internal override void OnEnable() => IsVisible = isVisible;

    protected internal override void OnDisable()
    {
        if (page.Exists())
            page.Active = false;
    }

    protected internal override void OnDestroy()
    {
        loading?.Dispose();
        content?.Dispose();
        if (page.Exists())
            page.Destroy();
    }

    void Build()
    {
        page = new Node("WebView");
        var canvas = page.Add<Canvas>();
        canvas.SortingLayer = "ModalFront";
        canvas.Order = 20000;
        fade = page.Add<Group>();
        sheet = new Node("Page");
        sheet.SetParent(page);
        sheet.AnchorMin = Vector2.Zero;
        sheet.AnchorMax = Vector2.One;

        column = new Node("Column");
        column.SetParent(sheet);
        column.AnchorMin = new(0, 1);
        column.AnchorMax = Vector2.One;
        column.Pivot = new(.5f, 1);
        column.SizeDelta = Vector2.Zero;
        var group = column.Add<VerticalGroup>();
        group.Spacing = 14;
        group.Padding = new(24, 8, 24, 24);
        column.Add<SizeFitter>();
        scroll = sheet.Add<ScrollView>();
        scroll.Content = column;
        scroll.VerticalBar = Bar(sheet);
        Arrange();
        Scenes.Keep(page);
    }

    static ScrollBar Bar(Node sheet)
    {
        var node = new Node("Bar");
        node.SetParent(sheet);
        node.AnchorMin = new(1, 0);
        node.AnchorMax = Vector2.One;
        node.Pivot = new(1, .5f);
        node.SizeDelta = new(6, 0);
        var handle = new Node("Handle");
        handle.SetParent(node);
        handle.AnchorMin = Vector2.Zero;
        handle.AnchorMax = Vector2.One;
        handle.SizeDelta = Vector2.Zero;
        var face = handle.Add<Plate>();
        face.Color = PageLook.Link.WithAlpha(.7f);
        face.Lower = PageLook.Link.WithAlpha(.4f);
        face.Radius = 3;
        var bar = new ScrollBar { handle = handle };
        node.Add(bar);
        return bar;
    }

    void Arrange()
    {
        if (!sheet.Exists())
            return;
        sheet.OffsetMin = new(margins.X, margins.W);
        sheet.OffsetMax = new(-margins.Z, -margins.Y);
    }

    void Show(IReadOnlyList<PageBlock> blocks)
    {
        if (!page.Exists())
            Build();
        page!.Active = isVisible && IsActive;
        content?.Dispose();
        while (column!.Children.Count > 0)
            column.Children[0].Destroy();
        here = Uri.TryCreate(address, UriKind.Absolute, out var known) ? known : new("about:blank");
        content = new PageColumn(column, here, Follow);
        if (before.Count > 0)
            content.Fill([LinkTo("\u2039 " + Platform.Translate("Back"), "back:")]);
        content.Fill(blocks);
        scroll!.StopMovement();
        scroll.VerticalPosition = 1;
        fade!.Alpha = 0;
    }

    static PageBlock LinkTo(string text, string target) =>
        new(
            PagePart.Text,
            new(
                PageLook.LinkTag + text + PageLook.LinkEnd,
                [new(PageLook.LinkTag.Length, PageLook.LinkTag.Length + text.Length, target)]
            )
        );

    void Follow(string target)
    {
        if (target.StartsWith("app:", StringComparison.OrdinalIgnoreCase))
            Received.Invoke(target[4..]);
        else if (target == "back:" && before.TryPop(out var last))
            Load(last);
        else if (target.StartsWith("browser:", StringComparison.Ordinal))
            Browser.Open(target[8..]);
        else if (Uri.TryCreate(here, target, out var next) && next.Scheme is "http" or "https")
        {
            before.Push(address);
            Load(next.AbsoluteUri);
        }
        else
            Browser.Open(target);
    }
}
