namespace KITRA.Network.Api;

/// <summary>Sets likes; nothing sends it.</summary>
public class CardSetGoodCount : Base<CardSetGoodCountRequest, CardSetGoodCount.ResponseData>
{
    public override string ApiPath => "card/setGoodCount";

    public class ResponseData : ApiResponseBase;
}
