namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins a part.</summary>
public class QuestStartPart : Base<QuestStartPart.PostData, QuestStartPart.ResponseData>
{
    public override string ApiPath => "quest/startPart";

    public class PostData : PostBase
    {
        public int part_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
        public BattleSave battle_save = new();
    }
}
