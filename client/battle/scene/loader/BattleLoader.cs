namespace KITRA.SceneBattle.Loader;

using static KITRA.Data.CardDataManager;

/// <summary>Loads and keeps what a duel shows. What cannot be loaded stays empty, and nothing is asked for twice.</summary>
public sealed class BattleLoader : BehaviourBase
{
    static BattleLoader? instance;

    readonly CharacterLoader characterLoader = new();
    readonly StageLoader stageLoader = new();
    readonly CutInLoader cutInLoader = new();
    readonly CharaIconLoader charaIconLoader = new();
    readonly CharacterSkillChangeLoader characterSkillChangeLoader = new();

    protected override void OnCreate() => instance = this;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (instance == this)
            instance = null;
    }

    public static IEnumerator Load(int[] playerIds, int[] enemyIds) =>
        instance!.characterLoader.Load([.. playerIds, .. enemyIds]);

    public static IEnumerator LoadStage(int[] stageSins, bool boss)
    {
        foreach (var temper in stageSins)
            yield return instance!.stageLoader.LoadStage(temper);
    }

    public static IEnumerator LoadCutIn(bool isPlayer, CharaCardData card) =>
        CutInOf(isPlayer, card) is var (code, image)
            ? LoadCutIn(code, image)
            : LoadCutInChara(CharacterDataStorage.RivalId(card));

    public static IEnumerator LoadCutIn(string cardCode, int imageId) =>
        instance!.cutInLoader.LoadCutInCardTextures(cardCode, imageId);

    public static IEnumerator LoadCutInChara(int charaId) => instance!.cutInLoader.LoadCutInCharaTextures(charaId);

    public static IEnumerator LoadCharaIcon(int charaId) => instance!.charaIconLoader.LoadCharaIconTexture(charaId);

    public static IEnumerator LoadCharaSkillChange(List<int> charaId, PassiveSkillType[] changeImage) =>
        instance!.characterSkillChangeLoader.LoadCharaTextures(changeImage, charaId);

    /// <summary>Movies are downloaded one at a time, but each gets ready while the next is fetched.</summary>
    public static IEnumerator LoadCardMovies(IEnumerable<(bool IsPlayer, int Slot, CharaCardData Card)> dancers)
    {
        if (!SaveData.Instance.userData.IsBattleSkillAnim)
            yield break;
        var loads = new List<Routine>();
        foreach (var (isPlayer, slot, card) in dancers)
        {
            var isFetched = false;
            var load = instance!.StartRoutine(
                MovieLoader.LoadCardMovie(isPlayer, slot, card.charaCard.card_id, () => isFetched = true)
            );
            loads.Add(load);
            yield return Wait.Until(() => isFetched || load.IsFinished);
        }
        foreach (var load in loads)
            yield return load;
    }

    public static CharaResourceCache? GetCharaResource(int charaId) =>
        instance?.characterLoader.charaResourceCaches.GetValueOrDefault(charaId);

    public static CharaSkillChangeResourceCache? GetCharaResourceSkill(int charaId) =>
        instance?.characterSkillChangeLoader.charaResourceCaches.GetValueOrDefault(charaId);

    public static StageResourceCache? GetStageResource(int stageId) =>
        instance?.stageLoader.stageResourcesCaches.GetValueOrDefault(stageId);

    public static CutInResourceCache? GetCutInResource(bool isPlayer, CharaCardData card) =>
        CutInOf(isPlayer, card) is var (code, image)
            ? GetCutInCardResource(code, image)
            : GetCutInCharaResource(CharacterDataStorage.RivalId(card));

    public static CutInResourceCache? GetCutInCardResource(string cardCode, int imageId) =>
        instance?.cutInLoader.cutInCardResourceCaches.GetValueOrDefault(cardCode + imageId);

    public static CutInResourceCache? GetCutInCharaResource(int charaId) =>
        instance?.cutInLoader.cutInCharaResourceCaches.GetValueOrDefault(charaId);

    public static Texture? GetCharaIconResource(int charaId) =>
        instance?.charaIconLoader.charaIconCaches.GetValueOrDefault(charaId);

    /// <summary>The card picture of a cut-in; null for a rival who shows the one of its temper.</summary>
    static (string Code, int Image)? CutInOf(bool isPlayer, CharaCardData card) =>
        card.master_charaCard is not { } master ? null
        : isPlayer ? (master.card_code, card.charaCard.image_no)
        : master.skill_card_code != "" ? (master.skill_card_code, 0)
        : master.battle_image_no != 0 ? (master.card_code, 0)
        : null;
}
