namespace Tests.Client;

using System.Globalization;
using System.Xml.Linq;
using Pack;

/// <summary>How long the duel's motions take, as its templates have them.</summary>
static class DuelClips
{
    static readonly Dictionary<string, XElement> clips = Directory
        .EnumerateFiles(Path.Combine(Source.FindRoot(), "client/battle"), "*.xml", SearchOption.AllDirectories)
        .SelectMany(file => XDocument.Load(file).Descendants("clip"))
        .DistinctBy(clip => (string?)clip.Attribute("name"))
        .ToDictionary(clip => (string)clip.Attribute("name")!);

    /// <summary>Seconds from the clip's start to its last key or event.</summary>
    public static float Length(string clip) =>
        clips[clip].Attribute("length") is { } length
            ? Number(length.Value)
            : clips[clip].Descendants("track").SelectMany(KeyTimes).Concat(clips[clip].Descendants("event").Select(TimeOf)).Max();

    /// <summary>Seconds from the clip's start to its call of a method.</summary>
    public static float Call(string clip, string method) =>
        TimeOf(clips[clip].Descendants("event").First(call => (string?)call.Attribute("call") == method));

    static IEnumerable<float> KeyTimes(XElement track) =>
        track.Attribute("keys")!.Value.Split(',').Select(key => Number(key.Split(' ', StringSplitOptions.RemoveEmptyEntries)[0]));

    static float TimeOf(XElement call) => Number(call.Attribute("at")!.Value);

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
