namespace Engine;

/// <summary>Turns a template file into a plan: finds classes and fields, reads values, resolves bindings.</summary>
sealed partial class PlanBuilder(TemplateIndex index, Expansion expansion)
{
    readonly List<Markup> elements = [];
    readonly List<NodePlan> nodes = [];
    readonly List<ComponentPlan> components = [];
    readonly Dictionary<Markup, int> places = new(ReferenceEqualityComparer.Instance);

    /// <summary>The capitalised element that each component was written as; null for those of node elements.</summary>
    readonly List<Markup?> written = [];

    /// <summary>Every attribute that filled a field, if somebody asks: the content check looks behind them.</summary>
    public List<(Type Type, string Text, Place Place)>? Uses { get; init; }
    public List<Markup> Elements => elements;
    public List<NodePlan> Nodes => nodes;
    public List<ComponentPlan> Components => components;

    public Plan Build(TemplateFile file)
    {
        var top = expansion.Read(file);
        foreach (var child in top?.Children ?? [])
        {
            if (nodes.Count > 0 && file.Kind == "template")
            {
                Report(child.Place, "a template has one root");
                break;
            }
            AddNode(expansion.Expand(child, null), -1, -1);
        }
        if (nodes.Count > 0 && elements[0]["name"] == null && elements[0]["as"] == null)
            nodes[0].Name = file.Key[(file.Key.LastIndexOf('/') + 1)..];
        for (var i = 0; i < nodes.Count; i++)
            Fill(i);
        for (var i = 0; i < nodes.Count; i++)
            foreach (var entry in elements[i].Entries)
                if (entry.Name == "as")
                    Bind(i, entry);
        for (var i = 0; i < nodes.Count; i++)
            RequireFields(i);
        if (nodes.Count == 0 && expansion.Faults.Count == 0)
            Report(new(file.Shown, 1, 1), "there is no node in it");
        if (expansion.Faults.Count > 0)
            AddMark();
        return new([.. nodes], [.. components], [.. expansion.Files], [.. expansion.Faults]);
    }

    /// <summary>A required field must be filled by every template in which its class stands.</summary>
    void RequireFields(int place)
    {
        var node = nodes[place];
        for (var i = node.FirstComponent; i < node.FirstComponent + node.ComponentCount; i++)
            foreach (var field in Fields.RequiredOf(components[i].Type))
                if (!components[i].Fields.ContainsKey(field))
                    Report(
                        (written[i] ?? elements[place]).Place,
                        $"{components[i].Type.Name} needs \"{field.Name}\", which nothing here fills"
                    );
    }

    void Report(Place place, string text) => expansion.Report(place, text);

    void AddNode(Markup element, int parent, int layer)
    {
        if (element.IsComponent || element.Name is "when" or "set")
        {
            Report(element.Place, $"<{element.Name}> does not stand here");
            return;
        }
        if (Engine.Elements.Find(element.Name) is not { } types)
        {
            Report(element.Place, $"there is no element <{element.Name}>");
            types = Engine.Elements.Find("fault")!;
        }
        if (element["layer"] is { } named)
        {
            layer = Layers.Find(named);
            if (layer < 0)
                Report(element.PlaceOf("layer"), $"there is no layer \"{named}\"");
        }
        var place = nodes.Count;
        var node = new NodePlan
        {
            Name = element.NodeName,
            Source = element.Place.ToString(),
            Parent = parent,
            Layer = layer,
            FirstComponent = components.Count,
        };
        nodes.Add(node);
        elements.Add(element);
        places[element] = place;
        foreach (var type in types)
            AddComponent(type, null);
        foreach (var child in element.Children)
            if (child.IsComponent)
            {
                if (ComponentTypes.Find(child.Name, out var reason) is { } type)
                    AddComponent(type, child);
                else
                    Report(child.Place, reason!);
            }
        if (element.Children.Exists(static c => c.Name == "when"))
            AddComponent(typeof(Adapting), element);
        node.ComponentCount = components.Count - node.FirstComponent;
        foreach (var child in element.Children)
            if (!child.IsComponent && child.Name != "when" && !IsField(child, types))
                AddNode(child, place, layer);
    }

    /// <summary>An entry or record of the node's own component, such as those of a drop-down.</summary>
    static bool IsField(Markup element, Type[] types) =>
        Engine.Elements.Find(element.Name) == null && Array.Exists(types, t => FieldNames.Find(t, element.Name) != null);

    void AddComponent(Type type, Markup? element)
    {
        components.Add(new(type));
        written.Add(element);
    }

    void Fill(int place)
    {
        var node = nodes[place];
        var element = elements[place];
        var look = new Look(this, element.Entries, place);
        node.Frame = look.Frame;
        node.Hidden = look.Hidden;
        node.Tag = look.Tag;
        node.Turn = look.Turn;
        node.Scale = look.Scale;
        for (var i = 0; i < node.ComponentCount; i++)
        {
            var component = components[node.FirstComponent + i];
            if (written[node.FirstComponent + i] is { } own)
            {
                if (own != element)
                    FillFields(component.Type, component.Fields, own, place);
            }
            else if (look.Fields[i] is { } fields)
            {
                foreach (var (field, value) in fields)
                    component.Fields[field] = value;
                foreach (var child in element.Children)
                    if (!child.IsComponent && IsField(child, [component.Type]))
                        FillField(component.Type, component.Fields, child, place);
                if (
                    !look.Frame.Sized
                    && typeof(Picture).IsAssignableFrom(component.Type)
                    && fields.Keys.Any(static f => f.FieldType == typeof(Sprite))
                )
                    node.SizedBy = node.FirstComponent + i;
            }
        }
        if (element.Children.Exists(static c => c.Name == "when"))
            AddAdapting(place, look);
    }

    /// <summary>Says on the screen what is wrong.</summary>
    void AddMark()
    {
        var mark = new ComponentPlan(typeof(FaultMark));
        mark.Fields[FieldNames.Find(typeof(FaultMark), "message")!] = new Constant(string.Join('\n', expansion.Faults));
        // A scene's first node may be a camera, in whose measure a letter fills the screen.
        var canvas = nodes.FindIndex(n =>
            !n.Hidden && components.GetRange(n.FirstComponent, n.ComponentCount).Exists(static c => c.Type == typeof(Canvas))
        );
        var parent = canvas < 0 && nodes.Count > 0 ? 0 : canvas;
        nodes.Add(
            new()
            {
                Name = "Fault",
                Source = "",
                Layer = parent < 0 ? -1 : nodes[parent].Layer,
                Parent = parent,
                FirstComponent = components.Count,
                ComponentCount = 1,
                Frame = new(new(0, 1), new(0, 1), new(0, 1), default, new(200, 28), true),
            }
        );
        components.Add(mark);
    }
}
