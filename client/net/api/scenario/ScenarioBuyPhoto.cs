/*
 * Sends the request to scenario/buyPhoto, marked as spending; its answer has the same three
 * sections as ScenarioBuyMovie, so both can be handled alike.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys a photo shown in a chat.</summary>
public class ScenarioBuyPhoto : Base<ScenarioBuyPhotoRequest, ScenarioBuyPhoto.ResponseData>
{
    public override string ApiPath => "scenario/buyPhoto";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Character character = new();
        public ScenarioSave scenario_save = new();
    }
}
