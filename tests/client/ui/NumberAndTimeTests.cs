namespace Tests.Client;

using System.Globalization;
using Engine;
using KITRA.App;
using KITRA.Common;
using KITRA.Data;
using KITRA.Network;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>Numbers, dates and times left, as every screen writes them.</summary>
public sealed class NumberAndTimeTests : IDisposable
{
    readonly Stage stage = new();
    readonly CultureInfo culture = CultureInfo.CurrentCulture;
    readonly CultureInfo? defaultCulture = CultureInfo.DefaultThreadCurrentCulture;

    public void Dispose()
    {
        CultureInfo.CurrentCulture = culture;
        CultureInfo.DefaultThreadCurrentCulture = defaultCulture;
        stage.Dispose();
    }

    [Theory]
    [InlineData("de-DE")] // 50.000
    [InlineData("th-TH")] // the year 2570
    public void They_look_the_same_in_every_region(string region)
    {
        CultureInfo.CurrentCulture = new(region);
        PlayerLanguage.UseOneNumberFormat();
        $"{50000:#,0} {1.5f} {new DateTime(2027, 1, 3):yyyy/MM/dd}".ShouldBe("50,000 1.5 2027/01/03");
    }

    [Theory]
    [InlineData(LanguageId.Japanese, "2/3 (水)")]
    [InlineData(LanguageId.English, "Wed 3 Feb")]
    [InlineData(LanguageId.ChineseTraditional, "2/3 週三")]
    [InlineData(LanguageId.Korean, "2/3 (수)")]
    public void A_date_without_its_year_cannot_be_taken_for_another(LanguageId language, string text)
    {
        SaveData.Instance.userData.LanguageId = language;
        TimeText.Weekday(new(2027, 2, 3, 12, 0, 0, DateTimeKind.Local)).ShouldBe(text);
    }

    [Theory]
    [InlineData(48, 2, "2 days left")]
    [InlineData(29.5, 2, "29:30:00 left")]
    [InlineData(29.5, 1, "1 day left")]
    [InlineData(-1, 2, "00:00:00 left")]
    public void A_countdown_shows_days_then_hours(double hours, int leastDays, string text)
    {
        var label = new Node("Label").Add<Text>();
        var end = GameTimer.Now.AddHours(hours).AddSeconds(.9);
        new Countdown(label, end, "SHOP_PRODUCT_LIMIT_TIME", "SHOP_PRODUCT_LIMIT_TIME_OVER", leastDays)
            .Update()
            .ShouldBe(hours > 0);
        label.Value.ShouldBe(text);
    }
}
