/*
 * Sends the request to quest/resetBattleCount, marked as spending; the answer pairs the item
 * section with the part_result of the battle's part.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys back the plays of a battle.</summary>
public class QuestResetBattleCount : Base<QuestResetBattleCountRequest, QuestResetBattleCount.ResponseData>
{
    public override string ApiPath => "quest/resetBattleCount";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public PartResult part_result = new();
    }
}
