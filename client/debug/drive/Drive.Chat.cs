namespace KITRA.Debug;

using KITRA.Adv.Data;
using KITRA.Network.Api;

public sealed partial class Drive
{
    /// <summary>Leaves a chat on the server as if so many bubbles had been posted before its next row.</summary>
    static IEnumerator Backlog(int scenarioId, int bubbles)
    {
        const string words =
            "One more thing about the rehearsal, and then I promise to stop writing to you until the curtain is up.";
        var log = new ChatData.Data { executeCommandId = 3 };
        for (var i = 0; i < bubbles; i++)
        {
            var bubble = $"{i + 1}. {words[..(10 + i * 37 % (words.Length - 10))]}";
            // A log holds each text in all four languages.
            log.AddMessage(i % 3 == 0 ? 0 : 1, "", string.Join('@', Enumerable.Repeat(bubble, 4)));
        }
        var call = new ScenarioBreak
        {
            post_data =
            {
                scenario_id = scenarioId,
                progress = log.executeCommandId,
                scenario_value = [Adv.ScenarioValueFactory.ScenarioBreakChatData(log)],
            },
        };
        yield return call.Send(async: false);
        if (call.Status != Status.Success)
            throw new DriveException($"the server keeps no record of chat {scenarioId}");
    }
}
