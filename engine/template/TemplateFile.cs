namespace Engine;

using System.Xml;

/// <summary>A template, scene, clips or styles file as it was saved at one time.</summary>
sealed class TemplateFile(string full, string shown, DateTime saved)
{
    readonly Lock gate = new();

    // Plans are what stays; only shared files are read again, and seldom.
    readonly WeakReference<Markup?> kept = new(null);

    public string Full => full;

    /// <summary>The name that faults are reported with.</summary>
    public string Shown => shown;
    public DateTime Saved => saved;
    public string Kind { get; private set; } = "";

    /// <summary>The path, or a scene's id; unique within its kind.</summary>
    public string Key { get; private set; } = "";
    public string? Singleton { get; private set; }
    public Fault? Broken { get; private set; }

    public bool IsFresh => File.GetLastWriteTimeUtc(full) == saved;

    /// <summary>Reads the top element only: start-up asks this of every file.</summary>
    public void ReadHead()
    {
        try
        {
            using var stream = new FileStream(full, FileMode.Open, FileAccess.Read, FileShare.ReadWrite, 1024);
            var head = Markup.ReadHead(stream, shown);
            Kind = head.Name;
            Key = head[Kind == "scene" ? "id" : "path"] ?? "";
            Singleton = head["for"];
            if (Kind is not ("template" or "scene" or "clips" or "styles"))
                Broken = new(head.Place, $"a file cannot begin with <{Kind}>");
            else if (Key.Length == 0 && Kind != "styles")
                Broken = new(head.Place, $"<{Kind}> needs {(Kind == "scene" ? "an id" : "a path")}");
        }
        catch (Exception e)
        {
            Broken = FaultOf(e);
        }
    }

    /// <summary>The parsed file; null if it is broken.</summary>
    public Markup? Root
    {
        get
        {
            lock (gate)
            {
                if (kept.TryGetTarget(out var root) || Broken != null)
                    return root;
                try
                {
                    using var stream = File.OpenRead(full);
                    root = Markup.Read(stream, shown);
                    kept.SetTarget(root);
                }
                catch (Exception e)
                {
                    Broken = FaultOf(e);
                }
                return root;
            }
        }
    }

    Fault FaultOf(Exception e) =>
        e is XmlException xml
            ? new(
                new(shown, xml.LineNumber, xml.LinePosition),
                xml.Message.Replace($" Line {xml.LineNumber}, position {xml.LinePosition}.", "")
            )
            : new(new(shown, 1, 1), e.Message);
}
