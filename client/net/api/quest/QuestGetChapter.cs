/*
 * Sends the plain PostBase to quest/getChapter; along with quest, the answer brings event, tips,
 * sale and ad sections in the same round trip.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches how far the player is in all quests.</summary>
public class QuestGetChapter : Base<PostBase, QuestGetChapter.ResponseData>
{
    public override string ApiPath => "quest/getChapter";

    public class ResponseData : ApiResponseBase
    {
        public Quest quest = new();
        public ReleaseEvent release_event = new();
        public Tips tips = new();
        public Sale sale = new();
        public Ad ad = new();
    }
}
