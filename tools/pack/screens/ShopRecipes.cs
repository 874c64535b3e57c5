namespace Pack;

using SkiaSharp;

/// <summary>The market stall, its cells and marks, and the pictures of the goods.</summary>
static class ShopRecipes
{
    const string Slices = "shop/parts.json",
        Market = "backgrounds/market.svg";

    public static IEnumerable<Recipe> All(Source source)
    {
        var goods = source.Files("shop/goods", "*.svg");
        var stall = source.Files("shop/stall", "*.svg");
        string[] parts = [.. source.Files("shop/parts", "*.svg"), "shop/goods/gems-3-pouch.svg"];
        yield return Recipe.Package("shop", 1, [.. parts, .. stall, Slices, Market], (package, from) =>
        {
            using var slices = from.Json(Slices);
            UiRecipes.Pictures(package, from, "shop", parts, 2, slices.RootElement);
            var scenery = new Atlas("shop/stall");
            foreach (var file in stall)
                AddWhole(scenery, Path.GetFileNameWithoutExtension(file), from.Drawing(file).Draw(1));
            AddWhole(scenery, "market", MarketView(from.Drawing(Market)));
            scenery.Save(package);
        });
        foreach (var file in goods)
            yield return Picture.Recipe("IconItem/" + Path.GetFileNameWithoutExtension(file), 1, [file], () =>
                source.Drawing(file).Draw(1.5f).Pixels
            );
        // The client asks for this one for a large pack that has no picture of its own.
        const string crate = "shop/goods/gems-5-crate.svg";
        yield return Picture.Recipe("IconItem/icon_item_gem_2", 1, [crate], () => source.Drawing(crate).Draw(1).Pixels);
    }

    static void AddWhole(Atlas atlas, string name, Drawing drawing)
    {
        var size = new SKSize(drawing.Pixels.Width, drawing.Pixels.Height);
        atlas.Add("shop/" + name, drawing, size, SKRect.Create(size), default);
    }

    /// <summary>The square behind the shopkeeper, a little out of focus.</summary>
    static Drawing MarketView(Svg market)
    {
        using var square = market.Draw(.7f, "sky", "far", "mid", "near", "light").Pixels;
        using var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(2.5f, 2.5f, SKShaderTileMode.Clamp) };
        return new(People.Draw(520, 440, canvas => canvas.DrawBitmap(square, -350, -70, SKSamplingOptions.Default, blur)), 0, 0);
    }
}
