namespace Engine;

using static SDL.SDL3;

/// <summary>Where people keep their own files.</summary>
public static class UserFolders
{
    public static string Documents => Find(Environment.SpecialFolder.MyDocuments);
    public static string Pictures => Find(Environment.SpecialFolder.MyPictures);

    /// <summary>Where a file that was brought along is likely to lie.</summary>
    public static IEnumerable<string> All => [Documents, Downloads, Find(Environment.SpecialFolder.DesktopDirectory)];

    static string Downloads =>
        SDL_GetUserFolder(SDL.SDL_Folder.SDL_FOLDER_DOWNLOADS) is { Length: > 0 } known
            ? known
            : Path.Combine(Find(Environment.SpecialFolder.UserProfile), "Downloads");

    static string Find(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);
}
