namespace KITRA.Network.Api;

/// <summary>Reports a scheduled notification.</summary>
public class InfoSetLocalNotification : Base<InfoSetLocalNotification.PostData, InfoSetLocalNotification.ResponseData>
{
    public override string ApiPath => "info/setLocalNotification";

    public class PostData : PostBase
    {
        public int local_notification_id;
    }

    public class ResponseData : ApiResponseBase;
}
