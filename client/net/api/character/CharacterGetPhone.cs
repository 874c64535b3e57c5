namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the calls.</summary>
public class CharacterGetPhone : Base<PostBase, CharacterGetPhone.ResponseData>
{
    public override string ApiPath => "character/getPhone";

    public class ResponseData : ApiResponseBase
    {
        public Phone phone = new();
        public Character character = new();
        public Item item = new();
        public FriendStatus friend_status = new();
    }
}
