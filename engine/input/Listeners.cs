namespace Engine;

/// <summary>Who is told when something happens. The list may change while it is called; those of destroyed components are left out.</summary>
public sealed class Listeners
{
    Action[] all = [];

    public int Count => all.Length;

    public void Add(Action listener) => all = [.. all, listener];

    public void Remove(Action listener) => all = Listeners<int>.Without(all, listener);

    public void Clear() => all = [];

    public void Invoke()
    {
        foreach (var listener in all)
        {
            if (listener.Target is Component c && !c.Exists())
                continue;
            try
            {
                listener();
            }
            catch (Exception e)
            {
                Log.Error(Listeners<int>.NameOf(listener), e);
            }
        }
    }
}

/// <summary>Who is told of a new value.</summary>
public sealed class Listeners<T>
{
    Action<T>[] all = [];

    public int Count => all.Length;

    public void Add(Action<T> listener) => all = [.. all, listener];

    public void Remove(Action<T> listener) => all = Without(all, listener);

    public void Clear() => all = [];

    public void Invoke(T value)
    {
        foreach (var listener in all)
        {
            if (listener.Target is Component c && !c.Exists())
                continue;
            try
            {
                listener(value);
            }
            catch (Exception e)
            {
                Log.Error(NameOf(listener), e);
            }
        }
    }

    internal static TAction[] Without<TAction>(TAction[] all, TAction listener)
    {
        var at = Array.IndexOf(all, listener);
        return at < 0 ? all : [.. all[..at], .. all[(at + 1)..]];
    }

    internal static string NameOf(Delegate listener) =>
        listener.Target is Component c ? c.ToString() : $"{listener.Method.DeclaringType?.Name}.{listener.Method.Name}";
}
