/*
 * Sends the plain PostBase to quest/recoveryApByAd; the AP comes back within the item section of
 * the answer.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Gives AP for a watched ad.</summary>
public class QuestRecoveryApByAd : Base<PostBase, QuestRecoveryApByAd.ResponseData>
{
    public override string ApiPath => "quest/recoveryApByAd";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
    }
}
