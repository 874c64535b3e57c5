namespace Engine;

/// <summary>Writes styles and shared templates out, so that one plain tree of nodes is left.</summary>
sealed class Expansion(TemplateIndex index, string top)
{
    readonly Stack<string> open = new([top]);
    Dictionary<string, Markup>? styles;

    public List<Fault> Faults { get; } = [];

    /// <summary>Every file that was used: a copy made after one of them was saved is made anew.</summary>
    public HashSet<TemplateFile> Files { get; } = [];

    public void Report(Place place, string text)
    {
        var fault = new Fault(place, text);
        if (!Faults.Contains(fault))
            Faults.Add(fault);
    }

    public Markup? Read(TemplateFile file)
    {
        Files.Add(file);
        var root = file.Root;
        if (file.Broken is { } fault)
            Report(fault.Place, fault.Text);
        return root;
    }

    /// <summary>A copy that may be changed, without styles and shared templates.</summary>
    public Markup Expand(Markup element, Border? border)
    {
        if (element.IsComponent)
            return Copy(element, border);
        if (element.Name == "use")
            return Use(element, border);
        var copy = new Markup(element.Name, element.Place);
        foreach (var entry in Styled(element))
            copy.Set(entry with { Border = border });
        foreach (var child in element.Children)
            copy.Add(Expand(child, border));
        return copy;
    }

    /// <summary>Components keep what they say: a field may well be called style or use.</summary>
    static Markup Copy(Markup element, Border? border)
    {
        var copy = new Markup(element.Name, element.Place);
        foreach (var entry in element.Entries)
            copy.Entries.Add(entry with { Border = border });
        foreach (var child in element.Children)
            copy.Add(Copy(child, border));
        return copy;
    }

    // ---- styles

    /// <summary>The attributes of the styles, then its own: later ones win.</summary>
    IEnumerable<Entry> Styled(Markup element)
    {
        if (element["style"] is not { } names)
            return element.Entries;
        var all = new List<Entry>();
        AddStyles(names, element.PlaceOf("style"), all, 0);
        all.AddRange(element.Entries.Where(static e => e.Name != "style"));
        return all;
    }

    void AddStyles(string names, Place place, List<Entry> into, int depth)
    {
        foreach (var name in Values.Split(names))
        {
            if (!Styles.TryGetValue(name, out var style))
            {
                Report(place, $"there is no style \"{name}\"");
                continue;
            }
            if (depth > 20)
            {
                Report(style.Place, $"style \"{name}\" builds on itself");
                return;
            }
            if (style["style"] is { } basis)
                AddStyles(basis, style.PlaceOf("style"), into, depth + 1);
            into.AddRange(style.Entries.Where(static e => e.Name is not ("name" or "style")));
        }
    }

    Dictionary<string, Markup> Styles
    {
        get
        {
            if (styles == null)
            {
                styles = [];
                foreach (var file in index.Styles)
                foreach (var style in Read(file)?.Children ?? [])
                    if (!styles.TryAdd(style["name"] ?? "", style))
                        Report(style.Place, $"there are two styles \"{style["name"]}\"");
            }
            foreach (var file in index.Styles)
                Files.Add(file);
            return styles;
        }
    }

    // ---- shared templates

    Markup Use(Markup use, Border? border)
    {
        var path = use["template"] ?? "";
        var file = index.Get("template", path);
        var source = file == null || open.Contains(path) ? null : Read(file)?.Children.FirstOrDefault();
        if (source == null)
        {
            if (file?.Broken == null)
                Report(
                    use.PlaceOf("template"),
                    file == null ? $"there is no template \"{path}\"" : $"template \"{path}\" uses itself or is empty"
                );
            source = new Markup("fault", use.Place);
        }
        open.Push(path);
        var inner = new Border();
        var root = Expand(source, inner);
        inner.Root = root;
        open.Pop();
        var marked = FindSlot(root, inner) ?? root;
        // The marked node, or the root, may itself be a shared template with a slot.
        var slot = marked.Slot ?? marked;
        root.Slot = slot;
        // Bound for itself, a shared template's root is called after its place here, not after its field there.
        if (root["name"] == null && use["name"] == null)
            root.Set(
                new("name", use["as"] is { } bound ? Markup.FirstBinding(bound) : path[(path.LastIndexOf('/') + 1)..], use.Place)
            );
        foreach (var entry in Styled(use))
        {
            if (entry.Name == "template")
                continue;
            if (entry.Name == "as" && use["name"] == null)
                root.Set(new("name", Markup.FirstBinding(entry.Value), entry.Place));
            root.Set(entry with { Border = border });
        }
        foreach (var child in use.Children)
        {
            if (child.Name == "set")
                Change(root, child, border);
            else if (child.Name == "when")
                root.Add(Expand(child, border));
            else if (child.IsComponent)
                AddComponent(root, Copy(child, border));
            else
                slot.Add(Expand(child, border));
        }
        return root;
    }

    /// <summary>Its own slot only: those of templates it uses itself are taken.</summary>
    static Markup? FindSlot(Markup node, Border border)
    {
        foreach (var entry in node.Entries)
            if (entry is { Name: "slot", Value: "true" } && entry.Border == border)
                return node;
        foreach (var child in node.Children)
            if (FindSlot(child, border) is { } found)
                return found;
        return null;
    }

    void Change(Markup root, Markup set, Border? border)
    {
        var name = set["node"] ?? "";
        if (root.FindNode(name) is not { } node)
        {
            Report(set.PlaceOf("node"), $"the template has no node \"{name}\"");
            return;
        }
        var isNamed = node["name"] != null;
        foreach (var entry in Styled(set))
        {
            if (entry.Name == "node")
                continue;
            // Binding it here as well must not rename it.
            if (entry.Name == "as" && !isNamed)
                node.Set(new("name", node.NodeName, entry.Place));
            node.Set(entry with { Border = border });
        }
        foreach (var child in set.Children)
            if (child.IsComponent)
                AddComponent(node, Copy(child, border));
            else
                node.Add(Expand(child, border));
    }

    /// <summary>One that the node has already gets the attributes, a new one is added.</summary>
    static void AddComponent(Markup node, Markup component)
    {
        if (node.Children.Find(c => c.Name == component.Name) is not { } known)
        {
            node.Add(component);
            return;
        }
        foreach (var entry in component.Entries)
            known.Set(entry);
        foreach (var child in component.Children)
            known.Add(child);
    }
}
