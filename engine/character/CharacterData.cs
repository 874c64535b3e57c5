namespace Engine;

/// <summary>A loaded person with its motions: what a <see cref="LayeredCharacter"/> shows.</summary>
public sealed class CharacterData : IShared
{
    // All people of one build move by the same file.
    static readonly Dictionary<string, Dictionary<string, PuppetMotion>> knownMotions = [];

    CharacterData(string name, PuppetMesh mesh, Dictionary<string, PuppetMotion> motions)
    {
        Name = name;
        Mesh = mesh;
        Motions = motions;
    }

    public string Name { get; }
    internal PuppetMesh Mesh { get; }
    internal Dictionary<string, PuppetMotion> Motions { get; }

    public IEnumerable<string> MainLabels => Motions.Values.Where(m => m.IsMain).Select(m => m.Name);
    public IEnumerable<string> DifferenceLabels => Motions.Values.Where(m => !m.IsMain).Select(m => m.Name);

    /// <summary>The same person, who also knows the motions of another file.</summary>
    public CharacterData With(string motions, string file)
    {
        var all = new Dictionary<string, PuppetMotion>(Motions);
        foreach (var (name, motion) in MotionsOf(motions, file))
            all[name] = motion;
        return new(Name, Mesh, all);
    }

    /// <summary>Reads a person from a package, or from the mounted ones; null if it is not there. Safe on workers.</summary>
    public static CharacterData? Load(string name, Package? package = null)
    {
        object? Find(string path, AssetKind kind) => package != null ? package.Load(path, kind) : Assets.Find(path, kind);
        if (Find(name, AssetKind.Character) is not byte[] bytes || Find(name + "/0", AssetKind.Texture) is not Texture texture)
            return null;
        try
        {
            var motions = MotionsOf(Find(name + "/motions", AssetKind.Text) as string ?? "<motions/>", name + "/motions");
            return new(name, new PuppetMesh(PuppetModel.Read(bytes), texture), motions);
        }
        catch (Exception e) when (e is IOException or System.Xml.XmlException)
        {
            Log.Once($"character \"{name}\": {e.Message}");
            return null;
        }
    }

    /// <summary>Reads and decodes on a worker, so that showing the person costs the frame nothing.</summary>
    public static BackgroundWork<CharacterData?> LoadInBackground(string name, Package? package = null) =>
        Background.Run(() =>
        {
            var data = Load(name, package);
            data?.LoadPicture();
            return data;
        });

    /// <summary>Decodes what is drawn, with the half copy that windows of common size show; safe on workers.</summary>
    public void LoadPicture()
    {
        // A headless game draws only for screenshots, and decodes then what they show.
        if (Host.Current is not { Headless: true })
            Mesh.Texture.Reduced(1);
    }

    static Dictionary<string, PuppetMotion> MotionsOf(string xml, string name)
    {
        lock (knownMotions)
            return knownMotions.TryGetValue(xml, out var known) ? known : knownMotions[xml] = PuppetMotion.Parse(xml, name);
    }
}
