namespace KITRA.Gacha.Direction;

using KITRA.App;

/// <summary>Makes the text that the pointer spells: one character for each drawn lot; a text of ten hides a word.</summary>
public static class TextGenerator
{
    const string Letters = "abcdefghijklmnopqrstuvwxy";

    static readonly string[] words = ["pride", "greed", "envy", "wrath", "lust"];

    public static string Generate(int cnt)
    {
        var left = Letters.ToList();
        var text = "";
        while (text.Length < cnt && left.Count > 0)
        {
            var index = Luck.Range(0, left.Count);
            text += left[index];
            left.RemoveAt(index);
        }
        var word = Digit() + words[Luck.Range(0, words.Length)] + Digit();
        if (text.Length <= word.Length)
            return text;
        var start = Luck.Range(0, text.Length - word.Length - 1);
        return text.Remove(start, word.Length).Insert(start, word);
    }

    /// <summary>The places at which a sign comes for the second time or later.</summary>
    public static List<int> GetDuplicateIndex(string text) =>
        [.. Enumerable.Range(0, text.Length).Where(i => text.IndexOf(text[i]) < i)];

    static string Digit() => Luck.Range(0, 100) > 50 ? "1" : "2";
}
