namespace KITRA.Network.Api;

/// <summary>Reports that a notice or link was opened.</summary>
public class InfoViewInfo : Base<InfoViewInfo.PostData, InfoViewInfo.ResponseData>
{
    public override string ApiPath => "info/viewInfo";

    public class PostData : PostBase
    {
        public int info_id;
    }

    public class ResponseData : ApiResponseBase;
}
