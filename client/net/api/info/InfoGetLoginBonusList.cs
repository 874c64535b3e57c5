namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the running login bonuses.</summary>
public class InfoGetLoginBonusList : Base<InfoGetLoginBonusList.PostData, InfoGetLoginBonusList.ResponseData>
{
    public override string ApiPath => "info/getLoginBonusList";

    public class PostData : PostBase
    {
        public string receipt = "";
    }

    public class ResponseData : ApiResponseBase
    {
        public LoginBonus login_bonus = new();
    }
}
