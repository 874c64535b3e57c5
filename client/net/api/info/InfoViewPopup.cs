namespace KITRA.Network.Api;

/// <summary>Reports that a popup was shown.</summary>
public class InfoViewPopup : Base<InfoViewPopupRequest, InfoViewPopup.ResponseData>
{
    public override string ApiPath => "info/viewPopup";

    public class ResponseData : ApiResponseBase;
}
