/// <summary>Base of almost every component: finds children by name and type, and shows, hides and copies without null checks.</summary>
public abstract class BehaviourBase : ObjectSetBase
{
    Dictionary<string, Dictionary<string, Component>>? cachedObjects;

    /// <summary>The component on the child called so, by name or "Parent/Child"; the last of several.</summary>
    public T? Get<T>(string key)
        where T : Component => Cache<T>().GetValueOrDefault(key) as T;

    public new T? Get<T>()
        where T : Component => Cache<T>().Values.FirstOrDefault() as T;

    Dictionary<string, Component> Cache<T>()
        where T : Component
    {
        cachedObjects ??= [];
        if (!cachedObjects.ContainsKey(typeof(T).FullName!))
            UpdateObjects<T>();
        return cachedObjects[typeof(T).FullName!];
    }

    /// <summary>Reads the children again; the cache is never refreshed otherwise.</summary>
    protected void UpdateObjects<T>()
        where T : Component
    {
        var map = new Dictionary<string, Component>();
        foreach (var found in Node.GetAll<T>())
        {
            map[found.Node.Name] = found;
            if (found.Node.Parent is { } parent)
                map[$"{parent.Name}/{found.Node.Name}"] = found;
        }
        (cachedObjects ??= [])[typeof(T).FullName!] = map;
    }

    protected void SetEnable(string key, bool flag) => SetEnable(Get<Component>(key), flag);

    public override string ToString()
    {
        var text = new System.Text.StringBuilder(base.ToString());
        foreach (var (type, map) in cachedObjects ?? [])
        {
            text.Append("\nTYPE:").Append(type);
            foreach (var key in map.Keys)
                text.Append("\n    ").Append(key);
        }
        return text.ToString();
    }

    protected override void OnDestroy() => cachedObjects = null;

    // ---- without null checks at the call

    public static void SetActive(Node? go, bool flag)
    {
        if (go.Exists())
            go.Active = flag;
    }

    public static void SetActive(Component? comp, bool flag)
    {
        if (comp.Exists())
            SetActive(comp.Node, flag);
    }

    public static void SetEnable(Component? obj, bool flag)
    {
        if (obj.Exists())
            obj.Enabled = flag;
    }

    public static T? AddComponent<T>(Node? go)
        where T : Component, new() => go.Exists() ? go.Add<T>() : null;

    public static void Fit(Node? t, int src, int dest)
    {
        if (t.Exists())
            t.Scale = new((float)dest / src);
    }

    public static void FitToNearest(Node? t, int srcW, int srcH, int destW, int destH)
    {
        if (t.Exists())
            t.Scale = new(Math.Min((float)destW / srcW, (float)destH / srcH));
    }

    public static void FitToFar(Node? t, int srcW, int srcH, int destW, int destH)
    {
        if (t.Exists())
            t.Scale = new(Math.Max((float)destW / srcW, (float)destH / srcH));
    }

    public static Node? Instantiate(Node? obj, Node? parent = null) => obj.Exists() ? obj.Clone(parent) : null;

    public static T? Instantiate<T>(T? obj, Node? parent = null)
        where T : Component => obj.Exists() ? Instantiate(obj.Node, parent)?.Get<T>() : null;
}
