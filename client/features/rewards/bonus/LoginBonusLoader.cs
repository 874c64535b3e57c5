namespace KITRA.LoginBonus.Loader;

using VemraUtil;

/// <summary>Loads the downloadable pictures of the stamp cards. A failed load calls back with null.</summary>
public static class LoginBonusLoader
{
    const string loginBonusDirectoryPath = "LoginBonus/",
        loginBonusImageTag = "LoginBonusImage";

    public static void LoadTitleImage(string headName, Action<Texture?> onFinish) => Load("Logo/", headName, onFinish);

    public static void LoadBackgroundImage(string filePath, Action<Texture?> onFinish) => Load("BG/", filePath, onFinish);

    public static void LoadBackgroundPatternImage(string filePath, Action<Texture?> onFinish) =>
        Load("PatternBG/", filePath, onFinish);

    public static void LoadIconBgImage(string filePath, Action<Texture?> onFinish) => Load("IconBG/", filePath, onFinish);

    public static void LoadRichIconBgImage(string filePath, Action<Texture?> onFinish) =>
        Load("IconBG_Rich/", filePath, onFinish);

    public static void Cleanup() => GeneralImageManager.ClearQueueWithTag(loginBonusImageTag);

    static void Load(string folder, string name, Action<Texture?> onFinish) =>
        GeneralImageManager.Load(
            loginBonusDirectoryPath + folder + name,
            onFinish,
            GeneralImageManager.LoadType.LoadOrDownload,
            loginBonusImageTag,
            true,
            null
        );
}
