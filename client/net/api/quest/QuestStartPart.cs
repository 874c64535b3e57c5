/*
 * Sends the request to quest/startPart; the answer has battle_save beside part_save, which ending
 * or retiring a part lacks.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins a part.</summary>
public class QuestStartPart : Base<QuestStartPartRequest, QuestStartPart.ResponseData>
{
    public override string ApiPath => "quest/startPart";

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
        public BattleSave battle_save = new();
    }
}
