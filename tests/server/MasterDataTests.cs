namespace Tests.Server;

using System.Net;
using System.Net.Http.Headers;
using System.Text.Json.Nodes;
using KITRA.Network;
using Shouldly;
using Xunit;

public sealed class MasterDataTests : ServerTests
{
    static Dictionary<string, string> Pages(JsonObject info) =>
        info["meta"]!["list"]!
            .AsArray()
            .SelectMany(table =>
                table!["page"]!.AsArray().Select(page => ($"{table["key"]}/{page!["sec"]}", (string)page["hash"]!))
            )
            .ToDictionary();

    [Fact]
    public async Task A_changed_row_changes_one_page_and_tells_running_clients()
    {
        using var client = Client();
        client.CdnVersion = (string)(await client.Login())["cdn_version"]!;
        var before = Pages(await client.Get("meta/getInfo?language_id=2&_v=0"));
        before.Keys.Select(page => page.Split('/')[0]).Distinct().Count().ShouldBe(50);
        var whole = await client.Get("cdn/getData?language_id=2&_v=0");
        whole["master_quest"]!["list"]!.AsArray().Count.ShouldBe(2);

        var file = Path.Combine(Options.TablesFolder!, "master_quest.json");
        var table = JsonNode.Parse(await File.ReadAllTextAsync(file))!;
        table["list"]![1]!["quest_name"] = new JsonObject(
            Language.All.Select(language =>
                KeyValuePair.Create(language.Code, (JsonNode?)(language.Code == "en" ? "Fair" : "市"))
            )
        );
        await File.WriteAllTextAsync(file, table.ToJsonString());
        await Restart();
        client.Retarget(Host.BaseUrl);

        var after = Pages(await client.Get("meta/getInfo?language_id=2&_v=0"));
        after.Keys.Where(page => after[page] != before[page]).ShouldBe(["master_quest/2"]);
        var page = (await client.Get($"cdn/getData?language_id=2&key=master_quest&_v=0&hash={after["master_quest/2"]}&sec=2"))[
            "master_quest"
        ]!;
        ((string)page["list"]!.AsArray().Single()!["quest_name"]!).ShouldBe("Fair");
        ((int)page["meta_hash"]!["hash"]![0]!["sec"]!).ShouldBe(2);

        var answer = await client.Send("user/getConfig");
        PlainClient.Status(answer).ShouldBe(-8);
        client.CdnVersion = (string)answer["cdn_version"]!;
        await client.Do("user/getConfig");
    }

    [Fact]
    public async Task Files_are_given_out_in_ranges_and_only_when_new()
    {
        await File.WriteAllTextAsync(Path.Combine(Folder, "content", "film.mp4"), "0123456789");
        using var http = new HttpClient { BaseAddress = new Uri(Host.BaseUrl) };
        using var rest = new HttpRequestMessage(HttpMethod.Get, "content/film.mp4?_v=1&hash=x")
        {
            Headers = { Range = new RangeHeaderValue(6, null) },
        };
        using var part = await http.SendAsync(rest);
        part.StatusCode.ShouldBe(HttpStatusCode.PartialContent);
        (await part.Content.ReadAsStringAsync()).ShouldBe("6789");
        using var known = new HttpRequestMessage(HttpMethod.Get, "content/film.mp4")
        {
            Headers = { IfNoneMatch = { part.Headers.ETag! } },
        };
        (await http.SendAsync(known)).StatusCode.ShouldBe(HttpStatusCode.NotModified);
        (await http.GetAsync("content/%2e%2e/data/server.db")).StatusCode.ShouldBe(HttpStatusCode.NotFound);
    }
}
