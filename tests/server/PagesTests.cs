namespace Tests.Server;

using Shouldly;
using Xunit;

public sealed class PagesTests : ServerTests
{
    [Theory]
    [InlineData("page/a.html", "ko", "ko")]
    [InlineData("page/a.html", "xx, ja;q=0.8, en;q=0.5", "ja")]
    [InlineData("page/a.html", "zh-TW", "zh")]
    [InlineData("page/a.html", "", "en")]
    [InlineData("page/a.html?lang=ja", "ko", "ja")]
    [InlineData("page/a.html?lang=../data", "ko", "ko")]
    [InlineData("page/b.css", "ko", "style")]
    [InlineData("page/none.html", "ko", "404")]
    public async Task Each_reader_gets_a_page_in_their_language(string page, string accepted, string answer)
    {
        foreach (var language in new[] { "ja", "en", "zh", "ko" })
        {
            Directory.CreateDirectory(Path.Combine(Folder, "content", "page", language));
            File.WriteAllText(Path.Combine(Folder, "content", "page", language, "a.html"), language);
        }
        File.WriteAllText(Path.Combine(Folder, "content", "page", "b.css"), "style");
        using var http = new HttpClient();
        using var request = new HttpRequestMessage(HttpMethod.Get, $"{Host.BaseUrl}content/{page}");
        if (accepted != "")
            request.Headers.Add("Accept-Language", accepted);
        using var got = await http.SendAsync(request, TestContext.Current.CancellationToken);
        (
            got.IsSuccessStatusCode
                ? await got.Content.ReadAsStringAsync(TestContext.Current.CancellationToken)
                : ((int)got.StatusCode).ToString()
        ).ShouldBe(answer);
    }
}
