namespace KITRA.Network.Api;

/// <summary>Dresses a character with one thing.</summary>
public class CharacterSetCollection : Base<CharacterSetCollectionRequest, CharacterSetCollection.ResponseData>
{
    public override string ApiPath => "character/setCollection";

    public class ResponseData : ApiResponseBase;
}
