namespace VemraUtil.Share;

using System.Collections;
using Engine;
using KITRA.Network.Api;

/// <summary>Gives pictures and texts of the game to the player's other programs.</summary>
public static partial class Share
{
    /// <summary>Screens go on once it is true again.</summary>
    public static bool IsFinished { get; private set; } = true;

    public static void ShareExecute(string filePath, string text, string mimeType)
    {
        IsFinished = false;
        Platform.Sharing.Share(filePath, text, mimeType, () => IsFinished = true);
        new UserShare().Send(false);
    }

    public static IEnumerator ShareScreenShot(string msg)
    {
        yield return Wait.EndOfFrame;
        using (var picture = Capture.Screen()) Files.Write(PathOf("screenshot.png"), Capture.ToPng(picture));
        yield return null;
        ShareExecute(PathOf("screenshot.png"), msg, "image/png");
    }

    static string PathOf(string name) => Path.Combine(Files.Persistent, name);
}
