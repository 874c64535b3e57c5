/*
 * Sends the request to info/getTargetAccess; the answer is one target_access section, a type that
 * ranking and chat-skip answers carry too.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks where a card can be got.</summary>
public class InfoGetTargetAccess : Base<InfoGetTargetAccessRequest, InfoGetTargetAccess.ResponseData>
{
    public override string ApiPath => "info/getTargetAccess";

    public class ResponseData : ApiResponseBase
    {
        public TargetAccess target_access = new();
    }
}
