namespace KITRA.SceneBattle.Loader;

using Bundles = KITRA.AssetBundle.Utility;

/// <summary>Loads the dancers by battle image id: character × 10000 + costume, 0 for an empty place.</summary>
public sealed class CharacterLoader
{
    static readonly string[] students = ["tavrin", "keddo", "pirro", "wendel", "quorrin", "grum", "nemmet"];

    /// <summary>Costume 1 is the uniform.</summary>
    static readonly string[] costumes = ["", "", "_stage", "_premiere"];

    /// <summary>The rivals' leader, who dances under his own name.</summary>
    const int tuvrik = 11;

    public readonly Dictionary<int, CharaResourceCache> charaResourceCaches = [];

    /// <summary>One of a character's poses as a flat picture, such as "ch0010001_wait" of "ch0010001".</summary>
    public static IEnumerator LoadTexture(string charaName, string assetName, Action<Texture?>? callback, string tag) =>
        BundleTexture.Load(Bundles.GetBattleCharaAssetBundleName(charaName), assetName, callback, tag);

    /// <summary>The jointed dancers are decoded side by side.</summary>
    public IEnumerator Load(int[] imageIds)
    {
        var loads = new List<(int Id, BackgroundWork<DancerModel?> Work)>();
        foreach (var id in imageIds)
            if (charaResourceCaches.TryAdd(id, new()))
                loads.Add((id, Background.Run(() => LoadDancer(id / 10000, id % 10000))));
        foreach (var (id, work) in loads)
        {
            yield return work;
            var cache = charaResourceCaches[id];
            cache.Dancer = work.Result;
            if (cache.Dancer == null)
                yield return LoadTexture($"ch{id:0000000}", $"ch{id:0000000}_wait", texture => cache.waitPoseTex = texture, "");
        }
    }

    static DancerModel? LoadDancer(int charaId, int costume)
    {
        var name =
            charaId > CharacterDataStorage.RivalIdBase ? $"rival_{charaId - CharacterDataStorage.RivalIdBase}"
            : charaId == tuvrik ? "tuvrik"
            : students.ElementAtOrDefault(charaId - 1);
        var model = name == null ? null : DancerModel.Load($"dancers/{name}{costumes.ElementAtOrDefault(costume)}");
        model?.LoadPicture();
        return model;
    }
}

/// <summary>Loads the shapes that the passive skills of this duel can turn dancers into.</summary>
public sealed class CharacterSkillChangeLoader
{
    public readonly Dictionary<int, CharaSkillChangeResourceCache> charaResourceCaches = [];

    public static IEnumerator LoadTexture(string pathName, string assetName, Action<Texture?>? callback, string tag) =>
        BundleTexture.Load(Bundles.GetBattleCharaSkillChangeAssetBundleName(pathName), assetName, callback, tag);

    public IEnumerator LoadCharaTextures(PassiveSkillType[] changeId, List<int> charaIds)
    {
        foreach (var id in charaIds)
        {
            var cache = new CharaSkillChangeResourceCache();
            if (!charaResourceCaches.TryAdd(id, cache))
                continue;
            if (changeId.Contains(PassiveSkillType.frog))
                yield return LoadTexture("frog", $"ch{id:D3}_frog", texture => cache.flogTex = texture, "");
            if (changeId.Contains(PassiveSkillType.zombies))
                yield return LoadTexture("zombie", $"ch{id:D3}_zombie", texture => cache.zombiesTex = texture, "");
            if (!changeId.Contains(PassiveSkillType.scarecrow))
                continue;
            yield return BattleLoader.Load([0], []);
            cache.scarecrowTex = BattleLoader.GetCharaResource(0)?.waitPoseTex;
        }
    }
}
