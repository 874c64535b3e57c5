namespace Engine;

using System.Numerics;

/// <summary>Sets the blocks of a page below one another.</summary>
sealed class PageColumn(Node column, Uri address, Action<string> follow) : IDisposable
{
    const float Indent = 30,
        Gap = 24,
        RowHeight = 26;

    /// <summary>Pictures under way, with the node that waits for each.</summary>
    readonly List<(WebRequest Request, Node Place)> loading = [];
    readonly List<(BackgroundWork<Texture?> Work, Node Place)> reading = [];

    public void Dispose()
    {
        foreach (var (request, _) in loading)
            request.Dispose();
        loading.Clear();
        reading.Clear();
    }

    public void Fill(IReadOnlyList<PageBlock> blocks)
    {
        for (var i = 0; i < blocks.Count; i++)
            switch (blocks[i].Part)
            {
                case PagePart.Heading:
                    Heading(blocks[i]);
                    break;
                case PagePart.Item:
                    Item(blocks[i]);
                    break;
                case PagePart.Picture:
                    Picture(blocks[i]);
                    break;
                case PagePart.Rule:
                    Rule();
                    break;
                case PagePart.Row:
                    var first = i;
                    while (i + 1 < blocks.Count && blocks[i + 1].Part == PagePart.Row)
                        i++;
                    Table([.. blocks.Skip(first).Take(i - first + 1)]);
                    break;
                default:
                    Write(Block("Line"), blocks[i].Text);
                    break;
            }
    }

    void Heading(PageBlock block)
    {
        if (block.Level > 1 && column.Children is [.., { Name: not "Rule" }])
            Space(block.Level == 2 ? 16 : 4);
        var line = Write(Block("Heading"), block.Text, block.Level);
        if (block.Level != 1)
            return;
        line.Align = TextAlign.Top;
        Rule();
    }

    void Item(PageBlock block)
    {
        var row = Block("Item");
        row.Add<SizeFitter>();
        var left = Indent * block.Level;
        var mark = Write(Across(new("Mark"), row, 0, 0), new(block.Mark, []));
        mark.Node.AnchorMax = new(0, 1);
        mark.Node.Pivot = new(0, 1);
        mark.Node.SizeDelta = new(left - 8, 0);
        mark.Node.AnchoredPosition = default;
        mark.Align = TextAlign.Right | TextAlign.Top;
        mark.Color = PageLook.Link;
        Write(Across(new("Text"), row, left, 0), block.Text);
    }

    /// <summary>
    /// The first column takes what the others leave; numbers stand below one another on the right. Only where there is not room for
    /// all, long texts break.
    /// </summary>
    void Table(List<PageBlock> rows)
    {
        var widths = new float[rows.Max(static row => row.Cells.Count)];
        var texts = rows.ConvertAll(row =>
        {
            var line = Block("Row");
            line.Add<SizeFitter>();
            return row
                .Cells.Select(
                    (cell, i) =>
                    {
                        var text = Write(Across(new("Cell"), line, 0, 0), cell);
                        text.Line = RowHeight;
                        (text.Weight, text.Color) = row.IsHead ? (600, PageLook.Soft) : (text.Weight, text.Color);
                        widths[i] = Math.Max(widths[i], text.PreferredWidth + 2);
                        return text;
                    }
                )
                .ToList();
        });
        if (widths.Sum() + Gap * (widths.Length - 1) > column.Size.X)
            for (var i = 1; i < widths.Length; i++)
                widths[i] = Math.Min(widths[i], Math.Max(column.Size.X / widths.Length, 120));
        foreach (var row in texts)
        {
            var right = 0f;
            for (var i = widths.Length - 1; i > 0; i--)
            {
                if (i < row.Count)
                {
                    var cell = row[i].Node;
                    cell.Get<SizeFitter>()!.FitsWidth = false;
                    cell.AnchorMin = Vector2.One;
                    cell.Pivot = Vector2.One;
                    cell.SizeDelta = new(widths[i], cell.SizeDelta.Y);
                    cell.AnchoredPosition = new(-right, 0);
                    row[i].Align = TextAlign.Right | TextAlign.Top;
                }
                right += widths[i] + Gap;
            }
            row[0].Node.OffsetMax = new(-right, 0);
            row[0].Node.OffsetMin = new(0, row[0].Node.OffsetMin.Y);
        }
    }

    void Picture(PageBlock block)
    {
        if (!Uri.TryCreate(address, block.Picture, out var source) || source.Scheme is not ("http" or "https"))
            return;
        loading.Add((WebRequest.Get(source.AbsoluteUri).Send(), Block("Picture")));
    }

    /// <summary>Puts those that have come where they belong.</summary>
    public void ShowPictures()
    {
        for (var i = loading.Count - 1; i >= 0; i--)
        {
            var (request, place) = loading[i];
            if (!request.IsDone)
                continue;
            loading.RemoveAt(i);
            if (request.Error == "")
                reading.Add((Background.Run(() => Texture.Read(request.Url, request.Data)), place));
        }
        for (var i = reading.Count - 1; i >= 0; i--)
        {
            var (work, place) = reading[i];
            if (!work.IsFinished)
                continue;
            reading.RemoveAt(i);
            if (work.Result is { } texture && place.Exists())
                Show(texture, place);
        }
    }

    static void Show(Texture texture, Node place)
    {
        var node = new Node("Image");
        node.SetParent(place);
        var width = Math.Min(texture.Width, place.Size.X);
        var height = width * texture.Height / texture.Width;
        node.SizeDelta = new(width, height);
        place.SizeDelta = place.SizeDelta with { Y = height };
        var picture = node.Add<RawPicture>();
        picture.Texture = texture;
        picture.TakesTouches = false;
    }

    void Rule()
    {
        var node = Block("Rule");
        node.SizeDelta = new(0, 16);
        node.Add<PageRule>();
    }

    void Space(float height) => Block("Space").SizeDelta = new(0, height);

    Node Block(string name) => Across(new(name), column, 0, 0);

    /// <summary>As wide as its parent but for the edges, hanging from its top.</summary>
    static Node Across(Node node, Node parent, float left, float right)
    {
        node.SetParent(parent);
        node.AnchorMin = new(0, 1);
        node.AnchorMax = Vector2.One;
        node.Pivot = new(.5f, 1);
        node.SizeDelta = new(-left - right, 0);
        node.AnchoredPosition = new((left - right) / 2, 0);
        return node;
    }

    PageLine Write(Node node, PageText text, int heading = 0)
    {
        var line = node.Add<PageLine>();
        line.Value = text.Value;
        line.Links = text.Links;
        line.Follow = follow;
        line.TakesTouches = text.Links.Length > 0;
        line.FontSize = PageLook.SizeOf(heading);
        line.Weight = heading == 0 ? 500 : 700;
        line.Line = PageLook.SizeOf(heading) * 1.45f;
        line.Color = heading == 0 ? PageLook.Ink : PageLook.Head;
        line.Wrap = true;
        line.Align = TextAlign.Left | TextAlign.Top;
        node.Add<SizeFitter>();
        return line;
    }
}
