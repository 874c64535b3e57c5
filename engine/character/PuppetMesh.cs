namespace Engine;

using SkiaSharp;

/// <summary>A person's parts as one net of triangles, shared by all who show this person.</summary>
sealed class PuppetMesh
{
    public readonly PuppetModel Model;
    public readonly Texture Texture;
    public readonly SKPoint[] Rest,
        Pixels;
    public readonly PuppetSkin[] Skin;
    public readonly ushort[] Indices;
    public readonly Range[] Parts;

    /// <summary>Middle of the face, half its width and height.</summary>
    public readonly SKPoint Face,
        FaceRadius,
        Eyes;
    public readonly float Shoulders,
        Hips,
        Middle;

    /// <summary>The drawings of each arm, first that at rest.</summary>
    public readonly PuppetArmDrawing[] LeftArm,
        RightArm;

    /// <summary>Where a part's corners and triangles stand in the lists.</summary>
    public readonly record struct Range(int FirstVertex, int EndVertex, int FirstIndex, int EndIndex)
    {
        /// <summary>The feature it is a drawing of, if any, and which one.</summary>
        public PuppetFeature? Feature { get; init; }
        public string Name { get; init; } = "";

        /// <summary>See <see cref="PuppetPart.Group"/>.</summary>
        public string Group { get; init; } = "";

        /// <summary>Where the triangles of the forearm begin; those of the upper arm come first.</summary>
        public int FirstFore { get; init; }

        /// <summary>Where the triangles begin that join forearm and upper arm where these touch: there an elbow cannot bend.</summary>
        public int FirstJoin { get; init; }
    }

    public PuppetMesh(PuppetModel model, Texture texture)
    {
        Model = model;
        Texture = texture;
        Shoulders = (model.Left.Shoulder.Y + model.Right.Shoulder.Y) / 2;
        Hips = Shoulders + 380;
        Middle = (model.Left.Shoulder.X + model.Right.Shoulder.X) / 2;
        var face = model.Find("head")?.Place ?? SKRect.Create(model.Head.X - 100, model.Head.Y - 250, 200, 260);
        var eyes = model.Find("eyes_open")?.Place ?? face;
        Face = new(eyes.MidX, face.MidY);
        Eyes = new(eyes.MidX, eyes.MidY);
        FaceRadius = new(face.Width / 2, face.Height / 2);

        var corners = new List<PuppetCorner>();
        var indices = new List<ushort>();
        Parts = new Range[model.Parts.Length];
        for (var i = 0; i < Parts.Length; i++)
        {
            int corner = corners.Count,
                index = indices.Count;
            var part = model.Parts[i];
            AddPart(part, corners, indices);
            // A hand that is held to the face has a part before the hair.
            var shown =
                part.Name != "arm_front" ? part.Group
                : model.Right.Pinned ? "arm_r"
                : "arm_l";
            var (feature, name) = Shows(shown);
            // What lies on the body has another bone.
            var (firstFore, firstJoin) = corners[corner].Skin.Bone is PuppetBone.ArmL or PuppetBone.ArmR
                ? PuppetArms.Share(corners, corner, indices, index, model.ArmOf(part), part.Piece)
                : (indices.Count, indices.Count);
            Parts[i] = new(corner, corners.Count, index, indices.Count)
            {
                Feature = feature,
                Name = name,
                Group = part.Group,
                FirstFore = firstFore,
                FirstJoin = firstJoin,
            };
        }
        Rest = [.. corners.Select(c => c.Place)];
        Pixels = [.. corners.Select(c => c.Pixel)];
        Skin = [.. corners.Select(c => c.Skin)];
        Indices = [.. indices];
        LeftArm = Drawings(PuppetFeature.Left, model.Left);
        RightArm = Drawings(PuppetFeature.Right, model.Right);
    }

    /// <summary>
    /// "eyes_open" is a drawing of the eyes, "arm_l" the left arm at rest, "", and "arm_l_open" another drawing of it.
    /// </summary>
    static (PuppetFeature? Feature, string Drawing) Shows(string group) =>
        group.Split('_', 3) switch
        {
            ["arm", "l", .. var drawing] => (PuppetFeature.Left, string.Concat(drawing)),
            ["arm", "r", .. var drawing] => (PuppetFeature.Right, string.Concat(drawing)),
            [var name, .. var drawing] when drawing.Length > 0 && Enum.TryParse<PuppetFeature>(name, true, out var feature) => (
                feature,
                string.Join('_', drawing)
            ),
            _ => (null, group),
        };

    PuppetArmDrawing[] Drawings(PuppetFeature side, PuppetArm rest) =>
        [
            .. Parts
                .Zip(Model.Parts)
                .Where(p => p.First.Feature == side)
                .GroupBy(
                    p => p.First.Name,
                    (name, parts) =>
                        new PuppetArmDrawing(
                            name,
                            Model.ArmOf(parts.First().Second),
                            parts.All(p => p.First.FirstJoin == p.First.EndIndex)
                        )
                )
                // Pictures that end at the neck leave the arms out; the shoulders still count.
                .DefaultIfEmpty(new("", rest, true))
                .OrderBy(drawing => drawing.Name),
        ];

    void AddPart(PuppetPart part, List<PuppetCorner> corners, List<ushort> indices)
    {
        var (columns, rows, filled) = part.Cells;
        var known = new Dictionary<int, ushort>();
        ushort Corner(int column, int row)
        {
            var key = row * (columns + 1) + column;
            if (known.TryGetValue(key, out var at))
                return at;
            float x = (float)column / columns,
                y = (float)row / rows;
            var place = new SKPoint(part.Place.Left + part.Place.Width * x, part.Place.Top + part.Place.Height * y);
            corners.Add(
                new(
                    place,
                    new(part.Source.Left + part.Source.Width * x, part.Source.Top + part.Source.Height * y),
                    PuppetSkin.For(part.Name, place, this)
                )
            );
            at = (ushort)(corners.Count - 1);
            known[key] = at;
            return at;
        }
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
        {
            if (!filled[row * columns + column])
                continue;
            ushort a = Corner(column, row),
                b = Corner(column + 1, row),
                c = Corner(column, row + 1),
                d = Corner(column + 1, row + 1);
            indices.AddRange([a, b, c, b, d, c]);
        }
    }
}

/// <summary>A corner of the net: its place in the drawing and in the texture.</summary>
readonly record struct PuppetCorner(SKPoint Place, SKPoint Pixel, PuppetSkin Skin);

/// <summary>What a corner of the net hangs on.</summary>
enum PuppetBone : byte
{
    Body,
    ArmL,
    ArmR,
    Neck,
    Head,
}

/// <summary>How a corner of the net follows the pose.</summary>
/// <param name="Depth">Head: how far it stands out, 1 the nose, 0 the outline, less the back. Neck: how much it belongs to the head. Arm: how much to the forearm.</param>
/// <param name="Hang">How freely it hangs: 0 fixed, 1 the end of long hair, a ribbon or a hand; below 0 a hand that rests on the body.</param>
readonly record struct PuppetSkin(PuppetBone Bone, float Depth, float Hang)
{
    public static PuppetSkin For(string part, SKPoint p, PuppetMesh mesh)
    {
        var model = mesh.Model;
        switch (part)
        {
            // A hand at the chin lies before the hair, away from its arm.
            case "body" or "accessory" or "arm_front":
            case var coat when coat.Contains("+Coat"):
                return new(PuppetBone.Body, 0, 0);
            case var arm when arm.StartsWith("arm_l"):
                return new(PuppetBone.ArmL, 0, 0);
            case var arm when arm.StartsWith("arm_r"):
                return new(PuppetBone.ArmR, 0, 0);
            case "neck":
                return new(PuppetBone.Neck, Smooth((model.Head.Y + 60 - p.Y) / 80), Smooth((p.Y - model.Head.Y - 90) / 140));
        }
        float x = (p.X - mesh.Face.X) / mesh.FaceRadius.X,
            y = (p.Y - mesh.Face.Y) / mesh.FaceRadius.Y;
        var round = Math.Max(0, 1 - x * x * .8f - y * y * .7f);
        if (part is not ("hair_front" or "hair_side" or "hair_back" or "fringe_down"))
            return new(PuppetBone.Head, part == "head" ? Math.Max(0, 1 - x * x - y * y) : round, 0);
        var chin = mesh.Face.Y + mesh.FaceRadius.Y;
        float strand = Smooth((p.Y - chin + 60) / 320),
            tip = Smooth((MathF.Sqrt(x * x + y * y) - .9f) / .9f) * .4f;
        return new(
            PuppetBone.Head,
            part == "hair_back" ? -.35f : Math.Max(.15f, round * 1.1f) * (1 - strand),
            Math.Max(strand, tip)
        );
    }

    public static float Smooth(float t) =>
        t <= 0 ? 0
        : t >= 1 ? 1
        : t * t * (3 - 2 * t);
}
