namespace Bench;

using System.Numerics;
using Engine;

/// <summary>What both sides draw: the same pictures and texts, moved by the same rules.</summary>
static class Busy
{
    public const int Icons = 30,
        Captions = 60,
        Sparks = 120;
    public const float CharacterScale = 640;

    public static readonly Sprite[] IconSprites =
    [
        .. "card card-story chat dress-up event friends gacha jobs mail missions news options phone quest re-run shop video weekly-quest"
            .Split(' ')
            .Select(name => Assets.Sprite($"icons/app-{name}")!),
    ];

    public static Sprite Background => Assets.Sprite("backgrounds/quay")!;
    public static Sprite Spark => Assets.Sprite("icons/star-on")!;
    public static CharacterData Character => CharacterData.Load("portraits/wendel")!;

    public static string Caption(int i) => $"Caption {i + 1}: the tide turns at nine";

    public static Vector2 CaptionPlace(int i) => new(40 + i % 4 * 325, 60 + i / 4 * 44);

    public static Vector2 IconPlace(int i, double time) =>
        new(90 + i % 10 * 128, 180 + i / 10 * 190 + 12 * (float)Math.Sin(time * 2 + i));

    public static float IconTurn(int i, double time) => 6 * (float)Math.Sin(time * 3 + i);

    public static float IconScale(int i, double time) => 1 + .06f * (float)Math.Sin(time * 4 + i);

    public static Vector2 SparkPlace(int i, double time) =>
        new((i * 71 + (float)time * (10 + i % 7 * 6)) % 1334, 750 - (i * 37 + (float)time * (30 + i % 5 * 12)) % 750);
}

/// <summary>The busy screen as nodes of the engine.</summary>
sealed class BusyScreen : Component
{
    readonly List<Node> icons = [];

    public static void Build(float blur)
    {
        Canvas Layer(int depth, int layer)
        {
            var camera = Node.Create($"Camera{depth}").Add<Camera>();
            camera.Depth = depth;
            camera.Layers = 1 << layer;
            if (depth == 0 && blur > 0)
                camera.Node.Add<BlurEffect>().Size = blur;
            var node = new Node($"Canvas{depth}") { Layer = layer };
            var canvas = node.Add<Canvas>();
            canvas.Camera = camera;
            Scenes.Active.Add(node);
            return canvas;
        }
        var back = Layer(0, 19);
        var people = Layer(1, 20);
        var ui = Layer(2, 5);
        var front = Layer(3, 21);
        Still(back.Node, Busy.Background, new(667, 375), new(1334, 750));

        var screen = ui.Node.Add<BusyScreen>();
        var character = At(Node.Create("Character", people.Node), new(667, 750), default);
        character.Scale = new(Busy.CharacterScale);
        character.Layer = 20;
        character.Add<LayeredCharacter>().Load(Busy.Character);

        for (var i = 0; i < Busy.Captions; i++)
        {
            var node = At(Node.Create("Caption", ui.Node), Busy.CaptionPlace(i) + new Vector2(150, 20), new(300, 40));
            node.Layer = 5;
            node.Add(new Text { Value = Busy.Caption(i), FontSize = 18 });
        }
        for (var i = 0; i < Busy.Icons; i++)
            screen.icons.Add(Still(ui.Node, Busy.IconSprites[i % Busy.IconSprites.Length], default, new(96, 96)));
        var sparks = At(Node.Create("Sparks", front.Node), new(667, 375), new(1334, 750));
        sparks.Layer = 21;
        sparks.Add(
            new Particles
            {
                texture = Busy.Spark,
                rate = new(Busy.Sparks, Busy.Sparks),
                life = new(1, 1),
                limit = Busy.Sparks,
                speed = new(50, 500),
                angle = new(0, 360),
                sizes = new(19.2f, 19.2f),
            }
        );
    }

    protected internal override void OnFrame()
    {
        var time = Clock.Time;
        for (var i = 0; i < icons.Count; i++)
        {
            var place = Busy.IconPlace(i, time);
            icons[i].AnchoredPosition = new(place.X - 667, 375 - place.Y);
            icons[i].Rotation = -Busy.IconTurn(i, time);
            icons[i].Scale = new(Busy.IconScale(i, time));
        }
    }

    static Node Still(Node parent, Sprite sprite, Vector2 centre, Vector2 size)
    {
        var node = At(Node.Create(sprite.Name, parent), centre, size);
        node.Layer = parent.Layer;
        node.Add(new Picture { Sprite = sprite });
        return node;
    }

    /// <summary>Places a node by its centre, from the top left.</summary>
    public static Node At(Node node, Vector2 centre, Vector2 size)
    {
        node.Size = size;
        node.AnchoredPosition = new(centre.X - 667, 375 - centre.Y);
        return node;
    }
}
