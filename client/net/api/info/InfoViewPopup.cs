namespace KITRA.Network.Api;

/// <summary>Reports that a popup was shown.</summary>
public class InfoViewPopup : Base<InfoViewPopup.PostData, InfoViewPopup.ResponseData>
{
    public override string ApiPath => "info/viewPopup";

    public class PostData : PostBase
    {
        public int popup_id;
    }

    public class ResponseData : ApiResponseBase;
}
