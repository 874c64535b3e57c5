namespace KITRA.SceneJOBS;

/// <summary>The marks and speech bubbles of the jobs app. They are built in, so they are there in the frame they are asked for.</summary>
public static class ResourcesManager
{
    const string ResourcesPath = "JOBS/",
        IconPlusPath = "Mark_Plus_JOBS",
        IconChangePath = "Mark_Change_JOBS";

    /// <summary>For a shop that is idle, at work and finished.</summary>
    static readonly string[] IconCallOutPaths = ["01_Hukidasi", "02_Hukidasi", "03_Hukidasi"];

    public static void LoadPlusIcon(Picture? image) => LoadImageFromResources(image, IconPlusPath);

    public static void LoadChangeIcon(Picture? image) => LoadImageFromResources(image, IconChangePath);

    public static void LoadCallOutIcon(Picture? image, Picture? tail, int type)
    {
        if (IconCallOutPaths.ElementAtOrDefault(type) is not { } path)
            return;
        LoadImageFromResources(image, path);
        LoadImageFromResources(tail, path + "_Tail");
    }

    static void LoadImageFromResources(Picture? image, string path) =>
        UIBase.SetSprite(image, Assets.Sprite(ResourcesPath + path));
}
