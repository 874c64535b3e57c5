namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins an order.</summary>
public class WeekQuestStart : Base<WeekQuestStartRequest, WeekQuestStart.ResponseData>
{
    public override string ApiPath => "weekQuest/start";
    public override bool Spends => true;
    public override string RefusedText =>
        WeekQuestMapDataManager.IsOutdatedAt(response_data.server_time) ? "WEEKQUEST_RELOADMODAL_TEXT" : base.RefusedText;

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestSave week_quest_save = new();
    }
}
