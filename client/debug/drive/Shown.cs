namespace KITRA.Debug;

using System.Numerics;
using System.Text.RegularExpressions;

/// <summary>What the player sees right now, found by the names that drives use.</summary>
sealed partial class Shown
{
    /// <summary>Frontmost drawn place of a node or of anything below it.</summary>
    readonly Dictionary<Node, int> front = [];
    readonly Dictionary<Node, Camera?> cameras = [];

    public Shown()
    {
        var entries = DrawOrder.Entries;
        for (var i = 0; i < entries.Length; i++)
        {
            var (graphic, camera, _, scope) = entries[i];
            if (!graphic.Exists() || !graphic.IsActive)
                continue;
            var alpha = DrawOrder.Alpha(scope) * (graphic.TakesTouches ? 1 : graphic.Alpha);
            if (alpha < .01f || !InView(graphic.Node, camera))
                continue;
            for (var node = graphic.Node; node != null; node = node.Parent)
            {
                front[node] = i;
                cameras.TryAdd(node, camera);
            }
        }
    }

    /// <summary>A node by name, by the field it is bound to, by "Parent/Child" or by its label's text; #2 takes the next one behind.</summary>
    public Node? Find(string name)
    {
        var place = 1;
        if (Number().Match(name) is { Success: true } number)
        {
            place = int.Parse(number.Groups[1].ValueSpan);
            name = name[..number.Index];
        }
        var fits = name.StartsWith('"') ? ByText(name[1..^1]) : ByName(name);
        return fits.OrderByDescending(n => front[n]).Skip(place - 1).FirstOrDefault() ?? BodyPart(name);
    }

    /// <summary>A visited person's hit areas draw nothing, but a player sees what they lie on.</summary>
    static Node? BodyPart(string name) =>
        SceneTouch.SceneTouch.Instance?.Node.GetAll<HitArea>(hidden: false).Find(area => area.Tag == name)?.Node;

    public IEnumerable<Text> Labels => front.Keys.Select(static node => node.Get<Text>()).OfType<Text>();

    /// <summary>What labels of these names read.</summary>
    public HashSet<string> Texts(string[] names) =>
        [.. front.Keys.Where(node => names.Contains(node.Name)).Select(node => node.Get<Text>()).OfType<Text>().Select(Plain)];

    List<Node> ByText(string text) => [.. front.Keys.Where(n => n.Get<Text>() is { } label && Plain(label) == text)];

    List<Node> ByName(string name)
    {
        var found = front.Keys.Where(n => n.Fits(name)).ToList();
        if (found.Count == 0)
            found =
            [
                .. front
                    .Keys.SelectMany(n => n.Components)
                    .Select(c => Bound(c, name))
                    .OfType<Node>()
                    .Where(front.ContainsKey)
                    .Distinct(),
            ];
        return found;
    }

    static Node? Bound(Component component, string field)
    {
        var info = Fields.Of(component.GetType()).FirstOrDefault(f => f.Name == field);
        return info?.GetValue(component) switch
        {
            Node node when node.Exists() => node,
            Component other when other.Exists() => other.Node,
            _ => null,
        };
    }

    public static string Plain(Text label) => Tags().Replace(label.Value ?? "", "");

    /// <summary>Centre on the screen, in layout units from the bottom left.</summary>
    public Vector2 Centre(Node node) => Camera.ToScreen(cameras.GetValueOrDefault(node), node.ToWorld(node.Rect.Centre));

    static bool InView(Node node, Camera? camera)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        node.GetWorldCorners(corners);
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        foreach (var corner in corners)
        {
            var point = Camera.ToScreen(camera, corner);
            low = Vector2.Min(low, point);
            high = Vector2.Max(high, point);
        }
        return high.X > 0 && high.Y > 0 && low.X < Screen.Width && low.Y < Screen.Height && high.X > low.X && high.Y > low.Y;
    }

    /// <summary>Shown nodes as an indented list with their texts.</summary>
    public void Print(TextWriter to)
    {
        foreach (var scene in Scenes.All)
        foreach (var root in scene.Roots)
            Print(root, 0, to);
    }

    void Print(Node node, int depth, TextWriter to)
    {
        if (!front.ContainsKey(node))
            return;
        var centre = Centre(node);
        var text = node.Get<Text>() is { } label ? $" \"{Plain(label).ReplaceLineEndings("\\n")}\"" : "";
        to.WriteLine($"{new string(' ', depth * 2)}{node.Name} ({centre.X:0} {centre.Y:0}){text}");
        foreach (var child in node.Children)
            Print(child, depth + 1, to);
    }

    [GeneratedRegex(@"#(\d+)$")]
    private static partial Regex Number();

    [GeneratedRegex(@"</?(b|i|size|color)(=[^>]*)?>")]
    private static partial Regex Tags();
}
