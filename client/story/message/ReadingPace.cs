using System.Text.RegularExpressions;
using KITRA.Data;
using KITRA.Network;

namespace KITRA.Adv;

/// <summary>How much time the player needs to read something.</summary>
public static partial class ReadingPace
{
    /// <summary>English needs more than twice as many letters to say the same.</summary>
    public static float SecondsPerLetter => SaveData.Language == LanguageId.English ? .04f : .1f;

    public static float SecondsFor(string text) => Tags().Replace(text, "").Length * SecondsPerLetter;

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags();
}
