namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Gives an order up.</summary>
public class WeekQuestRetire : Base<WeekQuestRetire.PostData, WeekQuestRetire.ResponseData>
{
    public override string ApiPath => "weekQuest/retire";

    public class PostData : PostBase
    {
        public int week_quest_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestSave week_quest_save = new();
    }
}
