/*
 * Sends the request to quest/endPart; the answer's part_save is the type that QuestStartPart
 * returned at the beginning.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ends a part.</summary>
public class QuestEndPart : Base<QuestEndPartRequest, QuestEndPart.ResponseData>
{
    public override string ApiPath => "quest/endPart";

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
    }
}
