namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Gives a battle up.</summary>
public class QuestRetireBattle : Base<QuestRetireBattle.PostData, QuestRetireBattle.ResponseData>
{
    public override string ApiPath => "quest/retireBattle";

    public class PostData : PostBase
    {
        public int part_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public PartSave part_save = new();
    }
}
