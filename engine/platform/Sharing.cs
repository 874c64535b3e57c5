namespace Engine;

/// <summary>Gives a file and a text to other programs.</summary>
public interface ISharing
{
    /// <summary>An empty file shares the text alone. Always answers, with false when nothing was shared.</summary>
    void Share(string file, string text, string type, Action<bool> done);
}

/// <summary>Keeps the file in a folder of the player's, says where and offers to open it.</summary>
sealed class KeptSharing : ISharing
{
    const double PanelSeconds = 6;
    const int OpenFolder = 1;

    static string Folder => Path.Combine(Files.Persistent, "shared");

    public void Share(string file, string text, string type, Action<bool> done)
    {
        var isShared = true;
        if (file == "")
            Show("Shared", text, ["Continue"]);
        else
            try
            {
                Show("Saved for you", Keep(file), ["Continue", "Open the folder"]);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"not shared: {e.Message}");
                Show("Not saved", "The file could not be saved.", ["Continue"]);
                isShared = false;
            }
        Background.Post(() => done(isShared));
    }

    static void Show(string title, string text, string[] buttons) =>
        SystemPanel
            .Show(title, text, buttons, static answer =>
            {
                if (answer == OpenFolder)
                    Browser.OpenFolder(Folder);
            })
            .SecondsLeft = PanelSeconds;

    static string Keep(string file)
    {
        Directory.CreateDirectory(Folder);
        var name = Path.GetFileNameWithoutExtension(file);
        var ending = Path.GetExtension(file);
        var target = Path.Combine(Folder, name + ending);
        for (var i = 2; File.Exists(target); i++)
            target = Path.Combine(Folder, $"{name} {i}{ending}");
        File.Copy(file, target);
        return target;
    }
}
