namespace KITRA.SceneBattle.Loader;

/// <summary>Loads stages by temper: backdrop and curtain, and the lights unless the simple setting is on.</summary>
public sealed class StageLoader
{
    public readonly Dictionary<int, StageResourceCache> stageResourcesCaches = [];

    public static bool IsSimple => SaveData.Instance.userData.BattleSetting == UserData.BattleSettingType.Simple;

    public static string GetStageModelPathName(int stageId) => $"Battle/Stage/test_stage{stageId:D4}";

    public static string GetStageBGCurtainPath(int stageSins) => $"Battle/Stage/BG/Battle_BackGround_Curtain_{stageSins:D3}_0";

    public static string GetStageRedutionBGPath(int stageSins) => $"Battle/Stage/BG/Reduction/Battle_BG_{stageSins:D3}";

    public IEnumerator LoadStage(int stageSins)
    {
        var cache = new StageResourceCache();
        if (!stageResourcesCaches.TryAdd(stageSins, cache))
            yield break;
        yield return Assets.Preload(GetStageRedutionBGPath(stageSins), GetStageBGCurtainPath(stageSins));
        cache.texturestageBg = Assets.Texture(GetStageRedutionBGPath(stageSins));
        cache.stageCurtainTex = Assets.Texture(GetStageBGCurtainPath(stageSins));
        if (IsSimple || !Templates.Has(GetStageModelPathName(stageSins)))
            yield break;
        cache.stagePrefab = GetStageModelPathName(stageSins);
        yield return Templates.Prepare(cache.stagePrefab);
    }
}
