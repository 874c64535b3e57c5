/*
 * Sends the request to info/getLoginBonusList and only reads; taking a reward goes through
 * InfoReceiveLoginBonusList, whose answer has the same login_bonus section.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the running login bonuses.</summary>
public class InfoGetLoginBonusList : Base<InfoGetLoginBonusListRequest, InfoGetLoginBonusList.ResponseData>
{
    public override string ApiPath => "info/getLoginBonusList";

    public class ResponseData : ApiResponseBase
    {
        public LoginBonus login_bonus = new();
    }
}
