namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys a movie shown in a chat.</summary>
public class ScenarioBuyMovie : Base<ScenarioBuyMovie.PostData, ScenarioBuyMovie.ResponseData>
{
    public override string ApiPath => "scenario/buyMovie";
    public override bool Spends => true;

    public class PostData : PostBase
    {
        public int movie_id,
            character_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Character character = new();
        public ScenarioSave scenario_save = new();
    }
}
