namespace Engine;

using System.Globalization;

/// <summary>Gives a file and a text to other programs.</summary>
public interface ISharing
{
    /// <summary>An empty file shares the text alone. Always answers, with false when nothing was shared.</summary>
    void Share(string file, string text, string type, Action<bool> done);
}

/// <summary>Keeps the file in a folder of the player's and the text on the clipboard, says so and offers to open the folder.</summary>
sealed class KeptSharing : ISharing
{
    const double PanelSeconds = 6;
    const int OpenFolder = 1;

    static string Folder => Path.Combine(Files.Persistent, "shared");

    public void Share(string file, string text, string type, Action<bool> done)
    {
        var isShared = true;
        if (text != "")
            Device.Clipboard = text;
        if (file == "")
            Show("On your clipboard", text, ["Continue"]);
        else
            try
            {
                // Apart, or lines would break at the blanks of the file's name.
                var place = $"{Keep(file)}\n{Folder}";
                var words = text == "" ? "" : "\n" + Platform.Translate("The words for it are on your clipboard.");
                Show("Saved for you", place + words, ["Continue", "Open the folder"]);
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

    /// <summary>Names it after the moment, and says how: the game's own names mean nothing to other people.</summary>
    static string Keep(string file)
    {
        Directory.CreateDirectory(Folder);
        var time = Platform.Time.GetLocalNow().ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture);
        var ending = EndingOf(file);
        var target = Path.Combine(Folder, $"KITRA {time}{ending}");
        for (var i = 2; File.Exists(target); i++)
            target = Path.Combine(Folder, $"KITRA {time} {i}{ending}");
        File.Copy(file, target);
        return Path.GetFileName(target);
    }

    /// <summary>By what it holds: pictures from the server are kept under endings that are not theirs.</summary>
    static string EndingOf(string file)
    {
        Span<byte> start = stackalloc byte[12];
        using (var content = File.OpenRead(file))
            content.ReadAtLeast(start, start.Length, throwOnEndOfStream: false);
        return start switch
        {
            [0x89, (byte)'P', (byte)'N', (byte)'G', ..] => ".png",
            [0xFF, 0xD8, ..] => ".jpg",
            [(byte)'R', (byte)'I', (byte)'F', (byte)'F', _, _, _, _, (byte)'W', (byte)'E', (byte)'B', (byte)'P'] => ".webp",
            [_, _, _, _, (byte)'f', (byte)'t', (byte)'y', (byte)'p', ..] => ".mp4",
            _ => Path.GetExtension(file),
        };
    }
}
