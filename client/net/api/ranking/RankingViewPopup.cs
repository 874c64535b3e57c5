namespace KITRA.Network.Api;

/// <summary>Reports that the result of a ranking was shown.</summary>
public class RankingViewPopup : Base<RankingViewPopup.PostData, RankingViewPopup.ResponseData>
{
    public override string ApiPath => "ranking/viewPopup";

    public class PostData : PostBase
    {
        public int event_id;
    }

    public class ResponseData : ApiResponseBase;
}
