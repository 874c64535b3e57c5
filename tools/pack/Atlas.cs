namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Lays many pictures into few textures; those larger than a page get one of their own.</summary>
sealed class Atlas(string name, int side = 2048)
{
    // Clear pixels between neighbours, so that smoothing and mipmaps mix nothing foreign in.
    const int Gap = 4;

    /// <summary>In pixels: pictures from this size on get a texture of their own. The engine then leaves out their empty areas, and loads them only where they are shown.</summary>
    int LeastAlone { get; init; } = int.MaxValue;

    /// <summary>All lies in one texture, of the shape that wastes least.</summary>
    public bool IsOnePage { get; init; }

    readonly List<Item> items = [];

    sealed record Item(string Name, Drawing Drawing, SKSize Size, SKRect Box, Edges Slice)
    {
        public int Page,
            X,
            Y;
    }

    /// <summary>Adds a picture; <paramref name="size"/>, <paramref name="box"/> and <paramref name="slice"/> go into its sprite.</summary>
    public void Add(string sprite, Drawing drawing, SKSize size, SKRect box, Edges slice = default) =>
        items.Add(new(sprite, drawing, size, box, slice));

    /// <summary>Every part keeps the size of its whole drawing, so that parts laid over each other fit.</summary>
    public static void SaveParts(PackageWriter package, string group, float scale, IEnumerable<(string Name, Svg Svg)> parts)
    {
        var atlas = new Atlas(group) { LeastAlone = 256 * 256 };
        foreach (
            var (name, size, drawing) in parts
                .AsParallel()
                .AsOrdered()
                .Select(part => (part.Name, part.Svg.Size, part.Svg.Draw(scale)))
        )
        {
            var trimmed = drawing.Trim() ?? drawing;
            var box = SKRect.Create(
                trimmed.X / scale,
                trimmed.Y / scale,
                trimmed.Pixels.Width / scale,
                trimmed.Pixels.Height / scale
            );
            atlas.Add($"{group}/{name}", trimmed, size, box);
        }
        atlas.Save(package);
    }

    /// <summary>A place out of focus. It is blurred, as a tiny picture shown large would show its pixels.</summary>
    public static void SaveSoft(PackageWriter package, string group, string name, Svg place)
    {
        using var sharp = place.Draw(.25f).Pixels;
        var soft = People.Draw(sharp.Width, sharp.Height, canvas =>
        {
            using var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(3, 3, SKShaderTileMode.Clamp) };
            canvas.DrawBitmap(sharp, 0, 0, SKSamplingOptions.Default, blur);
        });
        var atlas = new Atlas(group);
        atlas.Add($"{group}/{name}", new(soft, 0, 0), place.Size, SKRect.Create(place.Size));
        atlas.Save(package);
    }

    public void Save(PackageWriter package)
    {
        var pages = IsOnePage ? PlaceOnOnePage() : Place(side, side);
        for (var i = 0; i < pages.Count; i++)
        {
            var texture = $"{name}/{i}";
            using var page = new SKBitmap(Svg.Info(pages[i].Width, pages[i].Height));
            page.Erase(SKColors.Transparent);
            using (var canvas = new SKCanvas(page))
            using (var copy = new SKPaint { BlendMode = SKBlendMode.Src })
                foreach (var item in items.Where(n => n.Page == i))
                {
                    canvas.DrawBitmap(item.Drawing.Pixels, item.X, item.Y, SKSamplingOptions.Default, copy);
                    var source = SKRectI.Create(item.X, item.Y, item.Drawing.Pixels.Width, item.Drawing.Pixels.Height);
                    package.AddSprite(item.Name, texture, source, item.Size, item.Box, item.Slice);
                }
            package.AddTexture(texture, page.Width, page.Height, PackageWriter.Pack(page));
        }
    }

    List<SKSizeI> PlaceOnOnePage()
    {
        const int Longest = 4096;
        var width = Enumerable
            .Range(8, 25)
            .Select(i => (Width: i * 128, Pages: Place(i * 128, Longest)))
            .Where(attempt => attempt.Pages.Count == 1)
            .MinBy(attempt => attempt.Pages[0].Width * attempt.Pages[0].Height)
            .Width;
        return Place(width, Longest);
    }

    List<SKSizeI> Place(int width, int height)
    {
        var pages = new List<SKSizeI>();
        Skyline? line = null;
        var page = -1;
        foreach (var item in items.OrderByDescending(i => i.Drawing.Pixels.Height).ThenBy(i => i.Name, StringComparer.Ordinal))
        {
            int w = item.Drawing.Pixels.Width,
                h = item.Drawing.Pixels.Height;
            if (w > width || h > height || w * h >= LeastAlone)
            {
                item.Page = pages.Count;
                pages.Add(new(w, h));
                continue;
            }
            var place = line?.Place(w, h);
            if (place == null)
            {
                line = new(width, height, Gap);
                page = pages.Count;
                pages.Add(default);
                place = line.Place(w, h);
            }
            item.Page = page;
            item.X = place!.Value.X;
            item.Y = place.Value.Y;
            pages[page] = new(line!.UsedWidth, line.UsedHeight);
        }
        return pages;
    }
}
