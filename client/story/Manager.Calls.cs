namespace KITRA.Adv;

using KITRA.Network.Api;

public static partial class Manager
{
    /// <summary>Null for a code that the master data lacks; no call is sent for such a story.</summary>
    internal static int? ScenarioIdOf(string code) => ResponseCache.MetaGetData?.GetScenarioByScenarioCode(code)?.scenario_id;

    /// <summary>Sends the call and ends at once; the callback runs when it has ended, however it did.</summary>
    public static IEnumerator ScenarioStartApi(string scenarioCode, Action? callback, bool bAsync, string prevChatScenarioCode)
    {
        if (ScenarioIdOf(scenarioCode) is not { } id)
            yield break;
        int[] ids = ScenarioIdOf(prevChatScenarioCode) is { } previous ? [id, previous] : [id];
        var call = new ScenarioStart();
        call.post_data.scenario = [.. ids.Select(each => new ScenarioStartRequest.Scenario { scenario_id = each })];
        call.OnRequestFinish = _ =>
        {
            ScenarioSaveDataManager.Set(call.response_data.scenario_save);
            callback?.Invoke();
        };
        call.Send(bAsync);
    }

    public static IEnumerator ScenarioEndApi(string scenarioCode, ScenarioEndRequest post)
    {
        if (ScenarioIdOf(scenarioCode) is not { } id)
            yield break;
        post.scenario_id = id;
        yield return new ScenarioEnd { post_data = post }.Send(async: true);
    }

    public static IEnumerator ScenarioBreakApi(string scenarioCode, ScenarioBreakRequest post)
    {
        if (ScenarioIdOf(scenarioCode) is not { } id)
            yield break;
        post.scenario_id = id;
        yield return new ScenarioBreak { post_data = post }.Send(async: false);
    }
}
