namespace Engine;

using static SDL.SDL3;

/// <summary>Hands addresses to the system's browser and mail program.</summary>
public static class Browser
{
    /// <summary>Takes the place of the system's programs in tests; gets only addresses that may be opened.</summary>
    internal static Action<string>? Instead { get; set; }

    /// <summary>Opens an http, https or mailto address; false for any other, which could start programs or read files.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "mailto"))
        {
            Log.Warn($"not opened: {Secrets.Mask(address)}");
            return false;
        }
        return HandOver(uri);
    }

    /// <summary>Shows one of the game's own folders in the system's file manager; never call it with a path from outside.</summary>
    public static bool OpenFolder(string folder) => HandOver(new Uri(Path.GetFullPath(folder)));

    static bool HandOver(Uri uri)
    {
        // In this form it holds no blanks, quotes or leading dashes that a program could take for something else.
        var safe = uri.AbsoluteUri;
        if (Instead != null)
        {
            Instead(safe);
            return true;
        }
        if (Host.Current is not { Headless: false })
        {
            Log.Info($"headless, not opened: {Secrets.Mask(safe)}");
            return true;
        }
        // Of a folder's address Windows reads only plain letters rightly; a player's name may have others.
        if (SDL_OpenURL(OperatingSystem.IsWindows() && uri.IsFile ? uri.LocalPath : safe))
            return true;
        Log.Warn($"no program opens addresses here: {SDL_GetError()}");
        return false;
    }
}
