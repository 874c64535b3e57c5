/*
 * Sends the request to info/getPresent; besides present_result, the answer has a section for each
 * kind of thing a present may touch: items, fragments, both card types and the collection.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Receives presents.</summary>
public class InfoGetPresent : Base<InfoGetPresentRequest, InfoGetPresent.ResponseData>
{
    public override string ApiPath => "info/getPresent";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public PresentResult present_result = new();
        public Collection collection = new();
    }
}
