namespace KITRA.Network.Api;

/// <summary>Chooses the picture of a card.</summary>
public class CardSetImage : Base<CardSetImage.PostData, CardSetImage.ResponseData>
{
    public override string ApiPath => "card/setImage";

    public class PostData : PostBase
    {
        public int card_id,
            image_no;
    }

    public class ResponseData : ApiResponseBase;
}
