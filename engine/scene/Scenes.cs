namespace Engine;

/// <summary>A set of root nodes that are loaded and unloaded together.</summary>
public sealed class Scene(int id, string name)
{
    internal readonly LiveList<Node> roots = [];

    public int Id { get; } = id;
    public string Name { get; } = name;
    public IReadOnlyList<Node> Roots => roots;
    public bool IsLoaded { get; internal set; }

    public void Add(Node root) => root.SetScene(this);

    /// <summary>Takes a fresh root in without running its hooks.</summary>
    internal void Join(Node root) => root.JoinScene(this);

    public Node? Find(string path, bool hidden = true)
    {
        foreach (var root in roots)
            if (root.Find(path, hidden) is { } found)
                return found;
        return null;
    }
}

/// <summary>Where scenes come from: templates in the game, code in tests.</summary>
public interface ISceneSource
{
    string? NameOf(int id);

    /// <summary>Reads what the scene needs on workers; null if nothing is to wait for.</summary>
    IOperation? Prepare(int id);

    /// <summary>Makes the root nodes, not in any scene yet.</summary>
    IEnumerable<Node> Build(int id);
}

/// <summary>Something that ends: routines can wait for it.</summary>
public interface IOperation
{
    bool IsFinished { get; }

    /// <summary>It will never finish: routines that wait for it are stopped.</summary>
    bool IsAbandoned => false;
}

/// <summary>Loads scenes alone or over one another. Changes come at the end of a frame.</summary>
public static class Scenes
{
    static readonly List<Scene> all = [];
    static readonly List<SceneLoad> queue = [];
    static Scene active = null!;

    static Scenes() => Reset();

    public static ISceneSource? Source { get; set; }

    /// <summary>Holds the roots that survive loads.</summary>
    public static Scene Kept { get; private set; } = null!;

    public static IReadOnlyList<Scene> All => all;

    /// <summary>Receives new root nodes.</summary>
    public static Scene Active
    {
        get => active;
        set
        {
            if (value.IsLoaded)
                active = value;
        }
    }

    public static event Action<Scene>? Loaded;

    public static bool IsLoading => queue.Count > 0;

    public static Scene? Get(int id) => all.Find(s => s.Id == id && s.IsLoaded && s != Kept);

    public static bool IsLoaded(int id) => Get(id) != null;

    /// <summary>Loads at the end of this frame; in the background, files are read on workers first.</summary>
    public static SceneLoad Load(int id, bool over = false, bool background = false, bool makeActive = false)
    {
        var load = new SceneLoad(id, over, makeActive, background ? Source?.Prepare(id) : null);
        queue.Add(load);
        return load;
    }

    public static SceneLoad Unload(int id)
    {
        var load = new SceneLoad(id, unload: true);
        queue.Add(load);
        return load;
    }

    /// <summary>Keeps a root over scene loads.</summary>
    public static void Keep(Node root) => Kept.Add(root);

    public static Node? Find(string path, bool hidden = true)
    {
        if (active.Find(path, hidden) is { } here)
            return here;
        foreach (var scene in all)
            if (scene != active && scene.Find(path, hidden) is { } found)
                return found;
        return null;
    }

    internal static void RunDue()
    {
        while (queue.Count > 0 && queue[0].IsReady)
        {
            var load = queue[0];
            try
            {
                if (load.Unloads)
                    RunUnload(load);
                else
                    RunLoad(load);
            }
            catch (Exception e)
            {
                Log.Error($"scene {load.Id}", e);
            }
            queue.Remove(load);
            load.IsFinished = true;
        }
    }

    static void RunLoad(SceneLoad load)
    {
        if (Source?.NameOf(load.Id) is not { } name)
        {
            Log.Error($"there is no scene {load.Id}");
            return;
        }
        if (!load.Over)
            foreach (var old in all.ToArray())
                if (old != Kept)
                    Clear(old);
        var scene = new Scene(load.Id, name) { IsLoaded = true };
        all.Add(scene);
        if (!load.Over || load.MakeActive)
            active = scene;
        // All roots enter hidden hooks together: created hooks of the whole scene run before the first enabled one.
        Hooks.Enter(scene, Source.Build(load.Id));
        load.Scene = scene;
        Loaded?.Invoke(scene);
    }

    static void RunUnload(SceneLoad load)
    {
        if (Get(load.Id) is not { } scene)
            return;
        Clear(scene);
        if (active == scene)
            active = all.FindLast(s => s != Kept) ?? Kept;
    }

    static void Clear(Scene scene)
    {
        while (scene.roots.Count > 0)
            scene.roots[^1].Destroy();
        scene.IsLoaded = false;
        all.Remove(scene);
    }

    internal static void Reset()
    {
        foreach (var scene in all.ToArray())
            Clear(scene);
        queue.Clear();
        Loaded = null;
        Kept = new(-1, "Kept") { IsLoaded = true };
        active = new(-2, "Start") { IsLoaded = true };
        all.Add(Kept);
        all.Add(active);
    }
}

/// <summary>A scene operation that routines can wait for.</summary>
public sealed class SceneLoad(int id, bool over = false, bool makeActive = false, IOperation? files = null, bool unload = false)
    : IOperation
{
    public int Id => id;
    public Scene? Scene { get; internal set; }
    public bool IsFinished { get; internal set; }
    internal bool Over => over;
    internal bool MakeActive => makeActive;
    internal bool Unloads => unload;
    internal bool IsReady => files?.IsFinished ?? true;
}
