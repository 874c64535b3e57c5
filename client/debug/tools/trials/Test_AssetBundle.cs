/*
 * Runs one routine that waits for the manifest, builds a character at the first node, unloads the
 * bundles and builds another at the second. Build requests the bundle each time, so the second
 * character does not rely on the load made for the first.
 */
namespace KITRA.Debug;

using AssetBundles;
using VemraUtil.Emote;

/// <summary>Builds a person from a download, unloads every bundle, and builds a second.</summary>
public sealed class Test_AssetBundle : UIBase
{
    const string Person = "chara006";

    public required Node first,
        second;

    protected override void OnCreate() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Manager.DownloadManifest();
        yield return Build(first, Person);
        Manager.UnloadAssetAll(false);
        yield return Build(second, $"{Person}_1");
    }

    static IEnumerator Build(Node? place, string name)
    {
        var bundle = AssetBundle.Utility.GetEmoteAssetBundleName(Person);
        yield return Manager.LoadAsset(bundle, "", null, nameof(Test_AssetBundle));
        // Without a loaded bundle the place stays empty and the routine goes on.
        if (Manager.GetLoadedAssetbundle(bundle) is { } package)
            yield return EmotePlayerBase.CreateAsyncEmoteCharacterObject(place, name, "ch0060001", package);
    }
}
