namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks what a battle can give.</summary>
public class QuestGetBattleInfo : Base<QuestGetBattleInfo.PostData, QuestGetBattleInfo.ResponseData>
{
    public override string ApiPath => "quest/getBattleInfo";

    public class PostData : PostBase
    {
        public int part_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public BattleStage battle_stage = new();
    }
}
