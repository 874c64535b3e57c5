/*
 * Sends the request to scenario/buyMovie, marked as spending; the answer covers the item section,
 * the character and the scenario_save of the running chat.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys a movie shown in a chat.</summary>
public class ScenarioBuyMovie : Base<ScenarioBuyMovieRequest, ScenarioBuyMovie.ResponseData>
{
    public override string ApiPath => "scenario/buyMovie";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Character character = new();
        public ScenarioSave scenario_save = new();
    }
}
