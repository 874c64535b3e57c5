namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins an order.</summary>
public class WeekQuestStart : Base<WeekQuestStart.PostData, WeekQuestStart.ResponseData>
{
    public override string ApiPath => "weekQuest/start";
    public override bool Spends => true;

    public class PostData : PostBase
    {
        public int week_quest_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestSave week_quest_save = new();
    }
}
