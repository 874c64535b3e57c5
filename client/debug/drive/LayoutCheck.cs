namespace KITRA.Debug;

using System.Text.RegularExpressions;
using KITRA.SceneHome.App;

/// <summary>Finds what a player cannot read or reach on the topmost screen or dialog.</summary>
static partial class LayoutCheck
{
    const float SmallestLetters = 16;

    public static List<string> Problems()
    {
        var surface = new Surface();
        var problems = surface.Entries.Select(Problem).OfType<string>().Distinct().ToList();
        // The blur belongs behind a dialog of the game or of a service, or on the room behind its door.
        var isBehindDialog = global::Common.Modal.ModalBlur.IsAnyOpen || InFront.Latest<SystemPanel>() != null;
        if (Hold.Has(Off.Sharpness) && !isBehindDialog && AppSceneManager.NumExecuteAppScenes(true) > 0)
            problems.Add($"the app is blurred: {Hold.Holders}");
        return problems;
    }

    /// <summary>Labels that show a text key instead of its text.</summary>
    public static IEnumerable<string> RawKeys() =>
        new Surface()
            .Labels.Where(label => TextKey().IsMatch(label.Value))
            .Select(label => $"{Describe(label)} is a raw text key");

    static string? Problem(DrawEntry entry)
    {
        var isMasked = IsMasked(entry.Scope);
        if (entry.Graphic is Text { Value.Length: > 0 } label)
            return Problem(label, isMasked);
        return !isMasked && entry.Graphic.Node.Get<Control>() is { IsActive: true, IsInteractable: true } control
            ? Problem(control)
            : null;
    }

    static string? Problem(Text label, bool isMasked)
    {
        var laid = label.Laid;
        if (laid.FontSize < Math.Min(SmallestLetters, label.FontSize) - .01f)
            return $"{Describe(label)} is shrunk to {laid.FontSize:0.#}";
        if (label.Cut && laid.VisibleLineCount < laid.LineCount)
            return $"{Describe(label)} is cut off";
        if (label.LetterArea is not { } area)
            return null;
        if (isMasked)
            return null;
        var node = label.Node;
        return
            Surface.IsOutside(node.ToScreen(new(area.X, area.Y))) || Surface.IsOutside(node.ToScreen(new(area.Right, area.Top)))
            ? $"{Describe(label)} runs off the screen"
            : null;
    }

    static string? Problem(Control control)
    {
        var node = control.Node;
        // A backdrop may be hidden whole by what it backs.
        if (Surface.FillsScreen(node))
            return null;
        Node? hit = null;
        foreach (var point in Surface.PointsInside(node))
        {
            hit = InputSystem.HitTest(point)?.Node;
            // An icon may leave its taps to the row that it lies in.
            if (hit?.IsWithin(node) == true || InputSystem.ClickTarget(hit) is { } target && node.IsWithin(target))
                return null;
        }
        return $"a tap on {node.Path} reaches {hit?.Path ?? "nothing"}";
    }

    /// <summary>Lists and tickers show only a part of their content on purpose.</summary>
    static bool IsMasked(int scope)
    {
        for (; scope >= 0; scope = DrawOrder.Scopes[scope].Outer)
            if (DrawOrder.Scopes[scope].Mask is { IsActive: true })
                return true;
        return false;
    }

    static string Describe(Text label) => $"\"{Shown.Plain(label).ReplaceLineEndings(" ")}\" of {label.Node.Path}";

    [GeneratedRegex(@"^@?[A-Z][A-Z0-9]+(_[A-Z0-9]+)+$")]
    private static partial Regex TextKey();
}
