namespace KITRA.Tutorial;

using System.Numerics;

/// <summary>
/// What lessons are made of. The screen is dark but for what the lesson speaks of, and only that takes touches.
/// <c>Say</c> explains it; <c>Ask</c> says what to do with it.
/// </summary>
public static class Lesson
{
    /// <summary>Lights these places and points at none; without any, all is dark.</summary>
    public static void Light(params Node?[] places)
    {
        TutorialManager.CreateFilter(places);
        TutorialManager.RemoveArrows();
    }

    /// <param name="offset">From the corner that the arrow would stand at.</param>
    public static void PointAt(Node? target, ArrowDir dir, Vector2 offset = default, Node? alsoLit = null)
    {
        TutorialManager.CreateArrowAndFilter(target, offset.X, offset.Y);
        TutorialManager.CreateArrow(null)?.SetDir(dir);
        if (alsoLit != null)
            TutorialManager.CreateFilter(target, alsoLit);
    }

    /// <summary>Leaves only this row of a list to press, and points at it from below, where the arrow hides nothing of it.</summary>
    /// <param name="x">From the row's middle.</param>
    public static void PointAtRow(Node row, float x = 0)
    {
        PointAt(row, ArrowDir.Top);
        TutorialManager.CreateFilter()?.SetUnmaskRow(row);
        TutorialManager.CreateArrow(null)?.SetPos(row, row.Rect.Centre.X + x, row.Rect.Y);
    }

    /// <summary>Shows one text after another, each until a tap anywhere, which does nothing else.</summary>
    /// <param name="position">Null leaves the words where the last ones stood.</param>
    /// <param name="keys">One that ends in * stands for all texts that begin so. There may be no text of a key.</param>
    public static IEnumerator Say(Message.Position? position, params IEnumerable<string> keys)
    {
        if (Prepare(position) is not { } message)
            yield break;
        using (new Hold(Off.Taps))
        {
            foreach (var text in keys.SelectMany(TextsOf))
            {
                yield return message.Open(text);
                yield return message.WaitTap();
            }
            yield return message.Close();
        }
    }

    /// <summary>Says what to do with what is lit. The finger that takes the words away may go on and do it.</summary>
    /// <param name="values">Fill the text's {0}, {1}…</param>
    public static IEnumerator Ask(Message.Position? position, string key, params object?[] values)
    {
        if (Prepare(position) is not { } message)
            yield break;
        foreach (var text in TextsOf(key))
        {
            yield return message.Open(string.Format(text, values));
            yield return message.WaitTap(endsAtPress: true);
        }
        message.StartRoutine(message.Close());
    }

    /// <summary>Words that stay as long as the lesson.</summary>
    public static IEnumerator Show(Message.Position? position, string key)
    {
        yield return Prepare(position)?.Open(LocalizeManager.Get(key));
    }

    static Message? Prepare(Message.Position? position)
    {
        var message = TutorialManager.CreateMessage(null);
        if (position is { } place)
            message?.SetPos(place);
        return message;
    }

    static IEnumerable<string> TextsOf(string key)
    {
        IEnumerable<string> keys = key.EndsWith('*') ? LocalizeManager.GetKeys(key).Order(StringComparer.Ordinal) : [key];
        return keys.Select(static one => LocalizeManager.Get(one)).Where(static text => text != "");
    }
}
