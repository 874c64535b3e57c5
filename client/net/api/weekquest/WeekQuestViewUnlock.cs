namespace KITRA.Network.Api;

/// <summary>Reports that a new difficulty was seen.</summary>
public class WeekQuestViewUnlock : Base<WeekQuestViewUnlock.PostData, WeekQuestViewUnlock.ResponseData>
{
    public override string ApiPath => "weekQuest/viewUnlock";

    public class PostData : PostBase
    {
        public int week_no,
            difficulty_type;
    }

    public class ResponseData : ApiResponseBase;
}
