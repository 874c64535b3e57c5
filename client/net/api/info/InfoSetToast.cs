namespace KITRA.Network.Api;

/// <summary>Reports a notice that the device raised.</summary>
public class InfoSetToast : Base<InfoSetToastRequest, InfoSetToast.ResponseData>
{
    public override string ApiPath => "info/setToast";

    public class ResponseData : ApiResponseBase;
}
