namespace KITRA.Adv;

using System.Text.RegularExpressions;

/// <summary>How much time the player needs to read something.</summary>
public static partial class ReadingPace
{
    public static float SecondsPerLetter => Language.Of(SaveData.Language).SecondsPerLetter;

    public static float SecondsFor(string text) => Tags().Replace(text, "").Length * SecondsPerLetter;

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags();
}
