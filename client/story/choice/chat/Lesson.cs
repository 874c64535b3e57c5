namespace KITRA.Adv.Select.Chat;

using KITRA.Tutorial;

/// <summary>The tutorial's remarks during the first chat.</summary>
public static class Lesson
{
    /// <summary>Shades all but the lit nodes, and shows each text until a tap.</summary>
    public static IEnumerator Show(Node?[] lit, params string[] textKeys) => Show(null, lit, textKeys);

    /// <summary>In a room: beside the bubbles, and above the stamps that it speaks of.</summary>
    public static IEnumerator ShowInRoom(Node?[] lit, params string[] textKeys) =>
        Show(Tutorial.Message.Position.TopRight, lit, textKeys);

    /// <summary>The last one of a screen: its shade stays until the caller has covered that, and takes it away.</summary>
    public static IEnumerator ShowAsLast(Node?[] lit, params string[] textKeys) =>
        Say(Tutorial.Message.Position.Top, lit, textKeys);

    static IEnumerator Show(Tutorial.Message.Position? position, Node?[] lit, string[] textKeys)
    {
        yield return Say(position, lit, textKeys);
        TutorialManager.RemoveAll();
    }

    static IEnumerator Say(Tutorial.Message.Position? position, Node?[] lit, string[] textKeys)
    {
        TutorialManager.CreateFilter(lit);
        if (TutorialManager.CreateMessage(null) is { } message)
        {
            if (position is { } place)
                message.SetPos(place);
            foreach (var key in textKeys)
            {
                yield return message.Open(LocalizeManager.Get(key), false);
                yield return message.WaitTap();
            }
            yield return message.Close();
        }
    }
}
