/*
 * Sends the request to info/viewLocalNotification, the counterpart of InfoSetLocalNotification;
 * the answer has no sections of its own.
 */
namespace KITRA.Network.Api;

/// <summary>Reports an opened notification.</summary>
public class InfoViewLocalNotification : Base<InfoViewLocalNotificationRequest, InfoViewLocalNotification.ResponseData>
{
    public override string ApiPath => "info/viewLocalNotification";

    public class ResponseData : ApiResponseBase;
}
