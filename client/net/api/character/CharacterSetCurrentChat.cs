namespace KITRA.Network.Api;

/// <summary>Moves chat rooms to a new chat.</summary>
public class CharacterSetCurrentChat : Base<CharacterSetCurrentChat.PostData, CharacterSetCurrentChat.ResponseData>
{
    public override string ApiPath => "character/setCurrentChat";

    public class PostData : PostBase
    {
        public int collection_id;
        public Colllection[] colllection = [];
    }

    public class Colllection
    {
        public int id;
    }

    public class ResponseData : ApiResponseBase;
}
