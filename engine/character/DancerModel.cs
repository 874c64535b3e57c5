namespace Engine;

using System.Numerics;
using System.Text.Json;
using SkiaSharp;

/// <summary>How one joint of a dancer stands: turned (degrees, clockwise), shifted, its own drawing stretched.</summary>
public record struct JointPose(float Turn, float X, float Y, float StretchX = 1, float StretchY = 1);

/// <summary>Where an ankle is, and where the knee above it points: 1 to the right, -1 to the left, 0 to the audience.</summary>
readonly record struct Stance(Vector2 Ankle, float Knee);

/// <summary>A place of the whole body that a dancer can take.</summary>
sealed class DancerPose
{
    public required JointPose[] Joints;
    public required Dictionary<string, string> Shown;

    /// <summary>Joints drawn in front of all others.</summary>
    public required bool[] Front;

    public Stance Left,
        Right;

    /// <summary>How far the head is to the right of the drawing's middle.</summary>
    public float Lean;
}

/// <summary>A dancer as packed: joints, drawn pieces, poses by name.</summary>
public sealed class DancerModel : IShared
{
    /// <summary>The drawing's floor and middle.</summary>
    public const float Floor = 1150,
        Middle = 450;

    internal readonly record struct Joint(string Name, int Parent, float X, float Y);

    /// <summary>A picture on a joint; of those with one feature a single one is shown.</summary>
    internal readonly record struct Piece(int Joint, string? Feature, string? Shown, SKRect Place, SKRectI Source);

    public required string Name { get; init; }
    public required Texture Texture { get; init; }
    internal Joint[] Joints { get; private init; } = [];
    internal Piece[] Pieces { get; private init; } = [];
    internal Dictionary<string, DancerPose> Poses { get; } = [];
    internal Dictionary<string, DancerPose> MirroredPoses { get; } = [];
    public IEnumerable<string> PoseNames => Poses.Keys;

    /// <summary>How far a pose takes the head to the right, in units of the drawing; 0 for an unknown one.</summary>
    public float LeanOf(string pose) => Poses.GetValueOrDefault(pose)?.Lean ?? 0;

    /// <summary>Decodes what is drawn; safe on workers.</summary>
    public void LoadPicture() => Texture.Reduced(NetPainter.Smallest);

    internal int Find(string joint) => Array.FindIndex(Joints, j => j.Name == joint);

    /// <summary>Reads a dancer from a package, or from the mounted ones; null if it is not there. Safe on workers.</summary>
    public static DancerModel? Load(string name, Package? package = null)
    {
        object? Get(string path, AssetKind kind) => package != null ? package.Load(path, kind) : Assets.Find(path, kind);
        if (Get(name, AssetKind.Skeleton) is not byte[] bytes || Get(name + "/0", AssetKind.Texture) is not Texture texture)
            return null;
        using var json = JsonDocument.Parse(bytes);
        var joints = json.RootElement.GetProperty("joints").EnumerateObject().ToArray();
        int Index(string? joint) => joint == null ? -1 : Array.FindIndex(joints, j => j.Name == joint);
        var model = new DancerModel
        {
            Name = name,
            Texture = texture,
            Joints =
            [
                .. joints.Select(j => new Joint(
                    j.Name,
                    Index(j.Value[0].GetString()),
                    j.Value[1].GetSingle(),
                    j.Value[2].GetSingle()
                )),
            ],
            Pieces =
            [
                .. json
                    .RootElement.GetProperty("pieces")
                    .EnumerateArray()
                    .Select(p =>
                    {
                        float[] place = [.. p.GetProperty("place").EnumerateArray().Select(v => v.GetSingle())];
                        int[] source = [.. p.GetProperty("source").EnumerateArray().Select(v => v.GetInt32())];
                        return new Piece(
                            Index(p.GetProperty("joint").GetString()),
                            p.GetProperty("feature").GetString(),
                            p.GetProperty("shown").GetString(),
                            new(place[0], place[1], place[2], place[3]),
                            new(source[0], source[1], source[2], source[3])
                        );
                    }),
            ],
        };
        foreach (var pose in json.RootElement.GetProperty("poses").EnumerateObject())
        {
            model.Poses[pose.Name] = model.ReadPose(pose.Value, false);
            model.MirroredPoses[pose.Name] = model.ReadPose(pose.Value, true);
        }
        return model;
    }

    /// <summary>A mirrored pose is danced to the other side by the same drawing: left and right limbs swap their parts.</summary>
    DancerPose ReadPose(JsonElement json, bool mirrored)
    {
        float side = mirrored ? -1 : 1;
        string Limb(string name) =>
            !mirrored ? name
            : name.EndsWith("_l") ? name[..^1] + "r"
            : name.EndsWith("_r") ? name[..^1] + "l"
            : name;
        var pose = new DancerPose
        {
            Joints = new JointPose[Joints.Length],
            Shown = [],
            Front = new bool[Joints.Length],
        };
        Array.Fill(pose.Joints, new(0, 0, 0));
        foreach (var part in json.EnumerateObject())
        {
            if (part.Name == "show")
                foreach (var shown in part.Value.EnumerateObject())
                    pose.Shown[Limb(shown.Name)] = shown.Value.GetString()!;
            else if (part.Name == "front")
                foreach (var joint in part.Value.EnumerateArray())
                    pose.Front[Find(Limb(joint.GetString()!))] = true;
            else if (Find(Limb(part.Name)) is >= 0 and var at)
            {
                float Value(string key, float missing) => part.Value.TryGetProperty(key, out var v) ? v.GetSingle() : missing;
                pose.Joints[at] = new(side * Value("r", 0), side * Value("x", 0), Value("y", 0), Value("sx", 1), Value("sy", 1));
            }
        }
        var frames = new Matrix3x2[Joints.Length];
        Place(pose.Joints, frames);
        pose.Left = StanceOf("l", frames);
        pose.Right = StanceOf("r", frames);
        pose.Lean = frames[Find("head")].Translation.X - Middle;
        return pose;
    }

    Stance StanceOf(string side, Matrix3x2[] frames)
    {
        Vector2 knee = frames[Find("shin_" + side)].Translation,
            ankle = frames[Find("foot_" + side)].Translation,
            thigh = Vector2.Normalize(knee - frames[Find("thigh_" + side)].Translation),
            shin = Vector2.Normalize(ankle - knee);
        // A nearly straight leg gives way to the front.
        return new(ankle, Math.Clamp((thigh.X * shin.Y - thigh.Y * shin.X) * 5, -1, 1));
    }

    /// <summary>Puts every joint in its place: turned with its parent, moved along where the parent is stretched.</summary>
    internal void Place(JointPose[] pose, Matrix3x2[] frames)
    {
        Span<bool> done = stackalloc bool[Joints.Length];
        for (var i = 0; i < Joints.Length; i++)
            Place(i, pose, frames, done);
    }

    void Place(int i, JointPose[] pose, Matrix3x2[] frames, Span<bool> done)
    {
        if (done[i])
            return;
        done[i] = true;
        var joint = Joints[i];
        ref readonly var p = ref pose[i];
        var parent = Matrix3x2.Identity;
        var x = joint.X;
        var y = joint.Y;
        if (joint.Parent >= 0)
        {
            Place(joint.Parent, pose, frames, done);
            parent = frames[joint.Parent];
            x *= pose[joint.Parent].StretchX;
            y *= pose[joint.Parent].StretchY;
        }
        frames[i] = Matrix3x2.CreateRotation(p.Turn * MathF.PI / 180) * Matrix3x2.CreateTranslation(x + p.X, y + p.Y) * parent;
    }
}
