/*
 * Sends the request to quest/openPart, marked as spending because an item is paid; the answer
 * returns the item section.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Opens a locked part with an item.</summary>
public class QuestOpenPart : Base<QuestOpenPartRequest, QuestOpenPart.ResponseData>
{
    public override string ApiPath => "quest/openPart";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
    }
}
