namespace Engine;

using System.Numerics;

/// <summary>A number, or any number between two.</summary>
public readonly record struct Between(float Min, float Max);

/// <summary>
/// Many small pictures that fly from its rectangle. Lengths are layout units times Unit, angles degrees from the right,
/// counter-clockwise. Starts when shown.
/// </summary>
public sealed partial class Particles : Graphic
{
    struct Piece
    {
        public Vector2 Place,
            Speed;
        public float Age,
            Life,
            Turn,
            Spin,
            Size,
            Fall;
    }

    [Field]
    internal Sprite? texture;

    /// <summary>New ones a second, and at each start.</summary>
    [Field]
    internal Between rate = new(10, 10),
        burst;

    [Field]
    internal Between life = new(1, 1),
        speed = new(100, 100),
        angle = new(90, 90),
        tilt,
        spin;

    /// <summary>The longer side of a piece, whatever its picture measures.</summary>
    [Field]
    internal Between sizes = new(16, 16);

    /// <summary>Pieces may be larger than a fifth of the screen; without this, the template check takes such sizes for a slip.</summary>
    [Field]
    internal bool large;

    /// <summary>Downwards, in units a second a second.</summary>
    [Field]
    internal Between gravity;

    /// <summary>The most that live at a time.</summary>
    [Field]
    internal int limit = 100;

    /// <summary>Seconds after which no new ones come; 0 for never.</summary>
    [Field]
    internal float duration;

    /// <summary>Over a piece's life, evenly spread.</summary>
    [Field]
    internal float[] scales = [1];

    [Field]
    internal Color[] colors = [Color.White];

    [Field]
    internal float unit = 1;

    /// <summary>They go on while the game's time stands still.</summary>
    [Field]
    internal bool unscaled;

    static uint seeds;
    uint seed;
    Piece[] pieces = [];
    int count;
    float owed,
        age;
    bool isEmitting,
        isPaused;
    long startFrame;

    /// <summary>What each piece shows; replaceable at any time.</summary>
    public Sprite? Texture
    {
        get => texture;
        set => texture = value;
    }

    /// <summary>Layout units for each unit of length: effects made in other measures set it.</summary>
    public float Unit
    {
        get => unit;
        set => unit = value;
    }
    public float Rate
    {
        get => rate.Max;
        set => rate = new(value, value);
    }
    public float Gravity
    {
        get => gravity.Max;
        set => gravity = new(value, value);
    }
    public int Count => count;
    public bool IsPlaying => isEmitting && !isPaused;

    /// <summary>New ones still come, or some still fly, here or below.</summary>
    public bool IsAlive => LivesBelow(Node);

    static bool LivesBelow(Node node)
    {
        if (node.Get<Particles>() is { } own && (own.isEmitting || own.count > 0))
            return true;
        for (var i = 0; i < node.Children.Count; i++)
            if (LivesBelow(node.Children[i]))
                return true;
        return false;
    }

    public void Play() => All(Node, static p => p.Begin());

    public void Pause() => All(Node, static p => p.isPaused = true);

    /// <summary>No new ones, here and below; the living run out.</summary>
    public void Stop() => All(Node, static p =>
        {
            p.isEmitting = false;
            p.isPaused = false;
        });

    public void Clear() => All(Node, static p => p.count = 0);

    static void All(Node node, Action<Particles> action)
    {
        if (node.Get<Particles>() is { } own)
            action(own);
        for (var i = 0; i < node.Children.Count; i++)
            All(node.Children[i], action);
    }

    void Begin()
    {
        if (!Node.ActiveInTree || !enabled)
            return;
        var goesOn = isPaused;
        isPaused = false;
        if (goesOn && (isEmitting || count > 0))
            return;
        if (seed == 0)
            seed = ++seeds * 2654435769u | 1;
        isEmitting = true;
        age = 0;
        owed = 0;
        startFrame = Clock.Frame;
        if (pieces.Length != limit)
            Array.Resize(ref pieces, Math.Max(0, limit));
        count = Math.Min(count, pieces.Length);
        for (var left = Pick(burst); left >= 1; left--)
            Emit(0);
        Animations.Add(this);
    }

    protected internal override void OnEnable()
    {
        if (!isEmitting)
            Begin();
    }

    protected internal override void OnDisable()
    {
        isEmitting = false;
        isPaused = false;
        count = 0;
    }

    internal bool Step()
    {
        if (!this.Exists() || (!isEmitting && count == 0))
            return false;
        if (isPaused || Clock.Frame == startFrame)
            return true;
        var time = unscaled ? Clock.UnscaledDelta : Clock.Delta;
        age += time;
        for (var i = 0; i < count; i++)
        {
            ref var piece = ref pieces[i];
            piece.Age += time;
            if (piece.Age >= piece.Life)
            {
                pieces[i--] = pieces[--count];
                continue;
            }
            piece.Speed.Y -= piece.Fall * time;
            piece.Place += piece.Speed * time;
            piece.Turn += piece.Spin * time;
        }
        if (!isEmitting)
            return count > 0;
        owed += Pick(rate) * time;
        for (; owed >= 1; owed--)
            Emit(Next() * time);
        // Nothing more to come: only a burst, or its time is over.
        if ((duration > 0 && age >= duration) || rate.Max <= 0)
            isEmitting = false;
        return isEmitting || count > 0;
    }

    void Emit(float age)
    {
        if (count >= pieces.Length)
            return;
        var way = Pick(angle) * (MathF.PI / 180);
        var speed = new Vector2(MathF.Cos(way), MathF.Sin(way)) * (Pick(this.speed) * unit);
        var rect = Node.Rect;
        var start = new Vector2(rect.X + rect.Width * Next(), rect.Y + rect.Height * Next());
        pieces[count++] = new()
        {
            Place = start + speed * age,
            Speed = speed,
            Age = age,
            Life = Math.Max(.01f, Pick(life)),
            Turn = Pick(tilt),
            Spin = Pick(spin),
            Size = Pick(sizes),
            Fall = Pick(gravity) * unit,
        };
    }

    float Pick(Between range) => range.Min + (range.Max - range.Min) * Next();

    /// <summary>0 up to 1, the same in every run.</summary>
    float Next()
    {
        seed ^= seed << 13;
        seed ^= seed >> 17;
        seed ^= seed << 5;
        return (seed >> 8) * (1f / (1 << 24));
    }

    internal static void Restart() => seeds = 0;
}
