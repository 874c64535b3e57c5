namespace Engine;

using System.Numerics;

/// <summary>A text to type into a <see cref="SystemPanel"/>; a secret one shows as dots.</summary>
public readonly record struct PanelField(string Hint, bool IsSecret = false);

/// <summary>The templates of a <see cref="SystemPanel"/>: its frame, its buttons and the lit one. A button has its label in it.</summary>
public readonly record struct PanelLook(string Frame, string Button, string LitButton);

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

    const float RestWidth = 560,
        InSeconds = .2f,
        OutSeconds = .18f;

    static readonly Color night = new(.16f, .12f, .27f),
        deep = new(.09f, .07f, .16f),
        rim = new(.79f, .56f, .27f);
    static readonly Color lit = new(1, .8f, .46f),
        glow = new(.87f, .55f, .25f),
        paper = new(.98f, .96f, .92f);

    /// <summary>How the game wants them to look; without it they are plain.</summary>
    public static PanelLook? Look { get; set; }

    static Node? leaving;

    Action<int>? answer;
    readonly List<TextInput> inputs = [];
    Node? rest;
    double seconds,
        end = double.PositiveInfinity;

    /// <summary>What the player typed into each field.</summary>
    public IReadOnlyList<string> Inputs => inputs.ConvertAll(input => input.Value);

    /// <summary>Seconds until it closes by itself; a line that grows shorter shows them.</summary>
    public double SecondsLeft
    {
        set
        {
            seconds = value;
            end = Clock.UnscaledTime + value;
            if (rest != null)
                return;
            rest = Place(new Node("Rest"), Node.Find("Panel")!, 0, 0, RestWidth, 4);
            rest.AnchorMin = new(.5f, 1);
            rest.AnchorMax = new(.5f, 1);
            rest.AnchoredPosition = new(0, -90);
            var line = rest.Add<Plate>();
            line.Color = lit;
            line.Lower = glow;
            line.Radius = 2;
        }
    }

    /// <summary>Texts are English and get translated; the last button is the lit one. The answer is the button's index.</summary>
    public static SystemPanel Show(
        string title,
        string text,
        IReadOnlyList<string> buttons,
        Action<int> answer,
        params PanelField[] fields
    ) => Show(title, text, buttons, isLastLit: true, answer, fields);

    /// <param name="isLastLit">False where all buttons give something up.</param>
    public static SystemPanel Show(
        string title,
        string text,
        IReadOnlyList<string> buttons,
        bool isLastLit,
        Action<int> answer,
        params PanelField[] fields
    )
    {
        var root = new Node("SystemPanel");
        var canvas = root.Add<Canvas>();
        canvas.SortingLayer = "ModalFront";
        canvas.Order = 30000;
        var veil = Fill(new Node("Veil"), root).Add<Plate>();
        veil.Color = deep.WithAlpha(.6f);
        veil.Lower = deep.WithAlpha(.8f);
        veil.Radius = 0;
        veil.TakesTouches = true;

        var height = 254 + fields.Length * 88 + (buttons.Count == 0 ? 0 : 72);
        var frame = Place(Ground("Panel", Look?.Frame, root, night, deep, 24), root, 0, 0, 720, height);
        var panel = root.Add<SystemPanel>();
        panel.answer = answer;
        var top = height / 2f;
        Write(Place(new Node("Title"), frame, 0, top - 58, 640, 40), title, 28, 700);
        var body = Write(Place(new Node("Body"), frame, 0, top - 156, 640, 112), text, 22, 500);
        body.Wrap = true;
        body.Balance = true;
        // A player's folder may have a long name.
        body.BestFit = true;
        body.LineSpacing = 1.2f;
        foreach (var field in fields)
            panel.inputs.Add(Field(frame, top - 252 - panel.inputs.Count * 88, field));

        var width = Math.Min(272, 640f / Math.Max(1, buttons.Count) - 16);
        for (var i = 0; i < buttons.Count; i++)
        {
            var index = i;
            var isLit = isLastLit && i == buttons.Count - 1;
            var node = isLit
                ? Ground($"Button{i}", Look?.LitButton, root, lit, glow, 32)
                : Ground($"Button{i}", Look?.Button, root, night, deep, 32);
            Place(node, frame, (i - (buttons.Count - 1) / 2f) * (width + 16), 68 - top, width, 64);
            var label = node.GetBelow<Text>() ?? Label(node, isLit ? deep : paper);
            label.Value = Platform.Translate(buttons[i]);
            label.Node.SizeDelta = new(-32, label.Node.SizeDelta.Y);
            var button = node.Get<Button>() ?? node.Add<Button>();
            button.Target = node.Get<Graphic>();
            button.Clicked.Add(() => panel.Close(index));
        }
        Scenes.Keep(root);
        root.Add<Group>().Alpha = 0;
        Tween.Fade(root, 1, InSeconds, Curve.Out);
        return panel;
    }

    public void Close(int with = Closed)
    {
        var told = answer;
        answer = null;
        if (told != null && this.Exists())
            FadeOut();
        told?.Invoke(with);
    }

    /// <summary>One has been answered, but can still be seen.</summary>
    public static bool IsAnyLeaving => leaving.Exists();

    /// <summary>What is leaving takes no taps or keys: they are meant for what lies below.</summary>
    void FadeOut()
    {
        Enabled = false;
        leaving = Node;
        Node.Name = "LeavingPanel";
        Node.Get<Group>()!.BlocksTouches = false;
        Tween.Fade(Node, 0, OutSeconds, Curve.Fall).OnFinished(Node.Destroy);
    }

    protected internal override void OnEnable()
    {
        InFront.Add(this);
        InputSystem.BackKeyFronts.Add(Leave);
    }

    protected internal override void OnDisable()
    {
        InFront.Remove(this);
        InputSystem.BackKeyFronts.Remove(Leave);
    }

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

    /// <summary>A copy of the template, or a plate from one colour down to another.</summary>
    static Node Ground(string name, string? template, Node root, Color upper, Color lower, float radius)
    {
        if (template != null && Templates.Has(template) && Templates.MakeLoose(template, root) is { } made)
        {
            made.Name = name;
            return made;
        }
        var node = new Node(name);
        var plate = node.Add<Plate>();
        plate.Color = upper;
        plate.Lower = lower;
        plate.Line = rim;
        plate.Radius = radius;
        plate.TakesTouches = true;
        return node;
    }

    static Text Label(Node button, Color color)
    {
        var label = Write(Fill(new Node("Label"), button), "", 24, 700);
        label.BestFit = true;
        label.Color = color;
        return label;
    }

    static TextInput Field(Node parent, float y, PanelField field)
    {
        var node = Place(new Node(field.IsSecret ? "Secret" : "Field"), parent, 0, y, 480, 64);
        var ground = node.Add<Plate>();
        ground.Color = deep;
        ground.Lower = night;
        ground.Line = rim;
        ground.Radius = 16;
        ground.TakesTouches = true;
        var hint = Write(Fill(new Node("Hint"), node), field.Hint, 22, 500);
        hint.Color = paper.WithAlpha(.5f);
        var label = Write(Fill(new Node("Label"), node), "", 22, 600);
        label.Node.SizeDelta = new(-32, 0);
        label.Align = TextAlign.Left;
        var input = new TextInput
        {
            label = label,
            placeholder = hint,
            limit = 24,
            alphanumeric = !field.IsSecret,
            Masked = field.IsSecret,
        };
        node.Add(input);
        return input;
    }

    static Text Write(Node node, string text, float size, int weight)
    {
        var label = node.Add<Text>();
        label.Value = text == "" ? "" : Platform.Translate(text);
        label.FontSize = size;
        label.Weight = weight;
        label.Color = paper;
        return label;
    }

    static Node Fill(Node node, Node parent)
    {
        node.SetParent(parent);
        node.AnchorMin = Vector2.Zero;
        node.AnchorMax = Vector2.One;
        node.SizeDelta = Vector2.Zero;
        node.AnchoredPosition = Vector2.Zero;
        return node;
    }

    static Node Place(Node node, Node parent, float x, float y, float width, float height)
    {
        node.SetParent(parent);
        node.SizeDelta = new(width, height);
        node.AnchoredPosition = new(x, y);
        return node;
    }
}
