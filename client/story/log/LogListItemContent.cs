namespace KITRA.Adv.Menu;

using System.Numerics;
using KITRA.Common;

/// <summary>The name and the text of a log entry.</summary>
public sealed class LogListItemContent : UIBase
{
    const int MostLines = 10;

    /// <summary>What the marker of an answer is longer than its text.</summary>
    const float MarkerMargins = 84;

    public required Text text;
    public Text? textTitle,
        textName;
    public Node? goNameRoot;
    public Picture? imageSelect;
    public float minHeight = 48;

    /// <summary>The colour of a line that nobody speaks.</summary>
    public Color colorNarration;

    /// <summary>Returns the height that the entry needs.</summary>
    public float Init(string name, string line)
    {
        SetActive(goNameRoot, name != "");
        SetText(textName, name);
        // One sign may hang over the end of a line.
        var textSize = text.Node.Size - new Vector2(text.FontSize, 0);
        line = Message.ReplaceSizeTag(line, text.FontSize);
        var wrapped = string.Concat(MessageUtility.GetNewPageMessage(line, text, textSize, MostLines));
        text.Value = wrapped.EndsWith('\n') ? wrapped[..^1] : wrapped;
        if (name == "" && colorNarration.A > 0)
            text.Color = colorNarration;
        imageSelect?.Node.Width = text.PreferredWidth + MarkerMargins;
        return Math.Max(minHeight, text.PreferredHeight + 16);
    }

    public void SetTitle(string title) => SetText(textTitle, title);

    public void SetSelectColor(Color color) => SetColor(imageSelect, color);
}
