/*
 * Sends the request to quest/getBattleInfo; the answer is a single battle_stage section, and the
 * call is not marked as spending.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks what a battle can give.</summary>
public class QuestGetBattleInfo : Base<QuestGetBattleInfoRequest, QuestGetBattleInfo.ResponseData>
{
    public override string ApiPath => "quest/getBattleInfo";

    public class ResponseData : ApiResponseBase
    {
        public BattleStage battle_stage = new();
    }
}
