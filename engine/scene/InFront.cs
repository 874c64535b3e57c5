namespace Engine;

/// <summary>
/// The dialogs and panels that lie open on the screen, the latest on top. Each takes itself off as it begins to close.
/// </summary>
public static class InFront
{
    static readonly List<Component> open = [];

    public static int Count => open.Count;

    public static Component? Top => Latest<Component>();

    /// <summary>The topmost of this kind.</summary>
    public static T? Latest<T>()
        where T : Component => open.FindLast(static front => front is T && front.Exists()) as T;

    public static void Add(Component front) => open.Add(front);

    public static void Remove(Component front) => open.Remove(front);
}
