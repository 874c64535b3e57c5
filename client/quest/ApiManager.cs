namespace KITRA.SceneQuest;

using System.Collections;
using KITRA.Network;
using KITRA.Network.Api;

/// <summary>The quest scene's calls as other scenes need them too.</summary>
public static partial class ApiManager
{
    /// <summary>Refreshes how far the player is in all quests.</summary>
    public static IEnumerator QuestGetChapter(bool bWaitSend, QueueType queueType)
    {
        var call = new QuestGetChapter().Send(queueType);
        if (bWaitSend)
            yield return call;
    }
}
