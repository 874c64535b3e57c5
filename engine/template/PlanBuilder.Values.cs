/*
 * Turns the text of attributes and child elements into sources, which give the fields their values
 * when a plan is copied. FillFields sends attributes to Put and children to FillField, which comes
 * back to FillFields for records, so they may be nested. References are followed through the
 * markup by Walk and then turned into node and component indices by PartOf. Bind goes the other
 * way: a node looks upwards for a component that wants it. It needs elements, places, nodes,
 * components and written to agree with each other.
 */
namespace Engine;

using System.Reflection;

sealed partial class PlanBuilder
{
    /// <summary>Attributes fill fields; elements inside fill records or add entries to lists.</summary>
    void FillFields(Type type, Dictionary<FieldInfo, Source> into, Markup element, int node)
    {
        // Clips are treated apart only if the field really is a ClipSet; another field named clips
        // is filled like the rest.
        var clips = FieldNames.Find(type, "clips") is { } own && own.FieldType == typeof(ClipSet) ? own : null;
        if (clips != null)
            FillClips(clips, into, element);
        // Attributes go first, so that child elements can add to a list of references which an
        // attribute has begun.
        foreach (var entry in element.Entries)
        {
            if (clips != null && entry.Name == "clips")
                continue;
            if (FieldNames.Find(type, entry.Name) is { } field)
                Put(type, into, field, entry, node);
            else
                Report(entry.Place, $"{type.Name} has no field \"{entry.Name}\"");
        }
        foreach (var child in element.Children)
            if (clips == null || child.Name != "clip")
                FillField(type, into, child, node);
    }

    void FillField(Type type, Dictionary<FieldInfo, Source> into, Markup element, int node)
    {
        if (FieldNames.Find(type, element.Name) is not { } field)
            Report(element.Place, $"{type.Name} has no field \"{element.Name}\"");
        else if (FieldNames.EntryOf(field.FieldType) is { } entry)
        {
            // Elements of the same name gather in one list. A value that is not a ListSource is
            // replaced by a new list.
            if (into.GetValueOrDefault(field) is not ListSource list)
            {
                list = new(field.FieldType, entry);
                into[field] = list;
            }
            // An entry that could not be read is added as null, so those after it keep their
            // index.
            list.Items.Add(Item(entry, element, node));
        }
        else if (!IsRecord(field.FieldType))
            Report(element.Place, $"{type.Name}.{element.Name} is written as an attribute");
        else
        {
            // A second element of the same name goes on filling the same record.
            if (into.GetValueOrDefault(field) is not RecordSource record)
            {
                record = new(field.FieldType);
                into[field] = record;
            }
            FillFields(field.FieldType, record.Fields, element, node);
        }
    }

    void Put(Type owner, Dictionary<FieldInfo, Source> into, FieldInfo field, Entry entry, int node)
    {
        // Noted before reading, so values that turn out wrong are in it too.
        Uses?.Add((field.FieldType, entry.Value, entry.Place));
        if (field.IsDefined(typeof(LayersAttribute)))
        {
            // One bit for each layer: "0 3" gives 1 + 8 = 9.
            if (Layers.Mask(entry.Value) is { } mask)
                into[field] = new Constant(mask);
            else
                Report(entry.Place, $"there is no such layer in \"{entry.Value}\"");
            return;
        }
        if (ValueOf(field.FieldType, entry, node) is { } value)
            into[field] = value;
        else
            Report(entry.Place, $"{owner.Name}.{entry.Name} cannot be \"{entry.Value}\"");
    }

    Source? Item(Type type, Markup element, int node)
    {
        var value = element.Entries.Find(static e => e.Name == "value");
        // A value attribute stands for the whole entry, unless the entry is a record with a field
        // called value; then it fills that field.
        if (!IsRecord(type) || (value.Name != null && FieldNames.Find(type, "value") == null))
        {
            // An entry without a value is an empty string in a list of strings; for other types it
            // is null, without a report.
            if (value.Name == null)
                return type == typeof(string) ? new Constant("") : null;
            Uses?.Add((type, value.Value, value.Place));
            var source = ValueOf(type, value, node);
            if (source == null)
                Report(value.Place, $"{type.Name} cannot be \"{value.Value}\"");
            return source;
        }
        var record = new RecordSource(type);
        FillFields(type, record.Fields, element, node);
        return record;
    }

    static bool IsRecord(Type type) =>
        !type.IsPrimitive && !type.IsEnum && type != typeof(string) && !IsReference(type) && !Values.IsAsset(type);

    /// <summary>
    /// Interfaces count because components can implement them; PartOf then finds the first that
    /// does.
    /// </summary>
    static bool IsReference(Type type) => type == typeof(Node) || typeof(Component).IsAssignableFrom(type) || type.IsInterface;

    Source? ValueOf(Type type, Entry entry, int node)
    {
        if (IsReference(type))
            return Refer(type, entry, entry.Value, node);
        if (FieldNames.EntryOf(type) is not { } item || !IsReference(item))
            return Values.Parse(type, entry.Value);
        var list = new ListSource(type, item);
        foreach (var path in Values.Split(entry.Value))
        {
            // One path that leads nowhere spoils the whole list, and the caller reports the
            // attribute once.
            if (Refer(item, entry, path, node) is not { } one)
                return null;
            list.Items.Add(one);
        }
        return list;
    }

    // ---- references

    Source? Refer(Type type, Entry entry, string path, int node)
    {
        if (path.StartsWith("template:", StringComparison.Ordinal))
        {
            path = path[9..];
            if (index.Get("template", path) == null)
                Report(entry.Place, $"there is no template \"{path}\"");
            // Returned even for an unknown template: null would bring a second report from the
            // caller.
            return new Prototype(path, type);
        }
        return Walk(elements[node], entry, path) is { } found ? PartOf(type, places[found], -1) : null;
    }

    /// <summary>Follows a path from a node; with a / in front from the root of its template.</summary>
    Markup? Walk(Markup from, Entry entry, string path)
    {
        var at = from;
        if (path.StartsWith('/'))
        {
            // Climbs to the root of the shared template the entry was written in, or to the top if
            // it has no border.
            while (at.Parent != null && at != entry.Border?.Root)
                at = at.Parent;
            path = path[1..];
            // Scenes have several roots: there the first name may be a root's.
            var name = path.Split('/')[0];
            // A child of the root goes before another root of that name. For "/hud/score" with a
            // root hud, the walk goes on from hud with "score".
            if (Below(at, name) == null && elements.Find(e => e.Parent == null && e.NodeName == name) is { } root)
            {
                at = root;
                path = path[name.Length..].TrimStart('/');
            }
        }
        foreach (var step in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            var next = step switch
            {
                "." => at,
                ".." => at.Parent,
                _ => Below(at, step),
            };
            if (next == null)
                return null;
            at = next;
        }
        return at;
    }

    static Markup? Below(Markup node, string name) =>
        node.Children.Find(c => !c.IsComponent && c.Name != "when" && c.NodeName == name);

    /// <summary>The node, or its first component of the type; null if it has none.</summary>
    Reference? PartOf(Type type, int node, int without)
    {
        if (type == typeof(Node))
            return new(node, -1);
        var plan = nodes[node];
        for (var i = plan.FirstComponent; i < plan.FirstComponent + plan.ComponentCount; i++)
            if (i != without && type.IsAssignableFrom(components[i].Type))
                return new(node, i);
        return null;
    }

    /// <summary>Gives the node to the nearest component on it or above that has a field for it.</summary>
    void Bind(int node, Entry entry)
    {
        foreach (var written in Values.Split(entry.Value))
        {
            var name = written;
            // -2 is a plain name, -1 is "[]" and appends, 0 to 9999 is a position and -3 an index
            // that cannot be read. In "slots[3]" open is 5 and the 3 is cut out; "slots[]" is 7
            // long, which is open + 2.
            var index = -2;
            if (written.EndsWith(']') && written.IndexOf('[') is > 0 and var open)
            {
                name = written[..open];
                index =
                    written.Length == open + 2 ? -1
                    : int.TryParse(written[(open + 1)..^1], out var n) && n is >= 0 and < 10000 ? n
                    : -3;
            }
            if (index == -3 || !Bind(node, entry, name, index))
                Report(entry.Place, $"no component on or above {elements[node].NodeName} has a field \"{written}\" that fits");
        }
    }

    /// <summary>Components written in the same file come first: whoever uses a shared template need not know the classes inside it.</summary>
    bool Bind(int node, Entry entry, string name, int index) =>
        Bind(node, entry, name, index, inSameFile: true) || Bind(node, entry, name, index, inSameFile: false);

    /// <summary>
    /// Goes from the node upwards and gives it to the first component that fits. The root of the
    /// entry's shared template is still tried, then the search ends.
    /// </summary>
    bool Bind(int node, Entry entry, string name, int index, bool inSameFile)
    {
        for (var at = elements[node]; at != null; at = at.Parent)
        {
            var plan = nodes[places[at]];
            for (var i = plan.FirstComponent; i < plan.FirstComponent + plan.ComponentCount; i++)
            {
                // A component without markup of its own counts as written where its element
                // stands.
                if (inSameFile && (written[i] ?? at).Place.File != entry.Place.File)
                    continue;
                if (FieldNames.Find(components[i].Type, name) is not { } field)
                    continue;
                // With brackets the field must be a list or array, and its entry type has to fit;
                // otherwise the field's own type.
                var type = index == -2 ? field.FieldType : FieldNames.EntryOf(field.FieldType);
                // Leaving out component i keeps it from being bound to itself.
                if (type == null || !IsReference(type) || PartOf(type, node, i) is not { } part)
                    continue;
                var fields = components[i].Fields;
                if (index == -2)
                {
                    // Reported, yet the later binding wins.
                    if (fields.GetValueOrDefault(field) is Reference)
                        Report(entry.Place, $"{components[i].Type.Name}.{name} is bound to another node already");
                    fields[field] = part;
                    return true;
                }
                if (fields.GetValueOrDefault(field) is not ListSource list)
                {
                    list = new(field.FieldType, type);
                    fields[field] = list;
                }
                if (index < 0)
                    list.Items.Add(part);
                else
                    list.Put(index, part);
                return true;
            }
            if (at == entry.Border?.Root)
                return false;
        }
        return false;
    }
}
