namespace Engine;

using System.Xml;
using System.Xml.Linq;

/// <summary>One named movement: tracks for channels, and which drawings of face and arms are shown meanwhile.</summary>
public sealed class PuppetMotion
{
    readonly (PuppetChannel Channel, SmoothTrack Track)[] tracks;
    readonly (float Time, string? Shown)[]?[] features = new (float, string?)[]?[(int)PuppetFeature.Right + 1];

    PuppetMotion(string name, bool main, bool loop, (PuppetChannel, SmoothTrack)[] tracks)
    {
        Name = name;
        IsMain = main;
        Loops = loop;
        this.tracks = tracks;
        foreach (var (_, track) in tracks)
            Length = Math.Max(Length, track.Length);
    }

    public string Name { get; }

    /// <summary>Main motions hold their last pose, differences are laid over them.</summary>
    public bool IsMain { get; }
    public bool Loops { get; }
    public float Length { get; }

    /// <summary>The hand a gesture is written for; who has the other one free makes it mirrored. Null: both alike.</summary>
    public bool? IsLeftHanded { get; private init; }

    public void Sample(float time, ref PuppetPose pose)
    {
        time = Fold(time);
        foreach (var (channel, track) in tracks)
            pose[channel] += track.At(time);
    }

    /// <summary>The drawing of a feature at this time, null if the motion leaves it alone.</summary>
    public string? Shown(PuppetFeature feature, float time)
    {
        string? shown = null;
        time = Fold(time);
        foreach (var (from, name) in features[(int)feature] ?? [])
            if (from <= time)
                shown = name;
        return shown;
    }

    float Fold(float time) => Loops && Length > 0 ? time % Length : time;

    /// <summary>
    /// Reads a file of motions, one element each: "main", "difference" or "arms". Attributes named like a channel hold
    /// "time value, …", those named like a feature a drawing or "time drawing, …" with - for none.
    /// </summary>
    public static Dictionary<string, PuppetMotion> Parse(string xml, string file)
    {
        var all = new Dictionary<string, PuppetMotion>();
        foreach (var e in XDocument.Parse(xml, LoadOptions.SetLineInfo).Root!.Elements())
        {
            try
            {
                if (e.Name.LocalName == "arms")
                    AddSwitches(e, all);
                else
                    Add(all, Read(e, (string)e.Attribute("name")!, e.Name.LocalName == "main"));
            }
            catch (Exception x) when (x is FormatException or ArgumentException)
            {
                Log.Error($"{file}({((IXmlLineInfo)e).LineNumber}): {x.Message}");
            }
        }
        return all;
    }

    static void Add(Dictionary<string, PuppetMotion> all, PuppetMotion motion)
    {
        if (!all.TryAdd(motion.Name, motion))
            throw new ArgumentException($"there are two motions \"{motion.Name}\"");
    }

    static PuppetMotion Read(XElement e, string name, bool main)
    {
        var loop = (bool?)e.Attribute("loop") ?? false;
        var tracks = new List<(PuppetChannel, SmoothTrack)>();
        var features = new (float, string?)[]?[(int)PuppetFeature.Right + 1];
        foreach (var a in e.Attributes())
        {
            if (a.Name.LocalName is "name" or "loop" or "hand")
                continue;
            if (Enum.TryParse<PuppetFeature>(a.Name.LocalName, true, out var feature))
                features[(int)feature] = Drawings(a.Value);
            else if (Enum.TryParse<PuppetChannel>(a.Name.LocalName, true, out var channel))
                tracks.Add((channel, SmoothTrack.Parse(a.Value, loop)));
            else
                throw new FormatException($"nothing on a person is called \"{a.Name}\"");
        }
        bool? left = (string?)e.Attribute("hand") switch
        {
            null => null,
            "left" => true,
            "right" => false,
            var hand => throw new FormatException($"nobody has a hand \"{hand}\""),
        };
        var motion = new PuppetMotion(name, main, loop, [.. tracks]) { IsLeftHanded = left };
        features.CopyTo(motion.features, 0);
        return motion;
    }

    static (float, string?)[] Drawings(string text) =>
        [
            .. text.Split(',', StringSplitOptions.TrimEntries)
                .Select(part =>
                {
                    var pair = part.Split(' ');
                    return pair.Length == 1
                        ? (0, part)
                        : (
                            float.Parse(pair[0], System.Globalization.CultureInfo.InvariantCulture),
                            pair[1] == "-" ? null : pair[1]
                        );
                }),
        ];

    // Arm patterns are places the arms rest in; each way from one to another is a motion of its own.
    static void AddSwitches(XElement arms, Dictionary<string, PuppetMotion> all)
    {
        string format = (string)arms.Attribute("switch")!,
            time = (string?)arms.Attribute("time") ?? ".5";
        var patterns = arms.Elements().ToArray();
        string Value(XElement pattern, string channel) => (string?)pattern.Attribute(channel) ?? "0";
        foreach (var from in patterns)
        {
            if (from == patterns[0])
                Add(
                    all,
                    Read(
                        new("main", Channels(from).Select(c => new XAttribute(c, Value(from, c))), Drawings(from)),
                        (string)arms.Attribute("default")!,
                        true
                    )
                );
            foreach (var to in patterns)
            {
                if (from == to)
                    continue;
                string[] channels = [.. Channels(from).Union(Channels(to))];
                var way = new XElement(
                    "main",
                    channels.Select(c => new XAttribute(c, $"0 {Value(from, c)}, {time} {Value(to, c)}")),
                    Drawings(to)
                );
                Add(all, Read(way, string.Format(format, (string?)from.Attribute("name"), (string?)to.Attribute("name")), true));
            }
        }
        static IEnumerable<XAttribute> Drawings(XElement pattern) =>
            pattern.Attributes().Where(a => Enum.TryParse<PuppetFeature>(a.Name.LocalName, true, out _));
        static IEnumerable<string> Channels(XElement pattern) =>
            pattern.Attributes().Except(Drawings(pattern)).Select(a => a.Name.LocalName).Where(n => n != "name");
    }
}

/// <summary>Parts of a person of which one drawing at a time is shown.</summary>
public enum PuppetFeature
{
    Eyes,
    Brows,
    Mouth,

    /// <summary>Hair that hangs over an eye; a drawing that nobody has, such as "aside", leaves the eye free.</summary>
    Fringe,

    /// <summary>The arms, left and right on the screen; a drawing that somebody lacks is the arm at rest.</summary>
    Left,
    Right,
}
