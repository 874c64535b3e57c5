namespace Engine;

using System.Collections;

/// <summary>Behaviour on a node: override the hooks you need; a hook that is not overridden costs nothing.</summary>
public abstract partial class Component
{
    static long nextOrder;

    internal readonly long Sequence = ++nextOrder;
    internal State Life;
    internal bool IsOn,
        HasFirstFrame;

    [Field]
    internal bool enabled = true;

    internal enum State : byte
    {
        New,
        Created,
        Destroyed,
    }

    public Node Node { get; internal set; } = null!;

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || Life == State.Destroyed)
                return;
            enabled = value;
            if (Life == State.Created)
                Hooks.Switch(this, value && Node.ActiveInTree);
        }
    }

    /// <summary>Enabled, and its node is active in the tree.</summary>
    public bool IsActive => IsOn;

    public T? Get<T>()
        where T : class => Node.Get<T>();

    /// <summary>Once, inside the call that clones, adds, loads or first shows it; fields are bound before.</summary>
    protected internal virtual void OnCreate() { }

    protected internal virtual void OnEnable() { }

    /// <summary>Once, before it is first drawn; what it returns runs as a routine.</summary>
    protected internal virtual IEnumerator? OnFirstFrame() => null;

    protected internal virtual void OnFrame() { }

    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    protected internal virtual void OnPause() { }

    /// <summary>Another window has taken the keys. The game runs on, so whatever the player can miss should wait.</summary>
    protected internal virtual void OnFocusLost() { }

    protected internal virtual void OnResume() { }

    protected internal virtual void OnQuit() { }

    protected internal virtual void OnLowMemory() { }

    public override string ToString() => $"{GetType().Name} on {Node?.Path ?? "no node"}";
}

/// <summary>Tests that hold for old references too: a destroyed node or component does not exist.</summary>
public static class Existence
{
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Node? node) =>
        node is { IsDestroyed: false };

    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) =>
        component != null && component.Life != Component.State.Destroyed;
}

/// <summary>Marks a private field that templates fill and clones copy; public fields need no mark.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class FieldAttribute : Attribute;

/// <summary>Marks a public field that holds run-time state: neither filled nor copied.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RuntimeAttribute : Attribute;

/// <summary>A value that copies of a component share, such as a picture or a sound.</summary>
public interface IShared;
