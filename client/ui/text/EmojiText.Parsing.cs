namespace UI;

using System.Text;

/// <summary>A small picture in a text.</summary>
public sealed class ImageData
{
    /// <summary>Name of the picture.</summary>
    public string generalImageId = "";

    /// <summary>Place of the blank it is drawn over, in the shown text.</summary>
    public int textIndex;

    /// <summary>The tag as written.</summary>
    public string originalText = "";
}

/// <summary>A passage that shakes: from one index of the shown text up to another.</summary>
public sealed class ShakeData
{
    public int startTextIndex,
        endTextIndex;
}

public sealed partial class EmojiText
{
    /// <summary>As wide as the font is high: room for a picture.</summary>
    public const char Space = '\u2001';

    const string Shake = "<shake>",
        ShakeEnd = "</shake>";

    /// <summary>The text as shown; pictures and shaking passages go into the lists.</summary>
    public static string ParseText(string? text, List<ImageData> images, List<ShakeData> shakes)
    {
        images.Clear();
        shakes.Clear();
        if (string.IsNullOrEmpty(text) || !text.Contains('<'))
            return text ?? "";
        var shown = new StringBuilder(text.Length);
        ShakeData? open = null;
        for (var i = 0; i < text.Length; i++)
        {
            ImageData? image = null;
            var isShaking = open != null;
            if (!ParseTag(text, ref i, ref image, ref isShaking))
                shown.Append(text[i]);
            else if (image != null)
            {
                image.textIndex = shown.Length;
                images.Add(image);
                shown.Append(Space);
            }
            else if (isShaking)
                open ??= new() { startTextIndex = shown.Length };
            else if (open != null)
            {
                open.endTextIndex = shown.Length;
                shakes.Add(open);
                open = null;
            }
        }
        return shown.ToString();
    }

    /// <summary>Reads a tag at a place and moves to its last character.</summary>
    public static bool ParseTag(string text, ref int index, ref ImageData? image, ref bool bShake)
    {
        if (text.Length - index < 3 || text[index] != '<')
            return false;
        if (At(text, index, "<img"))
        {
            var end = text.IndexOf('>', index + 4);
            if (end < 0)
                end = text.Length;
            var body = text[(index + 1)..end];
            image = new() { generalImageId = IdOf(body), originalText = $"<{body}>" };
            index = end;
            return true;
        }
        var tag =
            At(text, index, Shake) ? Shake
            : At(text, index, ShakeEnd) ? ShakeEnd
            : "";
        if (tag == "")
            return false;
        bShake = tag == Shake;
        index += tag.Length - 1;
        return true;
    }

    static bool At(string text, int index, string tag) => string.CompareOrdinal(text, index, tag, 0, tag.Length) == 0;

    /// <summary>What follows the last "id=" up to the next blank.</summary>
    static string IdOf(string body)
    {
        var at = body.LastIndexOf("id=", StringComparison.Ordinal);
        if (at < 0)
            return "";
        var id = body.AsSpan(at + 3);
        var end = 0;
        while (end < id.Length && !char.IsWhiteSpace(id[end]))
            end++;
        return id[..end].ToString();
    }
}
