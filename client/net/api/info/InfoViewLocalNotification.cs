namespace KITRA.Network.Api;

/// <summary>Reports an opened notification.</summary>
public class InfoViewLocalNotification : Base<InfoViewLocalNotification.PostData, InfoViewLocalNotification.ResponseData>
{
    public override string ApiPath => "info/viewLocalNotification";

    public class PostData : PostBase
    {
        public int local_notification_id;
    }

    public class ResponseData : ApiResponseBase;
}
