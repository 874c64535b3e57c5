namespace Engine;

/// <summary>Names of the drawing layers 0 to 31; the client registers its own.</summary>
public static class Layers
{
    static readonly Dictionary<string, int> all = [];

    public static void Register(int layer, string name) => all[name] = layer;

    /// <summary>Takes the names and numbers of an enum.</summary>
    public static void Register<T>()
        where T : struct, Enum
    {
        foreach (var layer in Enum.GetValues<T>())
            all[layer.ToString()] = Convert.ToInt32(layer);
    }

    /// <summary>The number of a name, or the number itself; -1 if there is no such layer.</summary>
    public static int Find(string name)
    {
        if (all.TryGetValue(name, out var layer))
            return layer;
        return int.TryParse(name, out layer) && layer is >= 0 and < 32 ? layer : -1;
    }

    /// <summary>One bit for each name; null if one is unknown.</summary>
    public static int? Mask(string names)
    {
        var mask = 0;
        foreach (var name in Values.Split(names))
        {
            if (Find(name) is not (>= 0 and var layer))
                return null;
            mask |= 1 << layer;
        }
        return mask;
    }
}

/// <summary>Marks a number that holds a set of layers: templates name them.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LayersAttribute : Attribute;
