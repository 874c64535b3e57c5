namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>Which point of a person stands on its node.</summary>
public enum CharacterAlignment
{
    Bottom,
    Eyes,
}

/// <summary>
/// Shows a living person. It has a unit of its own, about its height to the chin: the scale of the nodes above says how
/// many layout units that is.
/// </summary>
public class LayeredCharacter : Graphic
{
    /// <summary>Units of the drawing in one unit of a character.</summary>
    public const float Unit = 950;

    [Field]
    string? character;

    [Field]
    CharacterAlignment alignment;
    readonly string[] labels = new string[Puppet.MainSlots + Puppet.DifferenceSlots];
    Puppet? puppet;

    // Whoever was unloaded in this frame still stands in the last one, which may be captured.
    (Puppet Puppet, CharacterData Data)? left;

    public LayeredCharacter() => Array.Fill(labels, "");

    public CharacterData? Data { get; private set; }
    public bool IsInitialised => puppet != null;
    public CharacterAlignment Alignment
    {
        get => alignment;
        set => alignment = value;
    }

    /// <summary>Drawn as one picture with an order of its own, or directly at its place in the tree.</summary>
    public bool DrawsToTexture { get; set; }
    public int TextureOrder { get; set; }

    /// <summary>The size callers measure in; no memory is taken for it.</summary>
    public Vector2 TextureSize { get; set; } = new(2048, 2048);

    /// <summary>Callers may switch it; hair and cloth swing with the person alone.</summary>
    public bool SwingsWithNode { get; set; } = true;

    /// <summary>How far speech opens the mouth, 0 to 1.</summary>
    public float Voice { get; set; }

    /// <summary>Shows this person; null unloads. Labels set before start anew.</summary>
    public bool Load(CharacterData? data)
    {
        if (puppet != null)
            left = (puppet, Data!);
        Data = data;
        puppet = data == null ? null : new Puppet(data.Mesh, data.Motions, Node.Id);
        for (var i = 0; i < labels.Length; i++)
        {
            var label = labels[i];
            labels[i] = "";
            if (puppet != null)
                SetLabel(i, label);
        }
        return IsInitialised;
    }

    public void Unload() => Load(null);

    /// <summary>The label in main slot 1 to 3; empty for another slot.</summary>
    public string GetMain(int slot) => slot is >= 1 and <= Puppet.MainSlots ? labels[slot - 1] : "";

    /// <summary>The label in difference slot 1 to 6; empty for another slot.</summary>
    public string GetDifference(int slot) =>
        slot is >= 1 and <= Puppet.DifferenceSlots ? labels[Puppet.MainSlots + slot - 1] : "";

    /// <summary>A label plays, an empty one ends what plays, an unknown one does nothing.</summary>
    public void SetMain(int slot, string? label)
    {
        if (slot is >= 1 and <= Puppet.MainSlots)
            SetLabel(slot - 1, label ?? "");
    }

    /// <inheritdoc cref="SetMain"/>
    public void SetDifference(int slot, string? label)
    {
        if (slot is >= 1 and <= Puppet.DifferenceSlots)
            SetLabel(Puppet.MainSlots + slot - 1, label ?? "");
    }

    void SetLabel(int slot, string label)
    {
        if (labels[slot] == label)
            return;
        if (
            label != ""
            && Data != null
            && (!Data.Motions.TryGetValue(label, out var motion) || motion.IsMain != slot < Puppet.MainSlots)
        )
            return;
        labels[slot] = label;
        puppet?.Play(slot, label == "" ? null : label);
    }

    /// <summary>Lets so many seconds pass at once.</summary>
    public void Advance(float seconds) => puppet?.Advance(seconds);

    /// <summary>Opens eyes that only blink, as for a photo.</summary>
    public void EndBlink() => puppet?.EndBlink();

    /// <summary>Whether the motion in a slot still moves; loops do for ever.</summary>
    public bool IsPlaying(bool main, int slot) => puppet?.IsPlaying(main ? slot - 1 : Puppet.MainSlots + slot - 1) ?? false;

    /// <summary>The size of the person's drawing, in its own units.</summary>
    public Vector2 FigureSize => Data?.Mesh.Model.Size is { } size ? new(size.Width / Unit, size.Height / Unit) : default;

    internal override Texture? HeldTexture => Data?.Mesh.Texture;
    protected internal override bool SortsByZ => true;
    protected internal override int? OwnOrder => DrawsToTexture && TextureOrder != 0 ? TextureOrder : null;

    protected internal override Rect? DrawnArea
    {
        get
        {
            if (puppet == null)
                return new Rect(0, 0, 0, 0);
            var box = puppet.Bounds;
            var root = Root(Data!);
            return new Rect((box.Left - root.X) / Unit, (root.Y - box.Bottom) / Unit, box.Width / Unit, box.Height / Unit);
        }
    }

    /// <summary>The point of the drawing that stands on the node.</summary>
    SKPoint Root(CharacterData data) =>
        alignment == CharacterAlignment.Eyes ? data.Mesh.Eyes : new(data.Mesh.Middle, data.Mesh.Model.Size.Height);

    protected internal override void OnCreate()
    {
        if (character != null && Data == null)
            Load(CharacterData.Load(character));
    }

    protected internal override void OnFrame()
    {
        left = null;
        if (puppet == null || Color.A <= 0)
            return;
        puppet.Voice = Voice;
        puppet.Advance(Clock.Delta);
    }

    protected internal override void Draw(Painter painter)
    {
        if ((puppet != null ? (puppet, Data!) : left) is not var (shown, data))
            return;
        var canvas = painter.Canvas;
        canvas.Translate(Node.Pivot.X * painter.Size.X, (1 - Node.Pivot.Y) * painter.Size.Y);
        canvas.Scale(1 / Unit);
        var root = Root(data);
        canvas.Translate(-root.X, -root.Y);
        shown.Draw(canvas, Color with { A = Color.A * painter.Alpha });
    }
}
