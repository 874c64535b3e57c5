using System.Text;
using System.Text.Json;
using KITRA.Network;
using KITRA.Network.Api;
using Shouldly;
using Xunit;

namespace Tests.Client;

/// <summary>Client and server were written apart; here they must mean the same names.</summary>
public class ContractTests : ClientStage
{
    protected override string Profile => "played";

    [Fact]
    public void Every_call_has_its_answer_and_every_name_in_it_is_known()
    {
        LogIn();
        var calls = typeof(KITRA.Network.Api.Base).Assembly.GetTypes()
            .Where(type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(KITRA.Network.Api.Base)))
            .Where(type => type != typeof(UserLogin) && type != typeof(UserConnectPf) && type != typeof(UserDeleteUser) && type != typeof(UserDisconnectPf))
            .Select(type => (KITRA.Network.Api.Base)Activator.CreateInstance(type)!).ToList();
        calls.Count.ShouldBe(146);
        calls.AddRange(
            new QuestStartPart { post_data = { part_id = 102 } },
            new QuestStartBattle { post_data = { part_id = 102, team_no = 1 } },
            new QuestEndBattle { post_data = { part_id = 102, result_type = 1, star = 3, score = 300 } },
            new QuestEndPart { post_data = { part_id = 102 } },
            new QuestGetBattleInfo { post_data = { part_id = 103 } },
            new GachaBuy { post_data = { mode_id = 12 } },
            new CardGet { post_data = { page_no = 1 } },
            new CardUpLv { post_data = { card_id = 1001, lv_count = 1 } },
            new CardGetTree { post_data = { card_id = 1001 } },
            new CardGetExceed { post_data = { card_id = 1001 } },
            new CardGetLvInfo { post_data = { card_id = 1001 } },
            new ScenarioStart { post_data = { scenario = [new() { scenario_id = 31 }] } },
            new ScenarioEnd { post_data = { scenario_id = 31 } },
            new InfoGetTargetAccess { post_data = { card_id = 1001 } },
            new InfoSetJob { post_data = { job_id = 1, character = [new() { character_id = 1 }] } },
            new WeekQuestStart { post_data = { week_quest_id = 1 } },
            new WeekQuestEnd { post_data = { week_quest_id = 1, success_count = 1 } },
            new RankingGetList { post_data = { event_id = 9, ranking_no = 1 } },
            new EventGetRevivalDetail { post_data = { event_id = 9 } },
            new GachaGetBoxList { post_data = { event_id = 9 } });

        var unknown = new SortedSet<string>();
        foreach (var api in calls)
        {
            api.IsNoRetry = true;
            api.IsSkipMaintenanceAndAppUpdate = true;
            Run(Until(api, send: true));
            api.Status.ShouldBeOneOf([Status.Success, Status.ApiError], api.ApiPath);
            using var json = JsonDocument.Parse(Encoding.UTF8.GetString(Crypt.TripleDES.Decrypt(NetworkManager.ApiTripleDesKey, api.RawDatas!)));
            FindUnknown(json.RootElement, api.Response!.GetType(), api.ApiPath, unknown);
        }
        // The server adds rows that changed to every answer; where the call has no place for them they are not needed.
        unknown.RemoveWhere(name => name.Split('.') is [_, "item" or "fragment" or "character" or "chara_card" or "memory_card" or "collection"]);
        unknown.ShouldBeEmpty();
        Dialogs.Opened.ShouldBeEmpty();
    }

    static void FindUnknown(JsonElement json, Type type, string path, SortedSet<string> unknown)
    {
        if (json.ValueKind == JsonValueKind.Array)
            foreach (var row in json.EnumerateArray()) FindUnknown(row, type.GetElementType()!, path, unknown);
        if (json.ValueKind != JsonValueKind.Object) return;
        foreach (var value in json.EnumerateObject())
            if (type.GetField(value.Name) is { } field) FindUnknown(value.Value, field.FieldType, $"{path}.{value.Name}", unknown);
            else unknown.Add($"{path}.{value.Name}");
    }
}
