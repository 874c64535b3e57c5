namespace Engine;

/// <summary>The faces asked for a letter, in order, at one weight and slant; opens each on first need and remembers each answer.</summary>
sealed class FontChain(TextFont font, int weight, bool italic)
{
    // Slots: the font itself, the wide faces beginning with the player's language, pictures, then whatever else had a letter.
    const int FirstWide = 1,
        Emoji = 4,
        Slots = 5,
        Most = 250;
    const char EmojiSign = '\uFE0F';

    readonly List<FontFace?> faces = [null, null, null, null, null];
    int opened;
    readonly byte[]?[] pages = new byte[0x110000 >> 8][];

    FontFace? Face(int slot)
    {
        if (slot >= Slots || (opened & 1 << slot) != 0)
            return faces[slot];
        opened |= 1 << slot;
        faces[slot] = slot switch
        {
            0 => Fonts.OpenLatin(font, weight, italic),
            Emoji => Fonts.OpenEmoji(),
            _ => Fonts.OpenWide(slot - FirstWide, weight, italic),
        };
        return faces[slot];
    }

    /// <summary>The face for the letter at <paramref name="index"/>; <paramref name="previous"/> drew the one before.</summary>
    public FontFace Find(ReadOnlySpan<char> text, int index, int codePoint, FontFace? previous)
    {
        var next = index + (codePoint > 0xFFFF ? 2 : 1);
        var picture = next < text.Length && text[next] == EmojiSign;
        if (codePoint < 0x80 && !picture)
            return Face(0)!;
        if (previous != null && Joins(text, index, codePoint))
            return previous;
        if (IsShared(codePoint) && BesideWide(text, index, previous) is { } wide)
            return wide;
        if (picture && Face(Emoji) is { } emoji && emoji.Has(codePoint))
            return emoji;

        var page = pages[codePoint >> 8] ??= new byte[256];
        ref var slot = ref page[codePoint & 255];
        if (slot == 0)
            slot = (byte)(Search(codePoint) + 1);
        return Face(slot - 1)!;
    }

    int Search(int codePoint)
    {
        // Above this the wide faces hold a few plain signs that are pictures everywhere else.
        if (codePoint >= 0x1F300 && Face(Emoji)?.Has(codePoint) == true)
            return Emoji;
        for (var i = 0; i < faces.Count; i++)
            if (Face(i)?.Has(codePoint) == true)
                return i;
        if (faces.Count >= Most || Fonts.OpenAny(codePoint, weight, italic) is not { } found)
            return 0;
        var at = faces.IndexOf(found);
        if (at >= 0)
            return at;
        faces.Add(found);
        return faces.Count - 1;
    }

    /// <summary>Marks, joiners and what a joiner ties on belong to the letter before.</summary>
    static bool Joins(ReadOnlySpan<char> text, int index, int codePoint) =>
        codePoint
            is 0x200D
                or (>= 0xFE00 and <= 0xFE0F)
                or (>= 0x300 and <= 0x36F)
                or 0x20E3
                or 0x3099
                or 0x309A
                or (>= 0x1F3FB and <= 0x1F3FF)
        || (index > 0 && text[index - 1] == '\u200D');

    /// <summary>Signs that Latin and East Asian faces both have; beside an ideograph they are as wide as it.</summary>
    static bool IsShared(int codePoint) => codePoint is 0x2014 or 0x2015 or 0x2025 or 0x2026 or 0x201C or 0x201D;

    FontFace? BesideWide(ReadOnlySpan<char> text, int index, FontFace? previous)
    {
        if (previous != null && index > 0 && text[index - 1] > ' ')
            return (Breaks.IsWide(text[index - 1]) || IsShared(text[index - 1])) && previous != Face(0) ? previous : null;
        for (var i = index + 1; i < text.Length; i++)
            if (!IsShared(text[i]))
                return Breaks.IsWide(text[i]) ? Face(FirstWide) : null;
        return null;
    }
}
