namespace Tests.Content;

using System.Text.Json.Nodes;
using Pack;
using Pack.Tables;
using Shouldly;
using Xunit;
using Language = KITRA.Network.Language;

/// <summary>Whatever the tables name has the pictures that the screens ask for.</summary>
public sealed class PicturesTests
{
    static readonly string content = Path.Combine(Source.FindRoot(), "content");
    static readonly SortedDictionary<string, string> tables = new Book(new(content)).Texts();
    static readonly HashSet<string> made = [.. Recipes.All(new(content)).Select(recipe => recipe.File)];

    [Theory]
    [InlineData("item", "item_code", "IconItem/icon_item_{0}", "IconItem/icon_item_{0}_1", "IconItemH/icon_item_H_{0}")]
    [InlineData(
        "character",
        "no",
        "CharaIcon/icon_chara_ch{0:000}",
        "LittleCharaIcon/icon_chara_little_ch{0:000}",
        "Zevevida/Profile/profile_ch{0:000}_1",
        "Zevevida/Profile/profile_ch{0:000}_2"
    )]
    [InlineData("chara_card", "card_code", "bundle:card/{0}")]
    [InlineData("chara_card", "battle_image_no", "bundle:battle/chara/ch{0:0000000}")]
    [InlineData("memory_card", "card_code", "bundle:card/{0}")]
    [InlineData(
        "gacha",
        "gacha_code",
        "GachaBanner/Banner_Gacha_L_{0}_{1}",
        "GachaBannerLogo/Banner_Logo_L_{0}_{1}",
        "GachaBanner/Banner_CharaGachaModal_{0}_{1}"
    )]
    [InlineData("box_gacha", "box_gacha_code", "BoxGacha/BG/{0}_{1}", "BoxGacha/Banner/{0}_{1}", "BoxGacha/Logo/{0}_{1}")]
    [InlineData(
        "event",
        "code",
        "EventBanner/{0}/Banner_EventTop_BG_{0}_{1}",
        "EventBanner/{0}/Banner_EventTop_{0}_{1}",
        "EventBanner/{0}/Banner_EventTop_Logo_{0}_{1}",
        "EventBanner/{0}/EventTop_Header_{0}",
        "AppIcon/Event/{0}"
    )]
    [InlineData("banner", "banner_code", "ShopBanner/Banner_Shop_{0}_{1}")]
    [InlineData("sale", "sale_code", "Sale/BG/{0}_{1}", "AppIcon/Sale/{0}")]
    [InlineData("job", "job_code", "IconShop/icon_shop_{0:00}")]
    [InlineData("order", "order_code", "WeekQuest/icon_order_{0}_L", "WeekQuest/icon_order_sp_{0}_L")]
    [InlineData("movie", "movie_code", "Movie/{0}")]
    [InlineData("frame", "frame_code", "bundle:usericon_frame/{0}")]
    [InlineData("icon", "icon_code", "bundle:usericon/{0}", "bundle:battle/cutin/card/{0}", "bundle:cardstory/cardstory_{0}")]
    public void Everything_has_its_pictures(string table, string column, params string[] pictures)
    {
        var rows = JsonNode.Parse(tables[$"master_{table}.json"])!["list"]!.AsArray();
        rows.ShouldNotBeEmpty();
        // The anniversary and the birthday have no event top.
        var codes = rows.Where(row => row!["yearly"] == null).Select(row => row![column]!.ToString()).Distinct();
        var wanted =
            from code in codes
            from picture in pictures
            from language in Language.All
            let name = string.Format(
                System.Globalization.CultureInfo.InvariantCulture,
                picture,
                int.TryParse(code, out var number) ? number : code,
                language.Name
            )
            select name.StartsWith("bundle:")
                ? $"{Downloads.Platform}/{name[7..].ToLowerInvariant()}"
                : $"General_img/{name}.png";
        wanted.Distinct().Where(file => !made.Contains(file)).ShouldBeEmpty();
    }
}
