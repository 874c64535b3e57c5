namespace Engine;

/// <summary>
/// The dialogs and panels that lie open on the screen, the latest on top. Each takes itself off as it begins to close.
/// </summary>
public static class InFront
{
    static readonly List<Component> open = [];

    /// <summary>The last one that began to close, and when, in unscaled time.</summary>
    static (Component? Front, double Time) closed;

    public static int Count => open.Count;

    public static Component? Top => Latest<Component>();

    /// <summary>The topmost of this kind.</summary>
    public static T? Latest<T>()
        where T : Component => open.FindLast(static front => front is T && front.Exists()) as T;

    public static void Add(Component front) => open.Add(front);

    public static void Remove(Component front)
    {
        if (open.Remove(front))
            Uncover(front);
    }

    /// <summary>What lay over all else, such as the screen before, begins to go.</summary>
    public static void Uncover(Component front) => closed = (front, Clock.UnscaledTime);

    /// <summary>When the last one that lay over this node began to close; 0 for its own nodes.</summary>
    internal static double UncoveredAt(Node node) => closed.Front.Exists() && node.IsWithin(closed.Front.Node) ? 0 : closed.Time;

    internal static void Reset()
    {
        open.Clear();
        closed = default;
    }
}
