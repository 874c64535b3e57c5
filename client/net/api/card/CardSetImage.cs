namespace KITRA.Network.Api;

/// <summary>Chooses the picture of a card.</summary>
public class CardSetImage : Base<CardSetImageRequest, CardSetImage.ResponseData>
{
    public override string ApiPath => "card/setImage";

    public class ResponseData : ApiResponseBase;
}
