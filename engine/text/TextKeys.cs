namespace Engine;

/// <summary>Turns the text keys of templates into the player's language; the game registers the look-up.</summary>
public static class TextKeys
{
    /// <summary>Gives the text of a key, or null if there is none.</summary>
    public static Func<string, string?>? Find { get; set; }

    /// <summary>Reads a text as templates write it: "@KEY" is looked up, "@@" stands for a plain @.</summary>
    public static string Read(string written)
    {
        if (!written.StartsWith('@'))
            return written;
        if (written.StartsWith("@@"))
            return written[1..];
        if (Find?.Invoke(written[1..]) is { } text)
            return text;
        Log.Once($"no text for the key \"{written[1..]}\"");
        return written[1..];
    }

    /// <summary>Looks up the keys of all templates' texts again: after a change of the language. What code has written stays.</summary>
    public static void Refresh()
    {
        foreach (var root in Scenes.All.SelectMany(static scene => scene.Roots).Concat(Templates.Prototypes).ToArray())
        foreach (var text in root.GetAll<Text>())
        {
            if (text.key is not { } key || text.text != key.Text)
                continue;
            text.Value = Read(key.Written);
            text.key = key with { Text = text.text };
        }
    }
}

/// <summary>A key as written in a template, and the text it stood for.</summary>
sealed record KeyedText(string Written, string Text) : IShared;
