/*
 * Holds a template as flat arrays and makes copies of its nodes from them. Make builds the nodes
 * and components, fills the fields, takes missing sizes from sprites and attaches the parts; the
 * order matters, because fields may refer to any node of the copy and sizes need the sprites. If
 * pictures are still to be loaded, the copy is handed to Veils together with the background work.
 * Prepare loads the same pictures but waits for them. IsFresh and IsOf tell whether the files
 * behind the plan are still the same.
 */
namespace Engine;

using System.Numerics;
using System.Reflection;

/// <summary>A node of a plan; its parent stands before it.</summary>
sealed class NodePlan
{
    public required string Name;
    public required string Source;
    /// <summary>
    /// Index of the parent in the plan's nodes; negative for a root.
    /// </summary>
    public required int Parent;
    public string Tag = "";
    public bool Hidden;
    /// <summary>
    /// Below zero the node takes the layer given to Make.
    /// </summary>
    public int Layer = -1;
    public float Turn;
    public Vector2 Scale = Vector2.One;
    public Frame Frame;
    /// <summary>
    /// The node's run in the plan's components.
    /// </summary>
    public int FirstComponent,
        ComponentCount;

    /// <summary>Where no size is written, the picture of this component gives it.</summary>
    public int SizedBy = -1;
}

sealed class ComponentPlan(Type type)
{
    public Type Type => type;
    public Dictionary<FieldInfo, Source> Fields { get; } = [];
}

/// <summary>A template made ready for fast copies.</summary>
sealed class Plan(NodePlan[] nodes, ComponentPlan[] components, TemplateFile[] files, Fault[] faults)
{
    static int versions;

    /// <summary>
    /// Same order as components. The fields are copied out once, so later changes to a
    /// ComponentPlan do not reach the copies.
    /// </summary>
    readonly (FieldInfo Field, Source Value)[][] settings =
    [
        .. components.Select(static c => c.Fields.Select(static f => (f.Key, f.Value)).ToArray()),
    ];
    /// <summary>
    /// Sprites written directly in a component's field, each path once with the first node that
    /// uses it. Those inside lists or records are not gathered.
    /// </summary>
    readonly (string Path, string Source)[] pictures =
    [
        .. nodes
            .SelectMany(
                n => components.AsSpan(n.FirstComponent, n.ComponentCount).ToArray().SelectMany(static c => c.Fields),
                static (n, f) => (n.Source, f.Key, f.Value)
            )
            .Where(static f => f.Key.FieldType == typeof(Sprite) && f.Value is Asset)
            .Select(static f => (((Asset)f.Value).Path, f.Source))
            .DistinctBy(static p => p.Path),
    ];
    /// <summary>
    /// The frame of the last look at the files; -1 makes IsFresh look again.
    /// </summary>
    long asked = -1;
    bool fresh = true;
    BackgroundWork? loading;

    public int Version { get; } = ++versions;
    public Fault[] Faults => faults;

    /// <summary>False once a file that went into it was saved again; looked up once a frame.</summary>
    public bool IsFresh
    {
        get
        {
            if (asked == Clock.Frame)
                return fresh;
            asked = Clock.Frame;
            fresh = Array.TrueForAll(files, static f => f.IsFresh);
            return fresh;
        }
    }

    /// <summary>Whether an index still knows all its files as they were.</summary>
    public bool IsOf(TemplateIndex index)
    {
        // Drops the remembered answer, so the next IsFresh asks the files anew.
        asked = -1;
        return Array.TrueForAll(files, index.Knows);
    }

    /// <summary>The roots of a copy that is in no scene yet.</summary>
    public Node[] Make(int layer)
    {
        var copy = new Copy(new Node[nodes.Length], new Component[components.Length]);
        var roots = 0;
        for (var i = 0; i < nodes.Length; i++)
        {
            var node = MakeNode(nodes[i], layer, copy);
            copy.Nodes[i] = node;
            if (nodes[i].Parent < 0)
                roots++;
            else
                copy.Nodes[nodes[i].Parent].AddLoose(node);
        }
        // Only now, when all nodes and components exist, can a reference to a later one be
        // resolved.
        try
        {
            Fill(copy);
        }
        finally
        {
            Log.Place = null;
        }
        for (var i = 0; i < nodes.Length; i++)
            if (nodes[i].SizedBy >= 0)
                TakeSize(nodes[i], copy);
        var made = new Node[roots];
        var count = 0;
        for (var i = 0; i < nodes.Length; i++)
            if (nodes[i].Parent < 0)
            {
                // Roots are attached after fields and sizes are set, so the parts start with their
                // final values.
                copy.Nodes[i].AttachParts();
                made[count++] = copy.Nodes[i];
            }
        HideUntilLoaded(made);
        return made;
    }

    void Fill(Copy copy)
    {
        for (var i = 0; i < settings.Length; i++)
        {
            Log.Place = copy.Components[i].Node.Source;
            foreach (var (field, value) in settings[i])
            {
                // Must come before the key is set below, which reads text.text.
                field.SetValue(copy.Components[i], value.Get(copy));
                if (value is TextKey key && copy.Components[i] is Text text)
                    text.key = new(key.Written, text.text);
            }
        }
    }

    Node MakeNode(NodePlan plan, int layer, Copy copy)
    {
        var node = new Node(plan.Name)
        {
            Source = plan.Source,
            Tag = plan.Tag,
            Layer = plan.Layer < 0 ? layer : plan.Layer,
            Active = !plan.Hidden,
            Rotation = plan.Turn,
            Scale = plan.Scale,
        };
        plan.Frame.Apply(node);
        for (var i = plan.FirstComponent; i < plan.FirstComponent + plan.ComponentCount; i++)
        {
            // The true also admits constructors that are not public.
            copy.Components[i] = (Component)Activator.CreateInstance(components[i].Type, true)!;
            node.AddLoose(copy.Components[i]);
        }
        return node;
    }

    /// <summary>A picture without a written size is as large as its sprite.</summary>
    void TakeSize(NodePlan plan, Copy copy)
    {
        foreach (var (field, value) in settings[plan.SizedBy])
            if (field.FieldType == typeof(Sprite) && value.Get(copy) is Sprite sprite)
            {
                var node = copy.Nodes[Array.IndexOf(nodes, plan)];
                // Above zero on a filled axis, whose size comes from the edges and stays. With x
                // filled, size (-40, 0) and a sprite 64 high the result is (-40, 64).
                var span = plan.Frame.AnchorMax - plan.Frame.AnchorMin;
                node.SizeDelta = new(
                    span.X > 0 ? node.SizeDelta.X : sprite.Size.Width,
                    span.Y > 0 ? node.SizeDelta.Y : sprite.Size.Height
                );
            }
    }

    // ---- pictures

    /// <summary>Decodes all pictures; safe on workers.</summary>
    void LoadPictures()
    {
        Parallel.ForEach(pictures, static picture =>
        {
            Log.Place = picture.Source;
            Assets.Sprite(picture.Path)?.Texture.Load();
            Log.Place = null;
        });
        // ForEach returns when all pictures are decoded; the uploads are waited for as well, so
        // the work is not finished before them.
        Uploads.WaitUntilDone();
    }

    /// <summary>Without a window nobody waits for pictures: what is drawn after all reads its own.</summary>
    static bool LoadsAhead => Host.Current is { Headless: false };

    /// <summary>
    /// Blocks until the pictures are there, so copies made afterwards need not be hidden for them.
    /// </summary>
    public void Prepare()
    {
        if (LoadsAhead)
            LoadPictures();
    }

    /// <summary>Pictures load on workers; the copy appears when they are there.</summary>
    void HideUntilLoaded(Node[] roots)
    {
        if (!LoadsAhead)
            return;
        // A picture without a sprite counts as done, or the copy would wait for something that
        // cannot load.
        if (Array.TrueForAll(pictures, static picture => Assets.Sprite(picture.Path) is not { Texture.IsLoaded: false }))
            return;
        // Copies made while a load is running share it; a new one starts only if there is none or
        // the last has finished.
        if (loading is not { IsFinished: false })
            loading = Background.Run(LoadPictures);
        foreach (var root in roots)
            Veils.Add(root, loading);
    }
}
