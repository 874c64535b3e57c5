namespace VemraUtil;

using AssetBundles;

/// <summary>Banners, icons and other single pictures of the content server, kept on the disk and shared in memory.</summary>
public sealed partial class GeneralImageManager : BehaviourSingleton<GeneralImageManager>
{
    public enum LoadType
    {
        LoadOrDownload,
        LoadOnly,
        DownloadOnly,
    }

    public static string SavePath => Path.Combine(Files.Persistent, Crypt.MD5.Hash("general_image")) + "/";
    public static string ServerUrl => ServerConfig.AssetUrl + "General_img/";

    /// <summary>Asks for a picture. The texture stays the cache's; it is null when there is no picture, after the error was told.</summary>
    /// <param name="place">Where it will be shown, if that is known: a picture off the screen lets the others pass.</param>
    public static void Load(
        string filePath,
        Action<Texture?>? onFinish,
        LoadType type,
        string tag,
        bool bHighPriority,
        Action<AssetBundleError>? onError,
        Node? place = null
    ) => Instance.Add(filePath, onFinish, type, tag, bHighPriority, onError, place);

    /// <summary>Puts the picture into a view, or a stand-in into one that would stay empty.</summary>
    public static void Load(string filePath, RawPicture? image, LoadType type, string tag, bool bHighPriority) =>
        Load(
            filePath,
            texture =>
            {
                if (image.Exists())
                    image.Texture = texture ?? image.Texture ?? Sprite.Missing.Texture;
            },
            type,
            tag,
            bHighPriority,
            null,
            image?.Node
        );

    /// <summary>Brings a picture onto the disk.</summary>
    public static void Download(
        string filePath,
        Action<Texture?>? onFinish,
        Action<AssetBundleError>? onError,
        bool bHighPriority
    ) => Load(filePath, onFinish, LoadType.DownloadOnly, "", false, onError);

    public static bool IsExistFile(string name) => File.Exists(DiskPath(name));

    /// <summary>Whether the disk has no copy, or one of another content than the server's. Safe on workers.</summary>
    public static bool IsNeedDownload(string filePath) =>
        SideFile.Read(DiskPath(filePath), HashEnding) is not { } hash || AssetList.IsNeedDownload(ListKey(filePath), hash);

    /// <summary>Whether the content server has a picture of this name at all.</summary>
    public static bool IsListed(string filePath) => AssetList.GetHash(ListKey(filePath)) != "";

    // ---- names of a picture

    const string HashEnding = ".h";

    static string DiskPath(string filePath) => Manager.PathInside(SavePath, filePath);

    static string ListKey(string filePath) => "General_img/" + filePath + (filePath.EndsWith(".png") ? "" : ".png");

    static string WithEnding(string filePath) => filePath + (filePath.Contains('.') ? "" : ".png");

    public static string GetUrlEncode(string text) => string.Join('/', text.Split('/').Select(Uri.EscapeDataString));

    static string PathHash(string filePath) => AssetPathManager.GetHash(AssetTypeId.GeneralImg, WithEnding(filePath), true);
}
