namespace Engine;

/// <summary>What a lower-case element stands for: a node with these components.</summary>
static class Elements
{
    static readonly Dictionary<string, string[]> classes = new()
    {
        ["node"] = [],
        ["fault"] = ["FaultMark"],
        ["picture"] = ["Picture"],
        ["raw"] = ["RawPicture"],
        ["text"] = ["Text"],
        ["button"] = ["Picture", "Button"],
        ["toggle"] = ["Picture", "Toggle"],
        ["slider"] = ["Slider"],
        ["scroll"] = ["ScrollView"],
        ["input"] = ["TextInput"],
        ["dropdown"] = ["Dropdown"],
        ["canvas"] = ["Canvas"],
        ["camera"] = ["Camera"],
        ["particles"] = ["Particles"],
        ["area"] = ["TouchArea"],
        ["group"] = ["Group"],
        ["mask"] = ["ClipMask"],
        ["quad"] = ["Quad"],
    };

    static readonly HashSet<string> nodeAttributes =
    [
        "name",
        "hidden",
        "layer",
        "tag",
        "turn",
        "scale",
        "at",
        "pos",
        "size",
        "edges",
        "pivot",
        "as",
        "slot",
        "style",
    ];

    static readonly Dictionary<string, Type[]?> found = [];

    /// <summary>Attributes that every node has; all others belong to its components.</summary>
    public static bool IsOfNode(string attribute) => nodeAttributes.Contains(attribute);

    /// <summary>Null for an unknown element.</summary>
    public static Type[]? Find(string element)
    {
        lock (found)
        {
            if (found.TryGetValue(element, out var types))
                return types;
            types = classes.TryGetValue(element, out var names)
                ? [.. names.Select(static n => typeof(Node).Assembly.GetType("Engine." + n)).OfType<Type>()]
                : null;
            found[element] = types;
            return types;
        }
    }
}
