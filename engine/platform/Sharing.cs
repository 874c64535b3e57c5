namespace Engine;

/// <summary>Gives a file and a text to other programs.</summary>
public interface ISharing
{
    /// <summary>An empty file shares the text alone. Always answers, with false when nothing was shared.</summary>
    void Share(string file, string text, string type, Action<bool> done);
}

/// <summary>Keeps the file in a folder of the player's and says where.</summary>
sealed class KeptSharing : ISharing
{
    public void Share(string file, string text, string type, Action<bool> done)
    {
        var notice = text;
        var isShared = true;
        if (file != "")
        {
            try
            {
                notice = Keep(file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"not shared: {e.Message}");
                notice = "The file could not be saved.";
                isShared = false;
            }
        }
        SystemPanel.Show(file == "" ? "Shared" : "Saved for you", notice, ["Continue"], static _ => { }).SecondsLeft = 4;
        Background.Post(() => done(isShared));
    }

    static string Keep(string file)
    {
        var folder = Path.Combine(Files.Persistent, "shared");
        Directory.CreateDirectory(folder);
        var name = Path.GetFileNameWithoutExtension(file);
        var ending = Path.GetExtension(file);
        var target = Path.Combine(folder, name + ending);
        for (var i = 2; File.Exists(target); i++)
            target = Path.Combine(folder, $"{name} {i}{ending}");
        File.Copy(file, target);
        return target;
    }
}
