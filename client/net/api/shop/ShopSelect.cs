namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports products that were looked at.</summary>
public class ShopSelect : Base<ShopSelect.PostData, ShopSelect.ResponseData>
{
    public override string ApiPath => "shop/select";

    public class PostData : PostBase
    {
        public Lineup[] lineup = [];
    }

    public class Lineup
    {
        public int lineup_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Shop shop = new();
    }
}
