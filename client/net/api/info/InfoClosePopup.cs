namespace KITRA.Network.Api;

/// <summary>Reports that a popup was closed.</summary>
public class InfoClosePopup : Base<InfoClosePopupRequest, InfoClosePopup.ResponseData>
{
    public override string ApiPath => "info/closePopup";

    public class ResponseData : ApiResponseBase;
}
