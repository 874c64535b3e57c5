namespace KITRA.Network.Api;

/// <summary>Reports that the result of a ranking was shown.</summary>
public class RankingViewPopup : Base<RankingViewPopupRequest, RankingViewPopup.ResponseData>
{
    public override string ApiPath => "ranking/viewPopup";

    public class ResponseData : ApiResponseBase;
}
