/*
 * Sends weekQuest/end and receives the result along with the map, the save data and the item and
 * fragment blocks. It derives from Base directly, so it has none of WeekQuestPayment's handling of
 * an outdated map.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports how an order went.</summary>
public class WeekQuestEnd : Base<WeekQuestEndRequest, WeekQuestEnd.ResponseData>
{
    public override string ApiPath => "weekQuest/end";

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestMap week_quest_map = new();
        public WeekQuestResult week_quest_result = new();
        public Item item = new();
        public Fragment fragment = new();
        public WeekQuestSave week_quest_save = new();
    }
}
