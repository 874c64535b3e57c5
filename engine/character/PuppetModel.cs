namespace Engine;

using System.Text;
using SkiaSharp;

/// <summary>Which cells of a part's grid hold something to draw.</summary>
public sealed record PuppetCells(int Columns, int Rows, bool[] Filled);

/// <summary>A cut-out group of a person: where it lies in the drawing and in the texture.</summary>
public sealed record PuppetPart(string Name, SKRect Place, SKRectI Source, PuppetCells Cells)
{
    /// <summary>The group of the drawing that it is cut out of: "arm_l_open" of "arm_l_open+Hand2".</summary>
    public string Group => Name.Split('+')[0];

    /// <summary>Of an arm: "arm_l_open+Hand2" is a hand.</summary>
    public PuppetPiece Piece =>
        Array.Find(Enum.GetValues<PuppetPiece>(), piece => Name.Contains("+" + piece, StringComparison.Ordinal));
}

/// <summary>
/// What a part of an arm's drawing is: the sleeve bends, a bare forearm and the hand do not, and the coat that it holds stays on the body.
/// </summary>
public enum PuppetPiece
{
    Sleeve,
    Forearm,
    Hand,
    Coat,
}

/// <summary>Joints of an arm as drawn; a pinned hand (in a pocket, on the hip) stays while the elbow moves.</summary>
public readonly record struct PuppetArm(SKPoint Shoulder, SKPoint Elbow, SKPoint Wrist, bool Pinned)
{
    /// <summary>How far a thing in the hand leans as drawn, in degrees to the right; null if the hand holds none that is to stay upright.</summary>
    public float? Tilt { get; init; }
}

/// <summary>A person as packed: size of the drawing, turning point of the head, arms at rest, parts from back to front.</summary>
public sealed record PuppetModel(SKSize Size, SKPoint Head, PuppetArm Left, PuppetArm Right, PuppetPart[] Parts)
{
    /// <summary>All drawings of the arms, by their groups: "arm_l", "arm_l_open" …</summary>
    public Dictionary<string, PuppetArm> Arms { get; init; } = [];

    /// <summary>The joints of the arm that a part is drawn on.</summary>
    public PuppetArm ArmOf(PuppetPart part) => Arms.GetValueOrDefault(part.Group, part.Name.StartsWith("arm_l") ? Left : Right);

    public PuppetPart? Find(string name) => Array.Find(Parts, p => p.Name == name);

    public byte[] Write()
    {
        var bytes = new MemoryStream();
        using var to = new BinaryWriter(bytes, Encoding.UTF8);
        void WritePoint(SKPoint p)
        {
            to.Write(p.X);
            to.Write(p.Y);
        }
        void WriteArm(in PuppetArm arm)
        {
            WritePoint(arm.Shoulder);
            WritePoint(arm.Elbow);
            WritePoint(arm.Wrist);
            to.Write(arm.Pinned);
            to.Write(arm.Tilt ?? float.NaN);
        }
        WritePoint(new(Size.Width, Size.Height));
        WritePoint(Head);
        WriteArm(Left);
        WriteArm(Right);
        to.Write((byte)Arms.Count);
        foreach (var (group, arm) in Arms)
        {
            to.Write(group);
            WriteArm(arm);
        }
        to.Write((byte)Parts.Length);
        foreach (var (name, place, source, cells) in Parts)
        {
            to.Write(name);
            foreach (var v in new[] { place.Left, place.Top, place.Right, place.Bottom })
                to.Write(v);
            foreach (var v in new[] { source.Left, source.Top, source.Right, source.Bottom })
                to.Write((ushort)v);
            to.Write((byte)cells.Columns);
            to.Write((byte)cells.Rows);
            foreach (var filled in cells.Filled)
                to.Write(filled);
        }
        to.Flush();
        return bytes.ToArray();
    }

    public static PuppetModel Read(byte[] bytes)
    {
        using var from = new BinaryReader(new MemoryStream(bytes), Encoding.UTF8);
        SKPoint Point() => new(from.ReadSingle(), from.ReadSingle());
        var size = Point();
        var head = Point();
        PuppetArm Arm() =>
            new(Point(), Point(), Point(), from.ReadBoolean())
            {
                Tilt = from.ReadSingle() is var tilt && float.IsNaN(tilt) ? null : tilt,
            };
        PuppetArm left = Arm(),
            right = Arm();
        var arms = new Dictionary<string, PuppetArm>();
        for (int n = from.ReadByte(); n > 0; n--)
            arms.Add(from.ReadString(), Arm());
        var parts = new PuppetPart[from.ReadByte()];
        for (var i = 0; i < parts.Length; i++)
        {
            var name = from.ReadString();
            var place = new SKRect(from.ReadSingle(), from.ReadSingle(), from.ReadSingle(), from.ReadSingle());
            var source = new SKRectI(from.ReadUInt16(), from.ReadUInt16(), from.ReadUInt16(), from.ReadUInt16());
            int columns = from.ReadByte(),
                rows = from.ReadByte();
            var filled = new bool[columns * rows];
            for (var c = 0; c < filled.Length; c++)
                filled[c] = from.ReadBoolean();
            parts[i] = new(name, place, source, new(columns, rows, filled));
        }
        return new(new(size.X, size.Y), head, left, right, parts) { Arms = arms };
    }
}
