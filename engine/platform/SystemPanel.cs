using System.Numerics;

namespace Engine;

/// <summary>
/// The dialogs of the services: in front of everything, through scene loads, with nothing but what the engine brings.
/// Each answers exactly once, also when it is destroyed.
/// </summary>
public sealed class SystemPanel : Component
{
    /// <summary>The answer of a panel that was closed without any.</summary>
    public const int Closed = -1;

    /// <summary>The answer when its time was over.</summary>
    public const int TimeOver = -2;

    const float RestWidth = 560;

    static readonly Color night = new(.16f, .12f, .27f),
        deep = new(.09f, .07f, .16f),
        rim = new(.79f, .56f, .27f);
    static readonly Color lit = new(1, .8f, .46f),
        glow = new(.87f, .55f, .25f),
        paper = new(.98f, .96f, .92f);

    Action<int>? answer;
    TextInput? input;
    Node? rest;
    double seconds,
        end = double.PositiveInfinity;

    /// <summary>What the player typed, empty without a field.</summary>
    public string Input => input?.Value ?? "";

    /// <summary>Seconds until it closes by itself; a line that grows shorter shows them.</summary>
    public double SecondsLeft
    {
        set
        {
            (seconds, end) = (value, Clock.UnscaledTime + value);
            if (rest != null)
                return;
            rest = Place(new Node("Rest"), Node.Find("Panel")!, 0, 0, RestWidth, 4);
            (rest.AnchorMin, rest.AnchorMax, rest.AnchoredPosition) = (new(.5f, 1), new(.5f, 1), new(0, -16));
            var line = rest.Add<Plate>();
            (line.Color, line.Lower, line.Radius) = (lit, glow, 2);
        }
    }

    /// <summary>Texts are English and get translated; the last button is the lit one. The answer is the button's index.</summary>
    public static SystemPanel Show(
        string title,
        string text,
        IReadOnlyList<string> buttons,
        Action<int> answer,
        string? field = null
    )
    {
        var root = new Node("SystemPanel");
        var canvas = root.Add<Canvas>();
        (canvas.SortingLayer, canvas.Order) = ("ModalFront", 30000);
        var veil = Fill(new Node("Veil"), root).Add<Plate>();
        (veil.Color, veil.Lower, veil.Radius, veil.TakesTouches) = (deep.WithAlpha(.6f), deep.WithAlpha(.8f), 0, true);

        var height = 230 + (field == null ? 0 : 88) + (buttons.Count == 0 ? 0 : 72);
        var plate = Place(new Node("Panel"), root, 0, 0, 720, height).Add<Plate>();
        (plate.Color, plate.Lower, plate.Line, plate.TakesTouches) = (night, deep, rim, true);
        var panel = root.Add<SystemPanel>();
        panel.answer = answer;
        var top = height / 2f;
        Write(Place(new Node("Title"), plate.Node, 0, top - 56, 640, 40), title, 28, 700);
        var body = Write(Place(new Node("Body"), plate.Node, 0, top - 136, 640, 112), text, 22, 500);
        (body.Wrap, body.Balance, body.LineSpacing) = (true, true, 1.2f);
        if (field != null)
            panel.input = Field(plate.Node, top - 232, field);

        var width = Math.Min(272, 640f / Math.Max(1, buttons.Count) - 16);
        for (var i = 0; i < buttons.Count; i++)
        {
            var (index, isLit) = (i, i == buttons.Count - 1);
            var node = Place(
                new Node($"Button{i}"),
                plate.Node,
                (i - (buttons.Count - 1) / 2f) * (width + 16),
                68 - top,
                width,
                64
            );
            var face = node.Add<Plate>();
            (face.Color, face.Lower, face.Line, face.Radius, face.TakesTouches) = (
                isLit ? lit : night,
                isLit ? glow : deep,
                rim,
                32,
                true
            );
            var label = Write(Fill(new Node("Label"), node), buttons[i], 24, 700);
            (label.Node.SizeDelta, label.BestFit) = (new(-32, 0), true);
            if (isLit)
                label.Color = deep;
            var button = node.Add<Button>();
            button.Target = face;
            button.Clicked.Add(() => panel.Close(index));
        }
        Scenes.Keep(root);
        return panel;
    }

    public void Close(int with = Closed)
    {
        var told = answer;
        answer = null;
        if (this.Exists())
            Node.Destroy();
        told?.Invoke(with);
    }

    protected internal override void OnEnable() => InputSystem.BackKeyFronts.Add(Leave);

    protected internal override void OnDisable() => InputSystem.BackKeyFronts.Remove(Leave);

    /// <summary>The first button is always the way out.</summary>
    void Leave() => Close(0);

    protected internal override void OnFrame()
    {
        if (Clock.UnscaledTime >= end)
            Close(TimeOver);
        else if (rest != null)
            rest.SizeDelta = new((float)((end - Clock.UnscaledTime) / seconds) * RestWidth, 4);
    }

    protected internal override void OnDestroy() => Close();

    static TextInput Field(Node parent, float y, string placeholder)
    {
        var node = Place(new Node("Field"), parent, 0, y, 480, 64);
        var ground = node.Add<Plate>();
        (ground.Color, ground.Lower, ground.Line, ground.Radius, ground.TakesTouches) = (deep, night, rim, 16, true);
        var hint = Write(Fill(new Node("Hint"), node), placeholder, 22, 500);
        hint.Color = paper.WithAlpha(.5f);
        var label = Write(Fill(new Node("Label"), node), "", 22, 600);
        (label.Node.SizeDelta, label.Align) = (new(-32, 0), TextAlign.Left);
        var input = new TextInput
        {
            label = label,
            placeholder = hint,
            limit = 24,
            alphanumeric = true,
        };
        node.Add(input);
        return input;
    }

    static Text Write(Node node, string text, float size, int weight)
    {
        var label = node.Add<Text>();
        (label.Value, label.FontSize, label.Weight, label.Color) = (
            text == "" ? "" : Platform.Translate(text),
            size,
            weight,
            paper
        );
        return label;
    }

    static Node Fill(Node node, Node parent)
    {
        node.SetParent(parent);
        (node.AnchorMin, node.AnchorMax, node.SizeDelta, node.AnchoredPosition) = (
            Vector2.Zero,
            Vector2.One,
            Vector2.Zero,
            Vector2.Zero
        );
        return node;
    }

    static Node Place(Node node, Node parent, float x, float y, float width, float height)
    {
        node.SetParent(parent);
        (node.SizeDelta, node.AnchoredPosition) = (new(width, height), new(x, y));
        return node;
    }
}
