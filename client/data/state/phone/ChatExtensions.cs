/*
 * Finds a chat's scenario code by going from collection id to chat to scenario in the master data;
 * null if a step finds nothing.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class ChatExtensions
{
    extension(Chat)
    {
        public static string? GetScenarioCode(int collectionId) =>
            ResponseCache.MetaGetData is { } master && master.GetChat(collectionId) is { } chat
                ? master.GetScenario(chat.scenario_id)?.scenario_code
                : null;
    }
}
