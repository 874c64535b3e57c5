namespace Engine;

/// <summary>Turns the text keys of templates into the player's language; the game registers the look-up.</summary>
public static class TextKeys
{
    /// <summary>Gives the text of a key, or null if there is none.</summary>
    public static Func<string, string?>? Find { get; set; }

    /// <summary>Reads a text as templates write it: "@KEY" is looked up, "@@" stands for a plain @.</summary>
    public static string Read(string written)
    {
        if (!written.StartsWith('@')) return written;
        if (written.StartsWith("@@")) return written[1..];
        if (Find?.Invoke(written[1..]) is { } text) return text;
        Log.Once($"no text for the key \"{written[1..]}\"");
        return written[1..];
    }
}
