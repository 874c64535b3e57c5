/*
 * Sends the request to quest/retireBattle; the answer has part_save but, unlike QuestEndBattle, no
 * battle result or rewards.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Gives a battle up.</summary>
public class QuestRetireBattle : Base<QuestRetireBattleRequest, QuestRetireBattle.ResponseData>
{
    public override string ApiPath => "quest/retireBattle";

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
    }
}
