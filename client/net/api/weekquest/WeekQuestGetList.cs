/*
 * Sends weekQuest/getList and, once it succeeds, gives the answer's server time to
 * WeekQuestMapDataManager.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the map of the weekly quests.</summary>
public class WeekQuestGetList : Base<WeekQuestGetListRequest, WeekQuestGetList.ResponseData>
{
    public override string ApiPath => "weekQuest/getList";

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        // A failed call leaves the manager's time as it was. WeekQuestPayment.RefusedText asks the
        // same manager whether the map is outdated.
        if (status == Status.Success)
            WeekQuestMapDataManager.Set(response_data.server_time);
    }

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestMap week_quest_map = new();
    }
}
