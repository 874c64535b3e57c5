namespace KITRA.Network.Api;

/// <summary>Begins a battle; AP and support items are paid.</summary>
public class QuestStartBattle : Base<QuestStartBattleRequest, QuestStartBattle.ResponseData>
{
    public override string ApiPath => "quest/startBattle";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Response.Item item = new();
        public Response.PartResult part_result = new();
    }
}
