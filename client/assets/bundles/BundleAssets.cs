namespace AssetBundles;

/// <summary>Turns what a bundle holds into what the game asks for.</summary>
public static class BundleAssets
{
    // The order counts for those who ask for no type.
    static readonly List<(Type Type, AssetKind Kind, Func<Package, string, object?> Load)> readers =
    [
        (typeof(string), AssetKind.Text, (bundle, name) => bundle.Load(name, AssetKind.Text)),
        (typeof(LocalizeData), AssetKind.Text, (bundle, name) =>
            Json.Read<LocalizeData>((string)bundle.Load(name, AssetKind.Text)!)
        ),
        (typeof(AudioClip), AssetKind.Sound, (bundle, name) => AudioClip.Find(name, bundle)),
        (typeof(CharacterData), AssetKind.Character, (bundle, name) =>
            Ready(CharacterData.Load(name, bundle), x => x.LoadPicture())
        ),
        (typeof(StillData), AssetKind.Skeleton, (bundle, name) => Ready(StillData.Load(name, bundle), x => x.LoadPictures())),
        (typeof(Texture), AssetKind.Texture, (bundle, name) =>
            Ready((Texture?)bundle.Load(name, AssetKind.Texture), x => x.Prepare())
        ),
        (typeof(Sprite), AssetKind.Sprite, (bundle, name) =>
            Ready((Sprite?)bundle.Load(name, AssetKind.Sprite), x => x.Texture.Prepare())
        ),
        (typeof(byte[]), AssetKind.Data, (bundle, name) => bundle.Load(name, AssetKind.Data)),
    ];

    /// <summary>Makes what a text holds known under a type of its own.</summary>
    /// <param name="read">Gets the asset's name and the text.</param>
    public static void AddText<T>(Func<string, string, T> read) =>
        readers.Add((typeof(T), AssetKind.Text, (bundle, name) => read(name, (string)bundle.Load(name, AssetKind.Text)!)));

    static T? Ready<T>(T? asset, Action<T> decode)
        where T : class
    {
        if (asset != null)
            decode(asset);
        return asset;
    }

    /// <summary>A picture that is in memory already, so that nobody has to wait for it. Null for all else.</summary>
    public static Texture? FindReady(this Package bundle, string name, Type? type)
    {
        var reader = readers.FirstOrDefault(reader => (type == null || type == reader.Type) && bundle.Has(name, reader.Kind));
        return reader.Kind == AssetKind.Texture && reader.Load != null ? bundle.FindReady(name) : null;
    }

    /// <summary>Reads and decodes on a worker. Null, reported once, if the bundle has none of that name and type.</summary>
    public static BackgroundWork<object?> LoadAssetAsync(this Package bundle, string name, Type? type) =>
        Background.Run(() =>
        {
            foreach (var reader in readers)
                if ((type == null || type == reader.Type) && bundle.Has(name, reader.Kind))
                    return reader.Load(bundle, name);
            Log.Once($"no {type?.Name ?? "asset"} \"{name}\" in {Path.GetFileName(bundle.Path)}");
            return null;
        });
}
