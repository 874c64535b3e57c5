/*
 * Sends suggestion/touch and receives the verdict in suggestion_result, together with the save
 * data and the blocks for items, character, fragments and cards.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports what the player did; the server judges it.</summary>
public class SuggestionTouch : Base<SuggestionTouchRequest, SuggestionTouch.ResponseData>
{
    public override string ApiPath => "suggestion/touch";
    /// <summary>
    /// Of the three suggestion calls only this one overrides Spends; start and retire keep the base
    /// value.
    /// </summary>
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Character character = new();
        public SuggestionSave suggestion_save = new();
        public SuggestionResult suggestion_result = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
    }
}
