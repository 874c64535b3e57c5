namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins an order.</summary>
public class WeekQuestStart : Base<WeekQuestStartRequest, WeekQuestStart.ResponseData>
{
    public override string ApiPath => "weekQuest/start";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestSave week_quest_save = new();
    }
}
