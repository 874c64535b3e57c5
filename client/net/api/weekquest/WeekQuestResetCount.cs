/*
 * Sends weekQuest/resetCount as a WeekQuestPayment and receives a new map and the item data.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys weekly AP.</summary>
public class WeekQuestResetCount : WeekQuestPayment<WeekQuestResetCountRequest, WeekQuestResetCount.ResponseData>
{
    public override string ApiPath => "weekQuest/resetCount";

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        // The answer brings a map, as in WeekQuestGetList, so the manager's time is renewed here
        // too; on failure the old one stays.
        if (status == Status.Success)
            WeekQuestMapDataManager.Set(response_data.server_time);
    }

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestMap week_quest_map = new();
        public Item item = new();
    }
}
