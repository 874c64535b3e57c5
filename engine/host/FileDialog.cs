namespace Engine;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

/// <summary>The system's own dialog in which a file is chosen.</summary>
static unsafe class FileDialog
{
    /// <summary>Begins in that folder. Answers in a later frame, with an empty path when nothing was chosen or the system has no such dialog.</summary>
    public static void Open(SDL_Window* window, string folder, Action<string> chosen)
    {
        fixed (byte* start = System.Text.Encoding.UTF8.GetBytes(folder + Path.DirectorySeparatorChar + '\0'))
            SDL_ShowOpenFileDialog(&Answer, GCHandle.ToIntPtr(GCHandle.Alloc(chosen)), window, null, 0, start, false);
    }

    /// <summary>Comes on whatever thread the system likes.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Answer(nint handle, byte** files, int filter)
    {
        var held = GCHandle.FromIntPtr(handle);
        var chosen = (Action<string>)held.Target!;
        held.Free();
        if (files == null)
            Log.Info($"no file dialog: {SDL_GetError()}");
        var path = files == null || files[0] == null ? "" : Marshal.PtrToStringUTF8((nint)files[0])!;
        Background.Post(() => chosen(path));
    }
}
