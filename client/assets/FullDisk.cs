namespace AssetBundles;

using VemraUtil.Scene;

/// <summary>Tells the player that downloads cannot be kept: once, until something could be kept again.</summary>
static class FullDisk
{
    static bool isTold;

    public static void Tell()
    {
        if (isTold)
            return;
        isTold = true;
        SceneManager.StartCoroutineByInstance(NetworkManager.OpenModal("NETWORK_00001", "NETWORK_00002", "NETWORK_00004"));
    }

    public static void Forget() => isTold = false;
}
