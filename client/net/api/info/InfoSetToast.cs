namespace KITRA.Network.Api;

/// <summary>Reports a notice that the device raised.</summary>
public class InfoSetToast : Base<InfoSetToast.PostData, InfoSetToast.ResponseData>
{
    public override string ApiPath => "info/setToast";

    public class PostData : PostBase
    {
        public int toast_type,
            toast_id;
        public string toast_datetime = "";
        public DateTime ToastDatetime
        {
            get => toast_datetime.ToDateTime();
            set => toast_datetime = value.ToDateText();
        }
    }

    public class ResponseData : ApiResponseBase;
}
