namespace KITRA.SceneZevevida.UI;

using KITRA.Network.Response;
using VemraUtil;

/// <summary>Loads the picture of a character in a costume.</summary>
public static class CostumeIconLoader
{
    const string FilePathFormat = "Zevevida/Costume/ch{0:000}/icon_costume_ch";

    /// <summary>Never calls back without a collection.</summary>
    public static void Load(MasterCollection.List? collection, int chara_id, Action<Texture?>? loaded_action, string tag)
    {
        if (collection == null)
            return;
        var path = string.Format(FilePathFormat, chara_id) + collection.collection_code;
        GeneralImageManager.Load(path, loaded_action, GeneralImageManager.LoadType.LoadOrDownload, tag, false, null);
    }
}
