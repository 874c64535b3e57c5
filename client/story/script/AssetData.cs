namespace KITRA.Adv;

/// <summary>Something a script needs downloaded, with the first row that needs it.</summary>
public sealed class AssetData
{
    public enum AssetType
    {
        AssetBundle,
        GeneralImage,
    }

    public AssetType type;
    public string name = "";
    public int commandId;
}
