namespace KITRA.Network.Api;

/// <summary>Reports collections that the player has seen.</summary>
public class CharacterSelectCollection : Base<CharacterSelectCollectionRequest, CharacterSelectCollection.ResponseData>
{
    public override string ApiPath => "character/selectCollection";

    public class ResponseData : ApiResponseBase;
}
