namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports that the player was asked for a review.</summary>
public class InfoViewReview : Base<PostBase, InfoViewReview.ResponseData>
{
    public override string ApiPath => "info/viewReview";

    public class ResponseData : ApiResponseBase
    {
        public TargetAccess target_access = new();
    }
}
