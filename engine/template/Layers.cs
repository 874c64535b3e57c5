namespace Engine;

/// <summary>Names of the drawing layers 0 to 31; the client registers its own.</summary>
public static class Layers
{
    static readonly Dictionary<string, int> all = [];

    public static void Register(int layer, string name) => all[name] = layer;

    /// <summary>The number of a name, or the number itself; -1 if there is no such layer.</summary>
    public static int Find(string name)
    {
        if (all.TryGetValue(name, out var layer)) return layer;
        return int.TryParse(name, out layer) && layer is >= 0 and < 32 ? layer : -1;
    }
}
