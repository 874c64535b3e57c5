namespace KITRA.App;

using System.Text;

/// <summary>Keeps how the window was left, as the next start opens it before the settings can be read.</summary>
static class WindowMemory
{
    static string File => Path.Combine(Files.Persistent, "window.json");

    public static WindowPlace Read()
    {
        try
        {
            return Files.Read(File, static bytes => Json.Read<WindowPlace>(Encoding.UTF8.GetString(bytes))) ?? new();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return new();
        }
    }

    public static void Write(WindowPlace place)
    {
        try
        {
            Files.WriteText(File, Json.Write(place));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"the window's place was not kept: {e.Message}");
        }
    }
}
