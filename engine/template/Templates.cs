namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;

/// <summary>Makes copies of the templates that lie beside the code, by their paths.</summary>
public static partial class Templates
{
    static readonly Lock gate = new();
    static readonly ConcurrentDictionary<(string, string), Plan> plans = new();
    static readonly ConcurrentDictionary<string, Node?> prototypes = new();
    static string[] folders = [];
    static Lazy<TemplateIndex> index = new(static () => new());
    static readonly TemplateIndex none = new();
    static bool isOpen,
        live;
    static double scanned;

    static Templates()
    {
        RegisterAsset(static path => Assets.Sprite(path) ?? Sprite.Missing);
        RegisterAsset(Assets.Texture);
        RegisterAsset(AudioClip.Find);
        RegisterAsset(static name => new Material(name));
    }

    /// <summary>Reads the index of a folder. While templates are edited, saved files hold from the next copy on.</summary>
    public static void Open(string folder, bool edited = false) => Open([folder], edited);

    public static void Open(string[] from, bool edited = false)
    {
        lock (gate)
        {
            folders = from;
            live = edited;
            isOpen = true;
            Scan();
        }
        Singletons.Template = MakeSingleton;
        Scenes.Source = new TemplateScenes();
        // The window opens meanwhile; whoever needs a template before waits.
        _ = Task.Run(static () => Index);
    }

    /// <summary>Lets templates name the components of an assembly.</summary>
    public static void Register(Assembly assembly) => ComponentTypes.Register(assembly);

    /// <summary>Lets fields of a type be filled by a path, looked up for each copy.</summary>
    public static void RegisterAsset<T>(Func<string, T?> find)
        where T : class => Values.Assets(typeof(T), find);

    /// <summary>A copy below the parent, or in the active scene; null if there is no such template.</summary>
    public static Node? Make(string path, Node? parent = null)
    {
        if (MakeLoose(path, parent) is not { } node)
            return null;
        if (parent != null)
            node.SetParent(parent);
        else
            Scenes.Active.Add(node);
        return node;
    }

    /// <summary>A copy in no scene yet: fill it before its hooks run. It takes the layer of its parent to be.</summary>
    public static Node? MakeLoose(string path, Node? parent = null) => PlanOf("template", path)?.Make(parent?.Layer ?? 0)[0];

    /// <summary>Makes a copy and gives its component.</summary>
    public static T? Load<T>(string path, Node? parent = null)
        where T : Component => Make(path, parent)?.GetBelow<T>();

    public static bool Has(string path) => Index.Get("template", path) != null;

    /// <summary>Parses a template on a worker and loads its pictures.</summary>
    public static BackgroundWork Prepare(string path) => Prepare("template", path);

    internal static BackgroundWork Prepare(string kind, string key) => Background.Run(() => PlanOf(kind, key)?.Prepare());

    /// <summary>Another number after a file that the template uses was saved: whoever shows a copy may remake it.</summary>
    public static int VersionOf(string path) => PlanOf("template", path)?.Version ?? 0;

    /// <summary>The same for the template of a scene.</summary>
    public static int VersionOf(Scene scene) => PlanOf("scene", scene.Name)?.Version ?? 0;

    /// <summary>Lets templates name the colours of a style sheet: "colour" holds them by name.</summary>
    public static void ReadTokens(string json)
    {
        using var tokens = System.Text.Json.JsonDocument.Parse(json);
        if (!tokens.RootElement.TryGetProperty("colour", out var colours))
            return;
        foreach (var one in colours.EnumerateObject())
            if (Color.TryParse(one.Value.GetString(), out var color))
                Color.Names[one.Name] = color;
    }

    internal static TemplateIndex Index => isOpen ? index.Value : none;

    /// <summary>What code copies from.</summary>
    internal static IEnumerable<Node> Prototypes => prototypes.Values.OfType<Node>();

    internal static Node? PrototypeOf(string path)
    {
        if (prototypes.TryGetValue(path, out var known))
            return known;
        prototypes[path] = null; // a template that names itself must end
        var made = PlanOf("template", path)?.Make(Node.ParentsLayer)[0];
        prototypes[path] = made;
        return made;
    }

    static Node? MakeSingleton(Type type) => Index.ForSingleton(type) is { } file ? MakeLoose(file.Key) : null;

    internal static Plan? PlanOf(string kind, string key)
    {
        // Asked first: a new index drops the plans that no longer hold.
        if (Index == none)
            return null;
        if (plans.TryGetValue((kind, key), out var plan) && (!live || plan.IsFresh))
            return plan;
        lock (gate)
        {
            if (plan != null || (live && Index.Get(kind, key) == null && Clock.RealTime >= scanned + 1))
                Scan();
            if (Index.Get(kind, key) is not { } file)
            {
                Log.Once($"there is no {kind} \"{key}\"");
                return null;
            }
            if (plans.TryGetValue((kind, key), out var made) && made != plan)
                return made;
            made = new PlanBuilder(Index, new Expansion(Index, key)).Build(file);
            foreach (var fault in made.Faults)
                Log.Error(fault.ToString());
            plans[(kind, key)] = made;
            return made;
        }
    }

    /// <summary>Reads the files' heads anew when next asked. What has not changed since stays, plans too.</summary>
    static void Scan()
    {
        scanned = Clock.RealTime;
        prototypes.Clear();
        var from = folders;
        var older = index.IsValueCreated ? index.Value : null;
        index = new(() =>
        {
            var fresh = TemplateIndex.Scan(from, older);
            foreach (var (key, plan) in plans)
                if (!plan.IsOf(fresh))
                    plans.TryRemove(key, out _);
            foreach (var fault in fresh.Faults)
                Log.Once(fault.ToString());
            return fresh;
        });
    }

    internal static void Reset()
    {
        Adapting.Reset();
        Veils.Reset();
        prototypes.Clear();
        names.Clear();
        isOpen = false; // what was read stays for the next who opens the same folder
    }
}
