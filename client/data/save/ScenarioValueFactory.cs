namespace KITRA.Adv;

using KITRA.Network.Api;

/// <summary>Wraps a chat's record for the server, and reads it back.</summary>
public static class ScenarioValueFactory
{
    public const string ChatDataKey = "ChatData";

    public static ScenarioEndRequest.ScenarioValue ScenarioEndChatData(Data.ChatData.Data chatData) =>
        new() { key = ChatDataKey, value = Json.Write(chatData) };

    public static ScenarioBreakRequest.ScenarioValue ScenarioBreakChatData(Data.ChatData.Data chatData) =>
        new() { key = ChatDataKey, value = Json.Write(chatData) };

    /// <summary>Null without a record, and for a damaged one: the chat then starts anew.</summary>
    public static Data.ChatData.Data? GetChatData(Network.Response.ScenarioSave.List? scenarioSave)
    {
        if (scenarioSave?.scenario_value?.FirstOrDefault(entry => entry.key == ChatDataKey && entry.value != "") is not { } saved)
            return null;
        try
        {
            return Json.Read<Data.ChatData.Data>(saved.value);
        }
        catch (System.Text.Json.JsonException e)
        {
            Log.Error($"chat record of {scenarioSave.code}", e);
            return null;
        }
    }
}
