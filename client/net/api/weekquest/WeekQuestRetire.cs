/*
 * Sends weekQuest/retire and receives only the save data; unlike WeekQuestStart it is no
 * WeekQuestPayment.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Gives an order up.</summary>
public class WeekQuestRetire : Base<WeekQuestRetireRequest, WeekQuestRetire.ResponseData>
{
    public override string ApiPath => "weekQuest/retire";

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestSave week_quest_save = new();
    }
}
