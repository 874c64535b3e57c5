namespace KITRA.Phone;

using KITRA.App;
using KITRA.Modal;

/// <summary>What lists of calls and of chats share about entries that the player does not have yet.</summary>
public static class Collections
{
    /// <summary>It waits in a present, or its period is open.</summary>
    public static bool IsObtainable(int collectionId) =>
        PresentDataManager.IsHavePresent(collectionId)
        || ResponseCache.GetMasterCollection(collectionId)?.IsValid(GameTimer.Now) == true;

    public static System.Collections.IEnumerator OpenHowToGetReward(int collectionId, SceneType scene, Node? parent)
    {
        yield return TargetAccessManager.WaitRequest(scene, null);
        if (parent.Exists())
            yield return ModalManager.OpenHowToGetReward(collectionId, TargetAccessManager.Get(scene), parent);
    }

    /// <summary>Closes the how-to-get dialogs of entries that the player has got meanwhile.</summary>
    public static void CloseHowToGetReward(Func<int, bool> isOwned)
    {
        foreach (var dialog in ModalManager.ObjectList.ToArray())
            if (dialog.Exists() && dialog.Get<ModalHowToGetReward>() is { } howToGet && isOwned(howToGet.CollectionId))
                dialog.Destroy();
    }
}
