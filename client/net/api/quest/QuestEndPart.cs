namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ends a part.</summary>
public class QuestEndPart : Base<QuestEndPart.PostData, QuestEndPart.ResponseData>
{
    public override string ApiPath => "quest/endPart";

    public class PostData : PostBase
    {
        public int part_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
    }
}
