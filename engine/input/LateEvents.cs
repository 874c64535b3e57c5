namespace Engine;

/// <summary>Something whose change was found while drawing or laying out, when no client code may run.</summary>
interface ILateEvent
{
    void Raise();
}

/// <summary>Changes found outside the steps of client code; they are told in the next frame's input step.</summary>
static class LateEvents
{
    static List<ILateEvent> all = [],
        now = [];

    public static void Add(ILateEvent source)
    {
        if (!all.Contains(source))
            all.Add(source);
    }

    public static void Run()
    {
        if (all.Count == 0)
            return;
        (all, now) = (now, all);
        foreach (var source in now)
        {
            if (source is Component c && !c.Exists())
                continue;
            try
            {
                source.Raise();
            }
            catch (Exception e)
            {
                Log.Error(source.ToString()!, e);
            }
        }
        now.Clear();
    }

    public static void Reset() => all.Clear();
}
