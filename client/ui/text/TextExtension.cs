namespace KITRA.Common;

/// <summary>Shortcuts for labels.</summary>
public static class TextExtension
{
    /// <summary>Sets a text, ending in dots where it is too long for the label.</summary>
    public static void SetShortened(this Text? label, string text, int lines = 1)
    {
        if (label.Exists())
            label.Value = MessageUtility.GetEllipsis(text, label, label.Node.Size, lines);
    }
}
