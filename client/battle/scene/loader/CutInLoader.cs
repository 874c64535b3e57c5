namespace KITRA.SceneBattle.Loader;

using System.Collections;
using Engine;
using KITRA.Common.Card;
using KITRA.Network;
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
        if (cutInCardResourceCaches.TryAdd(cardCode + imageId, cache))
            yield return LoadCardTexture(cardCode, $"Cutin_{cardCode}_{imageId}", texture => cache.cutInTex = texture);
    }

    public IEnumerator LoadCutInCharaTextures(int charaId)
    {
        var cache = new CutInResourceCache();
        if (cutInCharaResourceCaches.TryAdd(charaId, cache))
            yield return LoadCharaTexture($"{charaId:D3}", $"Cutin_Ch{charaId:D3}", texture => cache.cutInTex = texture);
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
