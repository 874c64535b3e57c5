namespace KITRA.Network.Api;

/// <summary>Reports that a new card was looked at.</summary>
public class CardSelect : Base<CardSelectRequest, CardSelect.ResponseData>
{
    public override string ApiPath => "card/select";

    public class ResponseData : ApiResponseBase;
}
