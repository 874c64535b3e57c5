namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>The ways to get the cards, items and collections of a screen. Each screen requests them when it opens.</summary>
public static class TargetAccessManager
{
    static readonly Dictionary<SceneType, TargetAccess> caches = [];

    /// <summary>Requests the ways again and forgets the earlier answer at once.</summary>
    public static void Send(SceneType sceneType, int cardId)
    {
        caches.Remove(sceneType);
        new InfoGetTargetAccess
        {
            post_data = { scene_type = (int)sceneType, card_id = cardId },
            OnRequestFinish = api =>
            {
                if (api.Status == Status.Success)
                    caches[sceneType] = ((InfoGetTargetAccess)api).response_data.target_access;
            },
        }.Send(QueueType.LessOnlyAsync);
    }

    public static TargetAccess? Get(SceneType sceneType) => caches.GetValueOrDefault(sceneType);

    public static void Reset() => caches.Clear();
}
