using System.Text.Json.Nodes;
using Engine;
using SkiaSharp;

namespace Pack;

/// <summary>Single pictures of the content server: icons of items and people, banners with their titles.</summary>
static class PictureRecipes
{
    static readonly (string Column, string Name)[] Languages = [("ja", "Japanese"), ("en", "English"), ("zh", "ChineseTraditional"), ("ko", "Korean")];

    public static IEnumerable<Recipe> All(Source source) => [.. Items(source), .. Faces(), .. Banners(source)];

    static Recipe Picture(string path, int version, string[] sources, Func<SKBitmap> draw) => new($"General_img/{path}.png", version, sources, _ =>
    {
        using var picture = draw();
        using var pixels = picture.PeekPixels();
        using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 6))!;
        return png.ToArray();
    }, 1);

    static SKBitmap Icon(string sprite, int size, int copies = 1) => People.Draw(size, size, canvas =>
    {
        var icon = Assets.Sprite(sprite)!;
        float fit = size / Math.Max(icon.Size.Width, icon.Size.Height) * (copies > 1 ? .72f : .94f), w = icon.Size.Width * fit, h = icon.Size.Height * fit;
        // Several of a thing lie behind each other, the front one lowest.
        for (int i = copies - 1; i >= 0; i--)
        {
            float shift = copies > 1 ? size * (.14f - .14f * i) : 0;
            icon.Draw(canvas, SKRect.Create((size - w) / 2 - shift, (size - h) / 2 + shift, w, h));
        }
    });

    static IEnumerable<Recipe> Items(Source source)
    {
        foreach (var item in source.Table("items/codes.tsv"))
        {
            string sprite = item["sprite"], code = item["code"], file = sprite.StartsWith("items/") ? $"items/icons/{sprite[6..]}.svg" : $"ui/{sprite}.svg";
            yield return Picture("IconItem/icon_item_" + code, 1, [file], () => Icon(sprite, 192));
            yield return Picture($"IconItem/icon_item_{code}_1", 1, [file], () => Icon(sprite, 192, 3));
            yield return Picture("IconItemH/icon_item_H_" + code, 1, [file], () => Icon(sprite, 72));
        }
        int shop = 0;
        foreach (string file in source.Files("items/jobs"))
        {
            string name = "items/jobs/" + Path.GetFileNameWithoutExtension(file);
            yield return Picture($"IconShop/icon_shop_{++shop:00}", 1, [file], () => People.Draw(400, 300, canvas => Assets.Sprite(name)!.Draw(canvas, SKRect.Create(400, 300))));
        }
        foreach (string file in source.Files("items/stamps"))
        {
            string id = Path.GetFileNameWithoutExtension(file);
            yield return Picture("Stamp/" + id, 1, [file], () => Icon("items/stamps/" + id, 320));
        }
        foreach (string file in source.Files("items/photos"))
        {
            string id = Path.GetFileNameWithoutExtension(file);
            yield return Picture("Photo/" + id, 1, [file], () => People.Draw(800, 600, canvas => Assets.Sprite("items/photos/" + id)!.Draw(canvas, SKRect.Create(800, 600))));
        }
    }

    static IEnumerable<Recipe> Faces()
    {
        for (int i = 1; i <= People.Names.Length; i++)
        {
            int number = i;
            string name = People.Names[i - 1];
            string[] needs = [$"portraits/{name}.svg", "portraits/motions.xml"];
            yield return Picture($"CharaIcon/icon_chara_ch{number:000}", 1, needs, () => People.Face(number, 192));
            yield return Picture($"LittleCharaIcon/icon_chara_little_ch{number:000}", 1, needs, () => People.Face(number, 96, "neutral"));
            yield return Picture($"Touch/icon_chara/icon_chara_m_ch{number:000}", 1, needs, () => People.Face(number, 160, "laugh"));
            yield return Picture($"Touch/icon_chara/icon_chara_m2_ch{number:000}", 1, needs, () => People.Face(number, 160, "proud"));
            yield return Picture($"Zevevida/Profile/profile_ch{number:000}_1", 1, needs, () => Portrait("portraits/" + name, 700, 700, 1.3f, 520));
            yield return Picture($"Zevevida/Profile/profile_ch{number:000}_2", 1, needs, () => Portrait("portraits/" + name, 700, 900, .74f, 300));
        }
        foreach (var (number, costume, drawing) in People.Costumes)
            yield return Picture($"Zevevida/Costume/ch{number:000}/icon_costume_ch{number:000}{costume:0000}", 1, [drawing + ".svg", "portraits/motions.xml"], () => Portrait(drawing, 240, 320, .27f, 108));
        yield return Picture("LittleCharaIcon/icon_chara_little_group", 1, ["ui/icons/app-friends.svg"], () => Icon("icons/app-friends", 96));
        yield return Picture("LittleCharaIcon/icon_chara_little_other", 1, ["ui/icons/app-mail.svg"], () => Icon("icons/app-mail", 96));
        yield return Picture("CharaIcon/icon_chara_myself001", 1, ["ui/icons/app-quest.svg"], () => Icon("icons/app-quest", 192));
    }

    static SKBitmap Portrait(string drawing, int width, int height, float scale, float head) =>
        People.Draw(width, height, canvas => People.Draw(canvas, drawing, "smile", new(width / 2f, head), scale));

    /// <summary>Fortune boards and events: their people before a place, with the title in the player's language.</summary>
    static IEnumerable<Recipe> Banners(Source source)
    {
        var names = JsonNode.Parse(source.Text("names.json"))!;
        string[] places = source.Files("backgrounds", "*.svg").Select(f => Path.GetFileNameWithoutExtension(f)).Where(n => n != "map").ToArray();
        foreach (var (kind, path) in new[] { ("fortune_boards", "GachaBanner/Banner_Gacha_L"), ("events", "EventBanner/Banner_Event") })
            foreach (var (board, i) in names[kind]!.AsArray().Select((board, i) => (board, i)))
            {
                string id = (string)board!["id"]!;
                string place = kind == "fortune_boards" ? "fortune" : places[CardRecipes.Seed(id) % places.Length];
                // Another three each time.
                int[] cast = [i % 7 + 1, (i + 3) % 7 + 1, (i + 5) % 7 + 1];
                // A board that names somebody shows this person alone.
                int own = Array.FindIndex(People.Names, n => id.Contains(n));
                if (own >= 0) cast = [own + 1];
                string[] needs = ["names.json", $"backgrounds/{place}.svg", .. cast.Select(n => $"outfits/{People.Names[n - 1]}_stage.svg"), "portraits/motions.xml"];
                foreach (var (column, language) in Languages)
                {
                    string title = (string)board["name"]![column]!, text = (string)board["text"]![column]!;
                    yield return Picture($"{path}_{id}_{language}", 2, needs, () => Banner(place, cast, title, text, column, 960, 480));
                    if (kind != "fortune_boards") continue;
                    yield return Picture($"GachaBanner/Banner_Pickup_{id}_{language}", 2, needs, () => Banner(place, cast, title, "", column, 720, 240));
                    yield return Picture($"GachaBanner/Banner_CharaGachaModal_{id}_{language}", 2, needs, () => Banner(place, cast, title, text, column, 720, 320));
                    yield return Picture($"GachaBannerLogo/Banner_Logo_L_{id}_{language}", 1, ["names.json"], () => People.Draw(560, 120, canvas => Title(canvas, title, column, 20, 78, 44, 520)));
                }
            }
    }

    static SKBitmap Banner(string place, int[] cast, string title, string text, string language, int width, int height) => People.Draw(width, height, canvas =>
    {
        var back = Assets.Sprite("backgrounds/" + place)!;
        float zoom = Math.Max(width / back.Size.Width, height / back.Size.Height) * 1.1f;
        back.Draw(canvas, SKRect.Create((width - back.Size.Width * zoom) / 2, (height - back.Size.Height * zoom) * .6f, back.Size.Width * zoom, back.Size.Height * zoom));
        for (int i = cast.Length - 1; i >= 0; i--)
            People.Draw(canvas, $"outfits/{People.Names[cast[i] - 1]}_stage", i == 0 ? "laugh" : "smile", new(width * (cast.Length == 1 ? .78f : .68f + .14f * i), height * (i == 0 ? .66f : .58f)), height / 700f * (i == 0 ? 1.05f : .9f));
        // Words stand on a fall-off of plum, never on bright sky.
        using var shade = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 0), new(width * .62f, 0), [new SKColor(0xE61A0F38), new SKColor(0x001A0F38)], SKShaderTileMode.Clamp) };
        canvas.DrawRect(0, 0, width, height, shade);
        float size = height * (text == "" ? .2f : .125f);
        Title(canvas, title, language, width * .045f, height * .46f, size, width * .46f);
        if (text != "") Words(canvas, text, language, width * .047f, height * .46f + size * .95f, size * .46f, width * .46f, SKColor.Parse("#FBF5EA"), 500);
    });

    static void Title(SKCanvas canvas, string text, string language, float x, float y, float size, float width) =>
        Words(canvas, text, language, x, y, size, width, SKColor.Parse("#F2B65A"), 800);

    public static void Words(SKCanvas canvas, string text, string language, float x, float y, float size, float width, SKColor colour, int weight, SKTextAlign align = SKTextAlign.Left)
    {
        string family = language switch { "en" => "Inter", "ja" => "Noto Sans CJK JP", "zh" => "Noto Sans CJK TC", _ => "Noto Sans CJK KR" };
        using var face = SKTypeface.FromFamilyName(family, weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        using var font = new SKFont(face, size) { Subpixel = true };
        float wide = font.MeasureText(text);
        if (wide > width) font.Size = size * width / wide;
        using var shadow = new SKPaint { IsAntialias = true, Color = new SKColor(0xFF120A24).WithAlpha((byte)(colour.Alpha * .7f)), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4) };
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        canvas.DrawText(text, x, y + 3, align, font, shadow);
        canvas.DrawText(text, x, y, align, font, paint);
    }
}
