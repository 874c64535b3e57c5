namespace KITRA.Network.Api;

/// <summary>Reports that a notice was seen.</summary>
public class InfoViewToast : Base<InfoViewToast.PostData, InfoViewToast.ResponseData>
{
    public override string ApiPath => "info/viewToast";

    public class PostData : PostBase
    {
        public int toast_type,
            toast_id,
            view_type;
    }

    public class ResponseData : ApiResponseBase;
}
