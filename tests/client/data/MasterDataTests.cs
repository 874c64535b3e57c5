namespace Tests.Client;

using System.Text.Json.Nodes;
using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using Shouldly;
using Xunit;

/// <summary>Master data on its way from the server's files to the client's, with all that can happen to them.</summary>
public class MasterDataTests : ClientStage
{
    string SetFile => Path.Combine(Persistent, Crypt.MD5.Hash("metadata"), "m2");

    static MetaGetData.ResponseData Master => ResponseCache.MetaGetData!;

    void Settle()
    {
        for (var i = 0; i < 3000 && Background.Pending > 0; i++)
            FrameLoop.Run(1);
    }

    async Task Edit(string table, Action<JsonArray> change)
    {
        await RestartServer(() =>
        {
            var path = Path.Combine(Tables, $"master_{table}.json");
            var json = JsonNode.Parse(File.ReadAllText(path))!;
            change(json["list"]!.AsArray());
            File.WriteAllText(path, json.ToJsonString());
        });
    }

    /// <summary>How many master-data answers of each kind the client has asked for since.</summary>
    string[] Lines() =>
        [
            .. Logged
                .Where(x => x.Contains("Finish api=meta") || x.Contains("Finish api=cdn"))
                .Select(x => x.Split('=')[1].TrimEnd('_')[..11]),
        ];

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        LogIn();
        Settle();
    }

    void Restart()
    {
        Settle();
        Logged.Clear();
        StartClient();
        LogIn();
        Settle();
    }

    [Fact]
    public void An_unchanged_set_comes_from_the_disk_without_a_call()
    {
        Lines().ShouldBe(["meta/getInf", "cdn/getData"]);
        Restart();
        Lines().ShouldBeEmpty();
        Master.GetItem(1)!.title.ShouldBe("Item 1");
    }

    [Fact]
    public async Task Only_the_changed_section_is_fetched()
    {
        await Edit("quest", rows => rows[1]!["quest_name"] = "new");
        Restart();
        Lines().ShouldBe(["meta/getInf", "cdn/getData"]);
        Send(new UserGetConfig()).post_data.log_text.ShouldContain("key=master_quest&");
        Master.GetQuest(9)!.quest_name.ShouldBe("new");
        // The merged section stands last; the main quest is still the one of the tutorials.
        MasterQuestDataManager.GetOpeningPartID().ShouldBe([101, 102]);

        Restart();
        Lines().ShouldBeEmpty();
        Master.GetQuest(9)!.quest_name.ShouldBe("new");
    }

    [Fact]
    public async Task A_section_that_has_gone_is_dropped()
    {
        await Edit("quest", rows => rows.RemoveAt(1));
        Restart();
        (Master.GetQuest(9), Master.GetQuest(1)!.quest_code).ShouldBe((null, "001"));
    }

    [Fact]
    public async Task A_call_made_with_old_data_ends_once_the_new_is_here()
    {
        await Edit("item", rows => rows[0]!["title"] = "new");
        var api = Send(new InfoGetHomeData());
        api.response_data.api_status.Is(AppStatus.MetaMismatch).ShouldBeTrue();
        (api.Status, Master.GetItem(1)!.title, MetaDataManager.IsLoadNow).ShouldBe((Status.Success, "new", false));
        Send(new InfoGetHomeData()).response_data.api_status.Is(AppStatus.Success).ShouldBeTrue();
    }

    [Fact]
    public async Task After_a_visit_to_another_server_the_tables_at_home_count_again()
    {
        await Edit("item", rows => rows[0]!["title"] = "here");
        Restart();
        var home = MetaDataManager.CdnVersion;
        await Edit("item", rows => rows[0]!["title"] = "there");
        Restart();
        Master.GetItem(1)!.title.ShouldBe("there");
        await Edit("item", rows => rows[0]!["title"] = "here");
        Restart();
        (Master.GetItem(1)!.title, MetaDataManager.CdnVersion).ShouldBe(("here", home));
    }

    [Fact]
    public void A_server_s_tables_count_only_there_whatever_version_it_names()
    {
        Settle();
        Logged.Clear();
        StartClient();
        Platform.Account.Server = "http://friend:8080";
        LogIn();
        Settle();
        Lines().ShouldBe(["meta/getInf", "cdn/getData"]);
        Restart();
        Lines().ShouldBeEmpty();
    }

    [Fact]
    public void A_damaged_file_is_kept_aside_and_all_is_fetched_again()
    {
        File.WriteAllBytes(SetFile, [1, 2, 3]);
        Restart();
        Master.GetItem(1)!.title.ShouldBe("Item 1");
        File.Exists(SetFile + ".broken").ShouldBeTrue();
        Restart();
        Lines().ShouldBeEmpty();
    }

    [Fact]
    public void A_file_that_another_program_holds_does_not_stop_the_start()
    {
        using (new FileStream(SetFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Restart();
        Master.GetItem(1)!.title.ShouldBe("Item 1");
    }

    [Theory, InlineData("cdn/getData", "garbage"), InlineData("cdn/getData", "cut"), InlineData("meta/getInfo", "error")]
    public async Task When_the_content_server_fails_the_other_one_helps(string path, string fault)
    {
        File.Delete(SetFile);
        await Order(new { fault, path });
        Restart();
        Master.GetItem(1)!.title.ShouldBe("Item 1");
        Dialogs.Opened.ShouldBeEmpty();
    }

    [Fact]
    public async Task An_answer_without_tables_is_asked_for_again()
    {
        File.Delete(SetFile);
        foreach (var path in new[] { "cdn/getData", "meta/getData" })
            await Order(new { status = (int)AppStatus.Success, path });
        Restart();
        Master.GetItem(1)!.title.ShouldBe("Item 1");
    }

    [Fact]
    public void Merging_replaces_exactly_the_named_sections()
    {
        static MasterScenario Table(int[] hashes, params (int Sec, int Id)[] rows) =>
            new()
            {
                list = [.. rows.Select(x => new MasterScenario.List { sec = x.Sec, scenario_id = x.Id })],
                meta_hash = { hash = [.. hashes.Select(x => new MetaHash.Hash { sec = x })] },
            };
        var kept = Table([], (1, 1), (3, 2), (3, 3), (5, 4));
        kept.Merge(Table([3], (3, 7), (3, 8)));
        kept.list!.Select(x => x.scenario_id).ShouldBe([1, 4, 7, 8]);
        kept.Merge(Table([0], (1, 9)));
        kept.list!.Select(x => x.scenario_id).ShouldBe([9]);
        Should.Throw<InvalidDataException>(() => kept.Merge(new MasterScenario { meta_hash = { hash = [new() { sec = 1 }] } }));
        kept.list!.Length.ShouldBe(1);
    }
}
