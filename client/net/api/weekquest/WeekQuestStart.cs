/*
 * Sends weekQuest/start as a WeekQuestPayment, so it spends and can be refused for an outdated
 * map; only save data comes back.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins an order.</summary>
public class WeekQuestStart : WeekQuestPayment<WeekQuestStartRequest, WeekQuestStart.ResponseData>
{
    public override string ApiPath => "weekQuest/start";

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestSave week_quest_save = new();
    }
}
