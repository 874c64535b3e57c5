// Stand-in for stories: what home calls; nothing is fetched and the badge stays empty.

namespace KITRA.SceneCardStory.Data
{
    /// <summary>The stories of the player's cards.</summary>
    public static partial class CardStoryData
    {
        public static bool IsBadge() => false;

        public static System.Collections.IEnumerator RequestCharacterGetCardStory(Network.QueueType queueType)
        {
            yield break;
        }
    }
}
