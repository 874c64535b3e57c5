namespace KITRA.Debug;

/// <summary>How long a play would take somebody who reads the talk that a drive taps away.</summary>
sealed class ReadingPace
{
    const float WordsPerSecond = 240 / 60f;

    /// <summary>A look at every frame would slow the play down.</summary>
    const int FramesBetweenLooks = 4;

    /// <summary>Labels of stories and calls, their answers, chats and lessons.</summary>
    static readonly string[] talk = ["messageLabel", "textSelect", "textMessage", "textSentence"];

    /// <summary>What is on the screen, and the second at which it will have been read.</summary>
    readonly Dictionary<string, double> unread = [];
    readonly double start = Clock.RealTime;
    double saved,
        readyAt;

    readonly Dictionary<string, string> pageNames = [];

    public bool KeepsPictures { get; init; }

    /// <summary>Number and minute of what is on the screen; the same for the same words.</summary>
    public string PageName
    {
        get
        {
            var page = string.Join('\n', new Shown().Texts(talk).Order());
            if (!pageNames.TryGetValue(page, out var name))
            {
                name = $"read-{pageNames.Count:000}-{TimeSpan.FromSeconds(Seconds):mm\\-ss}";
                pageNames[page] = name;
            }
            return name;
        }
    }

    public double Seconds => Clock.RealTime - start + saved;

    public void Update()
    {
        if (Clock.Frame % FramesBetweenLooks != 0)
            return;
        var shown = new Shown().Texts(talk);
        foreach (var text in shown)
            if (!unread.ContainsKey(text))
                unread[text] = readyAt = Math.Max(readyAt, Seconds) + Words(text) / WordsPerSecond;
        foreach (var (text, readAt) in unread.Where(line => !shown.Contains(line.Key)).ToList())
        {
            saved += Math.Max(0, readAt - Seconds);
            unread.Remove(text);
        }
    }

    /// <summary>In English words, by how much longer or shorter our own texts are in the other languages.</summary>
    static float Words(string text) =>
        SaveData.Instance.userData.LanguageId switch
        {
            LanguageId.Japanese => text.Count(char.IsLetterOrDigit) / 1.96f,
            LanguageId.ChineseTraditional => text.Count(char.IsLetterOrDigit) / 1.52f,
            LanguageId.Korean => CountWords(text) / .7f,
            _ => CountWords(text),
        };

    static int CountWords(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Length;
}
