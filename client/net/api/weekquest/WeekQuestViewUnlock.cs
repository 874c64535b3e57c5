namespace KITRA.Network.Api;

/// <summary>Reports that a new difficulty was seen.</summary>
public class WeekQuestViewUnlock : Base<WeekQuestViewUnlockRequest, WeekQuestViewUnlock.ResponseData>
{
    public override string ApiPath => "weekQuest/viewUnlock";

    public class ResponseData : ApiResponseBase;
}
