/*
 * Keeps the top, people and logo pictures of gacha boards by board id. An entry is stored once its
 * load has been requested, so a view can ask IsLoadingByGachaId and then take the texture from the
 * getters. RequestLoadImages starts afresh, while AddImage adds boards that are not held yet. Both
 * go through Load, which requests the pictures and then starts a routine for the larger stills.
 * Everything is loaded under one tag, by which Cleanup drops it again.
 */
namespace KITRA.Gacha.Loader;

using KITRA.Common.Card;
using KITRA.Util.Still;
using VemraUtil;

/// <summary>Fetches the pictures of all boards ahead, the first board's before the others, and holds them while the app is open.</summary>
public sealed class GachaLoader : BehaviourSingleton<GachaLoader>
{
    public const string gachaImageTag = "GachaImage";

    /// <summary>
    /// Load gives each board a logo entry but not always a top image, which is why AddImage tests
    /// logoImages.
    /// </summary>
    readonly Dictionary<int, TextureData> topImages = [],
        peopleImages = [],
        logoImages = [];

    public static void RequestLoadImages(IEnumerable<GachaDataManager.GachaData> query, int firstGachaId)
    {
        // A load still running from before finishes into its own TextureData, which is no longer
        // in the dictionaries, so it cannot overwrite a new entry.
        Instance.topImages.Clear();
        Instance.peopleImages.Clear();
        Instance.logoImages.Clear();
        // False sorts before true and the sort is stable: boards 7, 3, 9 with 9 as the first
        // become 9, 7, 3.
        Instance.Load([.. query.OrderBy(board => board.GachaId != firstGachaId)], firstGachaId);
    }

    /// <summary>
    /// The -1 stands for no first board, so these load without high priority.
    /// </summary>
    public static void AddImage(IEnumerable<GachaDataManager.GachaData> gachas) =>
        Instance.Load([.. gachas.Where(board => !Instance.logoImages.ContainsKey(board.GachaId))], -1);

    /// <summary>
    /// A missing entry does not count as loading. False can therefore mean loaded, failed or never
    /// requested.
    /// </summary>
    public static bool IsLoadingByGachaId(int gachaId) =>
        Instance.topImages.GetValueOrDefault(gachaId) is { IsLoaded: false }
        || Instance.peopleImages.GetValueOrDefault(gachaId) is { IsLoaded: false }
        || Instance.logoImages.GetValueOrDefault(gachaId) is { IsLoaded: false };

    /// <summary>
    /// Null while the picture is loading, after a failure, and for a board without an entry.
    /// </summary>
    public static Texture? GetTopImage(int gachaId) => Instance.topImages.GetValueOrDefault(gachaId)?.Texture;

    public static Texture? GetPeopleImage(int gachaId) => Instance.peopleImages.GetValueOrDefault(gachaId)?.Texture;

    public static Texture? GetLogoImage(int gachaId) => Instance.logoImages.GetValueOrDefault(gachaId)?.Texture;

    public static Sprite? GetReproduceMarkImage() => Assets.Sprite($"Gacha/Mark_Reproduce_{SaveData.Language}");

    public static Sprite? GetRuneTextSprite(char c) =>
        Assets.Sprite($"Gacha/Rune_Text_Atlas/Rune_Text_{char.ToUpperInvariant(c)}");

    public static Sprite? GetAttributeItemSprite() => Assets.Sprite("Icon/Atlas/attribute_L_Atlas/icon_attribute_L_item");

    public static void Cleanup()
    {
        // Without an instance this class has loaded nothing that would need dropping.
        if (!IsExistInstance)
            return;
        GeneralImageManager.ClearCacheByTag(gachaImageTag);
        AssetBundles.Manager.UnloadAssetByTag(gachaImageTag);
    }

    void Load(GachaDataManager.GachaData[] boards, int firstGachaId)
    {
        foreach (var board in boards)
        {
            var isFirst = board.GachaId == firstGachaId;
            // A board with banners of its own shows those instead.
            if (board.Data!.background.Length == 0)
                topImages[board.GachaId] = Fetch(board.MasterData!.TopImagePath, isFirst);
            peopleImages[board.GachaId] = Fetch(board.MasterData!.PeoplePath, isFirst);
            logoImages[board.GachaId] = Fetch(board.MasterData!.LogoImagePath, isFirst);
        }
        StartRoutine(LoadStillImages(boards));
    }

    static TextureData Fetch(string path, bool bHighPriority)
    {
        // Success and failure both end in Finish, the latter with null, so a failed picture does
        // not keep a board loading forever.
        var data = new TextureData();
        GeneralImageManager.Load(
            path,
            data.Finish,
            GeneralImageManager.LoadType.LoadOrDownload,
            gachaImageTag,
            bHighPriority,
            _ => data.Finish(null)
        );
        return data;
    }

    static IEnumerator LoadStillImages(GachaDataManager.GachaData[] boards)
    {
        // One still at a time: each waits for the one before, in the order of the boards.
        foreach (var board in boards)
            yield return LoadStillImage(board);
    }

    static IEnumerator LoadStillImage(GachaDataManager.GachaData data)
    {
        // Banners with a movie_still_type of 0 and cards that are not known are skipped. The
        // callback ignores its result, as the still is only loaded ahead under the tag.
        foreach (var banner in data.Data!.background.Where(banner => banner.movie_still_type > 0))
            if (CardFace.Find(banner.card_id) is { IsKnown: true } card)
                yield return StillUtil.LoadStillAssetBundle(
                    card.Code,
                    StillLoops.ImageNo((MovieStillType)banner.movie_still_type),
                    _ => { },
                    gachaImageTag
                );
    }

    /// <summary>Loaded without a texture means that it failed.</summary>
    sealed class TextureData
    {
        public Texture? Texture { get; private set; }
        public bool IsLoaded { get; private set; }

        public void Finish(Texture? texture)
        {
            Texture = texture;
            IsLoaded = true;
        }
    }
}
