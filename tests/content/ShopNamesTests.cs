namespace Tests.Content;

using System.Text.Json.Nodes;
using KITRA.Network;
using Pack;
using Pack.Tables;
using Shouldly;
using Xunit;

public sealed class ShopNamesTests
{
    /// <summary>Lists of where to find things lead to a tab of the shop, so they call it by the tab's name.</summary>
    [Theory]
    [InlineData(ShopType.RurerEdev, "SHOP_TAB_RUREREDEV")]
    [InlineData(ShopType.Item, "SHOP_TAB_ITEM")]
    [InlineData(ShopType.Exchange, "SHOP_TAB_EXCHANGE")]
    [InlineData(ShopType.Special, "SHOP_TAB_SPECIAL")]
    [InlineData(ShopType.Vip, "SHOP_TAB_VIP")]
    public void A_shop_is_named_as_its_tab(ShopType type, string tab)
    {
        var content = Path.Combine(Source.FindRoot(), "content");
        var lines = File.ReadLines(Path.Combine(content, "texts", "shop.tsv")).Select(line => line.Split('\t')).ToList();
        var shops = JsonNode.Parse(new Book(new(content)).Texts()["master_shop.json"])!["list"]!.AsArray();
        var title = shops.Single(shop => (int)shop!["shop_type"]! == (int)type)!["shop_title"]!;
        foreach (var language in Language.All)
            ((string)title[language.Code]!).ShouldContain(lines.Find(line => line[0] == tab)![lines[0].IndexOf(language.Code)]);
    }
}
