namespace Engine;

/// <summary>Where text stands in its rectangle; one word for each axis, none means the middle.</summary>
[Flags]
public enum TextAlign
{
    Centre = 0,
    Middle = 0,
    Left = 1,
    Right = 2,
    Top = 4,
    Bottom = 8,
}

/// <summary>All that decides where the letters of a text stand.</summary>
public readonly record struct TextSettings()
{
    /// <summary>Height of a line at spacing 1, in font sizes: that of the Latin face, for all languages alike.</summary>
    public const float NaturalLine = 1.21f;

    /// <summary>Height of the eye's middle above the baseline, in font sizes.</summary>
    internal const float EyeLine = 0.364f;

    public TextFont Font { get; init; } = Fonts.Latin;
    public float Size { get; init; } = 22;
    public int Weight { get; init; } = 500;

    /// <summary>Extra room after each letter.</summary>
    public float Spacing { get; init; }

    /// <summary>Distance of lines as a multiple of <see cref="NaturalLine"/>.</summary>
    public float LineSpacing { get; init; } = 1;
    public TextAlign Align { get; init; }

    /// <summary>Breaks lines at the width; else they run over sideways.</summary>
    public bool Wrap { get; init; }

    /// <summary>Gives the lines of short paragraphs about the same length instead of filling the first ones.</summary>
    public bool Balance { get; init; }

    /// <summary>Leaves out lines that the height has no room for; the first one stays.</summary>
    public bool Cut { get; init; }

    /// <summary>Shrinks the text until it fits.</summary>
    public bool BestFit { get; init; }
    public bool Rich { get; init; } = true;
    public float Width { get; init; }
    public float Height { get; init; }
}

/// <summary>Place of one letter in its rectangle.</summary>
/// <param name="Left">Left edge of the letter's own room.</param>
/// <param name="Baseline">The line that it stands on.</param>
/// <param name="Middle">Half the height of capitals above that: the line the eye takes for the middle.</param>
/// <param name="Width">Its room up to the next letter.</param>
/// <param name="Size">The font size it is drawn in.</param>
/// <param name="Alpha">Opacity from 0 to 1.</param>
public readonly record struct TextQuad(float Left, float Baseline, float Middle, float Width, float Size, float Alpha)
{
    public float Centre => Left + Width / 2;
}
