namespace Engine;

using System.Reflection;

/// <summary>A node's looks for layout widths and languages.</summary>
sealed class AdaptPlan(PlanBuilder.Look basis, List<(int Width, string[] Languages)> conditions, Func<int, PlanBuilder.Look> make)
    : IShared
{
    readonly Dictionary<int, PlanBuilder.Look> looks = new() { [0] = basis };

    /// <summary>One bit for each condition that holds now.</summary>
    public int Fitting
    {
        get
        {
            var mask = 0;
            for (var i = 0; i < conditions.Count; i++)
            {
                var (width, languages) = conditions[i];
                if (Screen.Width >= width && (languages.Length == 0 || languages.Contains(Fonts.Language)))
                    mask |= 1 << i;
            }
            return mask;
        }
    }

    public PlanBuilder.Look For(int mask)
    {
        lock (looks)
            return looks.TryGetValue(mask, out var look) ? look : looks[mask] = make(mask);
    }
}

/// <summary>Follows the window's width and the language; what code has set since stays.</summary>
sealed class Adapting : Component, INodePart
{
    static readonly List<WeakReference<Adapting>> all = [];
    static readonly Copy nothing = new([], []);
    static int screen,
        most = 64;
    static string language = "";

    [Field]
    internal AdaptPlan plan = null!;

    [Field]
    internal int mask;

    void INodePart.Attached()
    {
        if (all.Count == most)
        {
            Forget();
            most = Math.Max(64, all.Count * 2);
        }
        all.Add(new(this));
        Follow();
    }

    public static void Update()
    {
        if (screen == Screen.Version && language == Fonts.Language)
            return;
        screen = Screen.Version;
        language = Fonts.Language;
        Forget();
        for (var i = 0; i < all.Count; i++)
            if (all[i].TryGetTarget(out var one))
                one.Follow();
    }

    void Follow()
    {
        var fitting = plan.Fitting;
        if (fitting == mask)
            return;
        var old = plan.For(mask);
        var next = plan.For(fitting);
        mask = fitting;
        old.Frame.Change(Node, next.Frame);
        if (Node.Active != old.Hidden)
            Node.Active = !next.Hidden;
        if (Node.Rotation == old.Turn)
            Node.Rotation = next.Turn;
        if (Node.Scale == old.Scale)
            Node.Scale = next.Scale;
        for (var i = 0; i < next.Fields.Length; i++)
            foreach (var field in old.Fields[i].Keys.Union(next.Fields[i].Keys))
                Change(
                    Node.components[i],
                    field,
                    old.Fields[i].GetValueOrDefault(field),
                    next.Fields[i].GetValueOrDefault(field)
                );
    }

    static void Change(Component component, FieldInfo field, Source? old, Source? next)
    {
        // What a component refers to is the same at any width; without the copy's nodes it cannot be read here.
        if (old == next || old is Reference)
            return;
        var before = Value(old);
        var after = Value(next);
        if (Equals(field.GetValue(component), before) && !Equals(before, after))
            Member.Set(component, field, after);

        object? Value(Source? source) =>
            source != null ? source.Get(nothing) : field.GetValue(Activator.CreateInstance(component.GetType(), true));
    }

    static void Forget() => all.RemoveAll(static weak => !weak.TryGetTarget(out var one) || !one.Exists());

    public static void Reset() => all.Clear();
}

sealed partial class PlanBuilder
{
    void AddAdapting(int place, Look basis)
    {
        var element = elements[place];
        var conditions = new List<(int, string[])>();
        var changes = new List<List<Entry>>();
        foreach (var when in element.Children)
        {
            if (when.Name != "when")
                continue;
            var width = 0;
            if (when["width"] is { } least && !int.TryParse(least, out width))
                Report(when.PlaceOf("width"), $"width cannot be \"{least}\"");
            conditions.Add((width, Values.Split(when["lang"] ?? "")));
            changes.Add(when.Entries.FindAll(static e => e.Name is not ("width" or "lang")));
            foreach (var child in when.Children)
                Report(child.Place, "<when> holds attributes only");
        }
        var plan = new AdaptPlan(basis, conditions, Make);
        for (var i = 0; i < conditions.Count; i++)
            plan.For(1 << i); // reports their faults now
        var last = components[nodes[place].FirstComponent + nodes[place].ComponentCount - 1];
        last.Fields[FieldNames.Find(typeof(Adapting), "plan")!] = new Constant(plan);

        Look Make(int mask)
        {
            var all = new List<Entry>(element.Entries);
            for (var i = 0; i < changes.Count; i++)
                if ((mask & 1 << i) != 0)
                    foreach (var entry in changes[i])
                    {
                        all.RemoveAll(e => e.Name == entry.Name);
                        all.Add(entry);
                    }
            return new Look(this, all, place);
        }
    }
}
