namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Gives AP for a watched ad.</summary>
public class QuestRecoveryApByAd : Base<QuestRecoveryApByAd.PostData, QuestRecoveryApByAd.ResponseData>
{
    public override string ApiPath => "quest/recoveryApByAd";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
    }
}
