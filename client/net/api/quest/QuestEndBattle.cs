/*
 * Sends the outcome to quest/endBattle and takes back the player data that a battle can change.
 * After a successful answer, a won battle is also passed on to the ad event manager.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Reports how a battle went.</summary>
public class QuestEndBattle : Base<QuestEndBattleRequest, QuestEndBattle.ResponseData>
{
    public override string ApiPath => "quest/endBattle";

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        // The outcome is read from the request, not the answer: result_type 1 with part_id 5 and
        // star 3 calls ClearBattle(5, 3), other values call nothing.
        if (status == Status.Success && post_data.result_type == Won)
            Hub.ClearBattle(post_data.part_id, post_data.star);
    }

    const int Won = 1;

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
        public Character character = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Team team = new();
        public User user = new();
        public Item item = new();
        public Fragment fragment = new();
        public BattleResult battle_result = new();
        public StartSuggestion start_suggestion = new();
        public SuggestionSave suggestion_save = new();
        public GuerillaSale guerilla_sale = new();
    }
}
