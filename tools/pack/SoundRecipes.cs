using Engine;

namespace Pack;

/// <summary>Music, effects and voices as they are, found by path without extension.</summary>
static class SoundRecipes
{
    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (string folder in new[] { "music", "sound" })
            yield return Recipe.Package(folder, 1, source.Files(folder), (package, from) =>
            {
                foreach (string file in from.Files(folder))
                {
                    string name = Path.ChangeExtension(file, null);
                    if (file.EndsWith(".ogg"))
                    {
                        if (AudioClip.Read(name, from.Bytes(file)) == null)
                            throw new InvalidDataException($"content/{file}: no OGG Vorbis, damaged, or too long");
                        package.Add(name, AssetKind.Sound, from.Bytes(file));
                    }
                    else
                        package.Add(name, from.Text(file));
                }
            });
    }
}
