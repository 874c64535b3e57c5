/*
 * Reads template files into a tree of elements that remember where they and their attributes were
 * written. Read and ReadHead both start with ReadTag; Read then descends through ReadElement,
 * while ReadHead stops after the top tag. The tree can be changed afterwards with Add and Set, and
 * searched with FindNode, which goes down through Children while Fits checks the path upwards
 * through Parent. Places travel with the entries, so a fault can be reported where the text stands
 * even after an attribute was taken over by another element.
 */
namespace Engine;

using System.Xml;

/// <summary>Where something stands in a template file.</summary>
public readonly record struct Place(string File, int Line, int Column)
{
    public override string ToString() => $"{File}({Line},{Column})";
}

/// <summary>Something wrong in a template: one line.</summary>
public readonly record struct Fault(Place Place, string Text)
{
    public override string ToString() => $"{Place}: {Text}";
}

/// <summary>An attribute; bindings do not reach beyond the shared template it was written in.</summary>
readonly record struct Entry(string Name, string Value, Place Place, Border? Border = null);

/// <summary>The root node of one use of a shared template.</summary>
sealed class Border
{
    public Markup? Root { get; set; }
}

/// <summary>An element of a template file.</summary>
sealed class Markup(string name, Place place)
{
    public string Name => name;
    public Place Place => place;
    public Markup? Parent { get; private set; }

    /// <summary>On the root of a copied shared template: the node that further children go under.</summary>
    public Markup? Slot { get; set; }
    public List<Entry> Entries { get; } = [];
    public List<Markup> Children { get; } = [];

    /// <summary>Lower case makes a node, a capital a component.</summary>
    public bool IsComponent => char.IsUpper(name[0]);

    /// <summary>
    /// The value of the first entry of that name, or null. It matters for "as", which may stand
    /// here several times.
    /// </summary>
    public string? this[string entry]
    {
        get
        {
            foreach (var e in Entries)
                if (e.Name == entry)
                    return e.Value;
            return null;
        }
    }

    /// <summary>
    /// Falls back to the element's own place, so a report has somewhere to point when the attribute
    /// is missing.
    /// </summary>
    public Place PlaceOf(string entry)
    {
        foreach (var e in Entries)
            if (e.Name == entry)
                return e.Place;
        return place;
    }

    /// <summary>
    /// Sets both directions, as Fits relies on Parent and FindNode on Children. A former parent's
    /// list is not touched.
    /// </summary>
    public void Add(Markup child)
    {
        child.Parent = this;
        Children.Add(child);
    }

    /// <summary>Replaces an attribute; names of bindings gather.</summary>
    public void Set(Entry entry)
    {
        // Each "as" is added as a further entry, so bindings from several places all stay. Other
        // names are replaced where they stand, which keeps the order.
        if (entry.Name != "as")
            for (var i = 0; i < Entries.Count; i++)
                if (Entries[i].Name == entry.Name)
                {
                    Entries[i] = entry;
                    return;
                }
        Entries.Add(entry);
    }

    /// <summary>What the node will be called.</summary>
    public string NodeName
    {
        get
        {
            if (this["name"] is { } given)
                return given;
            if (this["as"] is { } bound)
                return FirstBinding(bound);
            return name;
        }
    }

    /// <summary>
    /// The first name without its index: "items[2] title" gives "items".
    /// </summary>
    public static string FirstBinding(string names)
    {
        var first = names.AsSpan().Trim();
        var end = first.IndexOfAny(" [\t\n");
        return (end < 0 ? first : first[..end]).ToString();
    }

    /// <summary>
    /// Depth first, the node itself before its children. Components are passed over with all that
    /// is in them.
    /// </summary>
    public Markup? FindNode(ReadOnlySpan<char> path)
    {
        if (Fits(path))
            return this;
        foreach (var child in Children)
            if (!child.IsComponent && child.FindNode(path) is { } found)
                return found;
        return null;
    }

    /// <summary>
    /// Compares from the last name backwards: "panel/title" fits a node title whose parent is
    /// panel. The parents may lie above the node where the search began.
    /// </summary>
    bool Fits(ReadOnlySpan<char> path)
    {
        var cut = path.LastIndexOf('/');
        if (cut < 0)
            return path.SequenceEqual(NodeName);
        return path[(cut + 1)..].SequenceEqual(NodeName) && Parent != null && Parent.Fits(path[..cut]);
    }

    // ---- reading

    static readonly XmlReaderSettings settings = new()
    {
        DtdProcessing = DtdProcessing.Prohibit,
        IgnoreComments = true,
        IgnoreWhitespace = true,
        IgnoreProcessingInstructions = true,
    };

    /// <summary>Reads a whole file. Throws XmlException with its line.</summary>
    public static Markup Read(Stream stream, string file)
    {
        using var reader = XmlReader.Create(stream, settings);
        reader.MoveToContent();
        return ReadElement(reader, (IXmlLineInfo)reader, file);
    }

    /// <summary>Reads only the top element's attributes.</summary>
    public static Markup ReadHead(Stream stream, string file)
    {
        using var reader = XmlReader.Create(stream, settings);
        reader.MoveToContent();
        // Stops after the tag, so mistakes further down do not show here.
        return ReadTag(reader, (IXmlLineInfo)reader, file);
    }

    static Markup ReadTag(XmlReader reader, IXmlLineInfo at, string file)
    {
        var element = new Markup(reader.Name, new(file, at.LineNumber, at.LinePosition));
        while (reader.MoveToNextAttribute())
            element.Entries.Add(new(reader.Name, reader.Value, new(file, at.LineNumber, at.LinePosition)));
        // Back from the last attribute to the element; otherwise IsEmptyElement would be asked of
        // an attribute.
        reader.MoveToElement();
        return element;
    }

    /// <summary>
    /// Starts on the opening tag and leaves the reader behind the element's end. The loop therefore
    /// needs no Read after a child, and an EndElement it meets is its own.
    /// </summary>
    static Markup ReadElement(XmlReader reader, IXmlLineInfo at, string file)
    {
        var element = ReadTag(reader, at, file);
        if (reader.IsEmptyElement)
        {
            // An element such as <a/> has no end tag to wait for.
            reader.Read();
            return element;
        }
        reader.Read();
        while (reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                element.Add(ReadElement(reader, at, file));
            else if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA)
                throw new XmlException("loose text between elements", null, at.LineNumber, at.LinePosition);
            else if (!reader.Read())
                throw new XmlException("the file ends too early", null, at.LineNumber, at.LinePosition);
        }
        reader.Read();
        return element;
    }
}
