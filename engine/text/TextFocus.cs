namespace Engine;

/// <summary>Who takes what is typed; the input system hands it over and ends it with a press elsewhere.</summary>
public static class TextFocus
{
    public static ITextTarget? Target { get; private set; }

    /// <summary>Gives the typing to another target, or to nobody; the old one is told first.</summary>
    public static void Set(ITextTarget? target)
    {
        if (Target == target)
            return;
        var old = Target;
        Target = null;
        old?.LoseFocus();
        // Its listeners may have chosen another target by now; the latest wish counts.
        if (Target == null)
            Target = target;
    }

    internal static void Reset() => Target = null;
}
