namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Gives a part up.</summary>
public class QuestRetirePart : Base<QuestRetirePart.PostData, QuestRetirePart.ResponseData>
{
    public override string ApiPath => "quest/retirePart";

    public class PostData : PostBase
    {
        public int part_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
    }
}
