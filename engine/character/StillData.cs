/*
 * Turns a JSON description of a still into layers, an optional person and clips by name. Load does
 * all the parsing and returns null instead of throwing for the failures it expects, so a caller
 * has to test for null. The sprites and the person are looked up while it parses, in the same
 * package as the description if one was given. LoadPictures is a separate, blocking step for the
 * pictures of a still that has been loaded.
 */
namespace Engine;

using System.Text.Json;
using SkiaSharp;

/// <summary>What one clip of a still lets its person do.</summary>
sealed record StillClip(string Name, float Length, string? Face, string? Motion, bool Speaks);

/// <summary>A moving picture of one person or of a place in layers, with clips by name.</summary>
public sealed class StillData : IShared
{
    /// <summary>
    /// The name that Load was called with; the JSON is not asked for one.
    /// </summary>
    public required string Name { get; init; }
    public required SKSize Size { get; init; }
    internal CharacterData? Person { get; private init; }

    /// <summary>Where the upper left corner of the person's drawing lies.</summary>
    internal SKPoint Place { get; private init; }

    /// <summary>How large the person is drawn.</summary>
    internal float Scale { get; private init; }
    /// <summary>
    /// In the order of the file; a layer whose sprite is not found is missing here.
    /// </summary>
    internal StillLayer[] Layers { get; private init; } = [];
    internal Dictionary<string, StillClip> Clips { get; } = [];

    /// <summary>Reads a still from a package, or from the mounted ones; null if it is not there or broken. Safe on workers.</summary>
    public static StillData? Load(string name, Package? package = null)
    {
        // A given package is the only place searched; the mounted ones are not tried after it.
        object? Find(string path, AssetKind kind) => package != null ? package.Load(path, kind) : Assets.Find(path, kind);
        if (Find(name, AssetKind.Skeleton) is not byte[] bytes)
            return null;
        try
        {
            using var json = JsonDocument.Parse(bytes);
            var root = json.RootElement;
            float Number(JsonElement e, string key, float missing) => e.TryGetProperty(key, out var v) ? v.GetSingle() : missing;
            // A missing key gives four zeros, so the indices used below exist; an array that is
            // written too short throws and the still is refused.
            float[] Numbers(JsonElement e, string key) =>
                e.TryGetProperty(key, out var v) ? [.. v.EnumerateArray().Select(n => n.GetSingle())] : [0, 0, 0, 0];
            string? Word(JsonElement e, string key) => e.TryGetProperty(key, out var v) ? v.GetString() : null;

            var layers = new List<StillLayer>();
            if (root.TryGetProperty("layers", out var list))
                foreach (var layer in list.EnumerateArray())
                    if (Find(Word(layer, "sprite") ?? "", AssetKind.Sprite) is Sprite sprite)
                        layers.Add(
                            new(
                                sprite,
                                new(Numbers(layer, "drift")[0], Numbers(layer, "drift")[1]),
                                Number(layer, "seconds", 10),
                                Number(layer, "glow", 0)
                            )
                            {
                                // Names must match in case: "Fall" is read, "fall" throws and
                                // refuses the whole still.
                                Motion = Enum.Parse<StillMotion>(Word(layer, "motion") ?? nameof(StillMotion.Drift)),
                                Place = new(Numbers(layer, "place")[0], Numbers(layer, "place")[1]),
                                Scale = Number(layer, "scale", 1),
                                Start = Number(layer, "start", 0),
                            }
                        );
            // The root's "place" holds x, y and scale: [100, 40, .5] puts the person at (100, 40)
            // in half size. A layer has a "scale" key of its own instead.
            float[] size = Numbers(root, "size"),
                place = Numbers(root, "place");
            var still = new StillData
            {
                Name = name,
                Size = new(size[0], size[1]),
                Layers = [.. layers],
                Person = Word(root, "person") is { } person ? CharacterData.Load(person, package) : null,
                Place = new(place[0], place[1]),
                Scale = place[2],
            };
            // "clips" is the one key that must be there, even if empty. Of two clips with one name
            // the later stays, and "speaks" counts by being present, whatever its value.
            foreach (var clip in root.GetProperty("clips").EnumerateObject())
                still.Clips[clip.Name] = new(
                    clip.Name,
                    Number(clip.Value, "length", 1),
                    Word(clip.Value, "face"),
                    Word(clip.Value, "motion"),
                    clip.Value.TryGetProperty("speaks", out _)
                );
            return still;
        }
        catch (Exception e)
            when (e
                    is JsonException
                        or KeyNotFoundException
                        or InvalidOperationException
                        or IndexOutOfRangeException
                        or ArgumentException
            )
        {
            // Reached by bad JSON, a missing "clips", a value of the wrong type, a short array or
            // an unknown motion.
            Log.Once($"still \"{name}\": {e.Message}");
            return null;
        }
    }

    /// <summary>Decodes what is drawn; safe on workers.</summary>
    public void LoadPictures()
    {
        Person?.LoadPicture();
        foreach (var layer in Layers)
            layer.Sprite.Texture.LoadAhead();
        // Waits once, after the pictures of the person and of all layers have been asked for.
        Uploads.WaitUntilDone();
    }
}
