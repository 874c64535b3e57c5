namespace KITRA.Network.Api;

/// <summary>Reports that a popup was closed.</summary>
public class InfoClosePopup : Base<InfoClosePopup.PostData, InfoClosePopup.ResponseData>
{
    public override string ApiPath => "info/closePopup";

    public class PostData : PostBase
    {
        public int popup_id;
    }

    public class ResponseData : ApiResponseBase;
}
