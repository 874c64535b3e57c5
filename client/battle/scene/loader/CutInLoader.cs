namespace KITRA.SceneBattle.Loader;

using AssetBundles;
using KITRA.Common.Card;
using VemraUtil;
using Bundles = KITRA.AssetBundle.Utility;
using MovieStatus = VemraUtil.MoviePlayer.MovieStatus;

/// <summary>Loads the pictures of cut-ins, by card or by character.</summary>
public sealed class CutInLoader
{
    /// <summary>By card code followed by the image number.</summary>
    public readonly Dictionary<string, CutInResourceCache> cutInCardResourceCaches = [];
    public readonly Dictionary<int, CutInResourceCache> cutInCharaResourceCaches = [];

    public IEnumerator LoadCutInCardTextures(string cardCode, int imageId)
    {
        var cache = new CutInResourceCache();
        if (!cutInCardResourceCaches.TryAdd(cardCode + imageId, cache))
            yield break;
        var name = $"Cutin_{cardCode}_{imageId}";
        yield return LoadCardTexture(cardCode, name, texture => cache.cutInTex = texture);
        var bundle = Manager.GetLoadedAssetbundle(Bundles.GetBattleCutinCardAssetBundleName(cardCode));
        // Memories have none.
        if (bundle?.Load(name + "_person", AssetKind.Text) is not string person)
            yield break;
        yield return LoadPerson(person, cache);
        if (cache.Person != null)
            yield return LoadCardTexture(cardCode, name + "_place", texture => cache.Place = texture);
    }

    /// <summary>Named as in "ch0020001": the character, then the costume.</summary>
    static IEnumerator LoadPerson(string person, CutInResourceCache cache)
    {
        var charaId = int.Parse(person.AsSpan(2, 3));
        var load = Manager.LoadAsset(Bundles.GetEmoteAssetBundleName($"chara{charaId:000}"), person, typeof(CharacterData), "");
        yield return load;
        if (load.Error != AssetBundleError.None)
            yield break;
        const string motions = "battle/skill-motions";
        cache.Person = load.GetAsset<CharacterData>()?.With(Assets.Text(motions) ?? "<motions/>", motions);
        // Tuvrik is no student; he bows as the proudest of them does.
        cache.Act = BattleCards.TemperName(charaId) is { Length: > 0 } temper ? temper : BattleCards.TemperName(1);
    }

    public IEnumerator LoadCutInCharaTextures(int charaId)
    {
        var cache = new CutInResourceCache();
        if (!cutInCharaResourceCaches.TryAdd(charaId, cache))
            yield break;
        var name = $"Cutin_Ch{charaId:D3}";
        yield return LoadCharaTexture($"{charaId:D3}", name, texture => cache.cutInTex = texture);
        if (charaId <= CharacterDataStorage.RivalIdBase)
            yield break;
        cache.Act = BattleCards.TemperName(charaId - CharacterDataStorage.RivalIdBase);
        yield return LoadCharaTexture($"{charaId:D3}", name + "_place", texture => cache.Place = texture);
    }

    public IEnumerator LoadCardTexture(string pathName, string assetName, Action<Texture?>? callback) =>
        BundleTexture.Load(Bundles.GetBattleCutinCardAssetBundleName(pathName), assetName, callback, "");

    public IEnumerator LoadCharaTexture(string pathName, string assetName, Action<Texture?>? callback) =>
        BundleTexture.Load(Bundles.GetBattleCutinCharaAssetBundleName(pathName), assetName, callback, "");
}

/// <summary>Loads the small faces of speech bubbles and lists.</summary>
public sealed class CharaIconLoader
{
    public readonly Dictionary<int, Texture?> charaIconCaches = [];

    public IEnumerator LoadCharaIconTexture(int imageId)
    {
        if (!charaIconCaches.TryAdd(imageId, null))
            yield break;
        var isFinished = false;
        GeneralImageManager.Load(
            $"LittleCharaIcon/icon_chara_little_ch{imageId:D3}",
            texture =>
            {
                charaIconCaches[imageId] = texture;
                isFinished = true;
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            "",
            false,
            null
        );
        yield return Wait.Until(() => isFinished);
    }
}

/// <summary>Prepares the film of a card whose cut-in is one.</summary>
public static class MovieLoader
{
    public static IEnumerator LoadCardMovie(bool isPlayer, int charaNo, int charaCardId, Action onFetched)
    {
        if (ResponseCache.MetaGetData?.GetCharaCard(charaCardId)?.IsAnim() != true)
            yield break;
        if (!MovieSystem.TryCreateMoviePlayer(isPlayer, charaNo) || MovieSystem.Find(isPlayer, charaNo) is not { } player)
            yield break;
        yield return CardMovieLoader.Load(Prepare, charaCardId, false, null, false);

        IEnumerator Prepare(string path, Action<MovieStatus> onPrepared, string filePath)
        {
            onFetched();
            return player.Prepare(path, onPrepared, filePath);
        }
    }
}
