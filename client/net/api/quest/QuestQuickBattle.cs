/*
 * Sends the request to quest/quickBattle, marked as spending. One answer stands in for the start
 * and end of a battle, so it has both the part_result of QuestStartBattle and the battle_result of
 * QuestEndBattle.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Clears a battle several times without playing it.</summary>
public class QuestQuickBattle : Base<QuestQuickBattleRequest, QuestQuickBattle.ResponseData>
{
    public override string ApiPath => "quest/quickBattle";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public User user = new();
        public Item item = new();
        public Fragment fragment = new();
        public BattleResult battle_result = new();
        public GuerillaSale guerilla_sale = new();
        public ReleaseEvent release_event = new();
        public PartResult part_result = new();
    }
}
