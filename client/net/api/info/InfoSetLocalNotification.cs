/*
 * Sends the request to info/setLocalNotification; the answer adds nothing to the base response, so
 * only success matters.
 */
namespace KITRA.Network.Api;

/// <summary>Reports a scheduled notification.</summary>
public class InfoSetLocalNotification : Base<InfoSetLocalNotificationRequest, InfoSetLocalNotification.ResponseData>
{
    public override string ApiPath => "info/setLocalNotification";

    public class ResponseData : ApiResponseBase;
}
