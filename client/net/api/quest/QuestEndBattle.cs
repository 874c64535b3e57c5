namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports how a battle went.</summary>
public partial class QuestEndBattle : Base<QuestEndBattle.PostData, QuestEndBattle.ResponseData>
{
    public override string ApiPath => "quest/endBattle";

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        if (status == Status.Success) Finished();
    }

    partial void Finished();

    public class PostData : PostBase
    {
        public int part_id, result_type, star, score, is_suggestion, total_parameter, enemy_parameter, chain_count, battle_cut;
    }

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
