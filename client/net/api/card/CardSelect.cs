namespace KITRA.Network.Api;

/// <summary>Reports that a new card was looked at.</summary>
public class CardSelect : Base<CardSelect.PostData, CardSelect.ResponseData>
{
    public override string ApiPath => "card/select";

    public class PostData : PostBase
    {
        public int card_id;
    }

    public class ResponseData : ApiResponseBase;
}
