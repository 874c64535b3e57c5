namespace Engine;

using System.Globalization;

/// <summary>Gives a file and a text to other programs.</summary>
public interface ISharing
{
    /// <summary>An empty file shares the text alone. Always answers, with false when nothing was shared.</summary>
    void Share(string file, string text, string type, Action<bool> done);
}

/// <summary>Keeps the file among the player's pictures and the text on the clipboard, says so and offers to open the folder.</summary>
sealed class KeptSharing : ISharing
{
    const double PanelSeconds = 6;
    const int OpenFolder = 1;

    static string Pictures => Path.Combine(UserFolders.Pictures, "KITRA");

    /// <summary>Some systems let an unknown program write nothing among the player's own files: then it stays with the game's.</summary>
    static string Own => Path.Combine(Files.Persistent, "shared");

    public void Share(string file, string text, string type, Action<bool> done)
    {
        var kept = file == "" ? "" : Keep(file, type);
        var isShared = kept != null;
        if (isShared && text != "")
            Device.Clipboard = text;
        if (!isShared)
            Show("Not saved", "The file could not be saved. Please check the free space on your disk.");
        else if (kept == "")
            Show("On your clipboard", text);
        else
        {
            var folder = Path.GetDirectoryName(kept)!;
            // Apart, or lines would break at the blanks of the file's name.
            var place = $"{Path.GetFileName(kept)}\n{folder}";
            var words = text == "" ? "" : "\n" + Platform.Translate("A text to go with it is on your clipboard.");
            Show("Saved for you", place + words, folder);
        }
        Background.Post(() => done(isShared));
    }

    static void Show(string title, string text, string? folder = null) =>
        SystemPanel
            .Show(title, text, folder == null ? ["Continue"] : ["Continue", "Open the folder"], answer =>
            {
                if (answer == OpenFolder)
                    Browser.OpenFolder(folder!);
            })
            .SecondsLeft = PanelSeconds;

    /// <summary>The path of the copy; null if no folder takes it.</summary>
    static string? Keep(string file, string type)
    {
        foreach (var folder in new[] { Pictures, Own })
            try
            {
                var kept = Keep(file, type, folder);
                if (folder == Pictures)
                    Background.Run(BringAlong);
                return kept;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Info($"not kept there: {e.Message}");
            }
        Log.Warn("no folder takes what is shared");
        return null;
    }

    /// <summary>What had to stay with the game's files, as everything did in older versions, joins the player's pictures.</summary>
    static void BringAlong()
    {
        if (Directory.Exists(Own))
            foreach (var file in Directory.GetFiles(Own))
                File.Move(file, Path.Combine(Pictures, Path.GetFileName(file)));
    }

    /// <summary>Names it after the moment, and says how: the game's own names mean nothing to other people.</summary>
    static string Keep(string file, string type, string folder)
    {
        var time = Platform.Time.GetLocalNow().ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture);
        // Films lie in the cache without any.
        var ending = type == "video/mp4" ? ".mp4" : ".png";
        var target = Path.Combine(folder, $"KITRA {time}{ending}");
        for (var i = 2; File.Exists(target); i++)
            target = Path.Combine(folder, $"KITRA {time} {i}{ending}");
        Files.Write(target, File.ReadAllBytes(file));
        return target;
    }
}
