/*
 * Sends the request to quest/retirePart; the answer has the same shape as QuestEndPart, just the
 * part_save section.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Gives a part up.</summary>
public class QuestRetirePart : Base<QuestRetirePartRequest, QuestRetirePart.ResponseData>
{
    public override string ApiPath => "quest/retirePart";

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
    }
}
