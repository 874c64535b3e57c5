namespace KITRA.SceneBattle.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneBattle.Loader;
using CharaCardData = KITRA.Data.CardDataManager.CharaCardData;
using Effect = KITRA.Network.PassiveSkillType;

/// <summary>Loads dancers, stage and cut-ins behind the loading overlay, then sets the duel up.</summary>
public sealed class BattleSettingSequence(SceneBattle mainScene) : IBattleSequence
{
    const int Steps = 3;

    bool isReady;

    /// <summary>Makes the option's stage the one being played; false when there is no such stage.</summary>
    public static bool SettingStageInfo()
    {
        if (ResponseCache.GetBattleStage(SceneBattle.Option.stageId) is not { sins_list.list.Length: > 0 } stage)
        {
            Log.Error($"no battle stage {SceneBattle.Option.stageId}");
            return false;
        }
        BattleSystem.stageData.SetData(stage);
        return true;
    }

    public static IEnumerator ShowStage(int[] tempers, int shown)
    {
        var isBoss = BattleSystem.stageData.isBoss;
        yield return BattleLoader.LoadStage(tempers, isBoss);
        BattleSystem.SetStageModel(shown);
        BattleSystem.SetStageCurtain(shown, isBoss);
        BattleSystem.SetStageTitle(shown);
    }

    public IEnumerator UpdateEnter()
    {
        if (!SettingStageInfo() || BattleCards.At(true, 0) == null)
            yield break;
        var stage = BattleSystem.stageData;
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressMax(Steps);
        LoadingManager.SetSimpleLoading(true, false, true, true);

        // All at once: each waits for the disk and for its decoder most of the time. Those of the films take longest to start.
        var movies = mainScene.StartRoutine(BattleLoader.LoadCardMovies([.. Dancers()]));
        var scenery = mainScene.StartRoutine(
            ShowStage([.. stage.stage.sins_list.list.Select(entry => entry.sin)], stage.mainSins)
        );
        var skills = mainScene.StartRoutine(LoadSkills());
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_BATTLE_LOADCHARA"));
        yield return BattleLoader.Load(BattleImages(true), BattleImages(false));

        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_BATTLE_LOADSTAGE"));
        yield return scenery;

        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_BATTLE_LOADSKILL"));
        yield return skills;
        yield return movies;

        LoadingManager.AddProgressCount();
        LoadingManager.SetSimpleLoading(false, false, true, false);
        BattleSystem.Initialize();
        BattleSoundSystem.Initialize();
        if (!SceneBattle.Option.IsBattleCut)
            BattleSoundSystem.PlayBGM(stage.mainSins);
        GameoverSystem.nextSceneId = SceneId.Max;
        isReady = true;
    }

    public IEnumerator UpdateMain()
    {
        global::UI.Fade.In(.5f);
        // Without a stage or a team there is nothing to dance: back to the map.
        if (!isReady)
            BattleSystem.isErrorEnd = true;
        // Nor does the curtain rise after a refusal, which the player may still be reading.
        yield return Wait.While(static () => BattleSystem.IsShowingError);
        if (BattleSystem.isErrorEnd)
            BattleSoundSystem.StopBGM(1, true);
        mainScene.NextSequence(
            BattleSystem.isErrorEnd ? SceneBattle.BattleState.BattleToScene : SceneBattle.BattleState.BattleStart
        );
    }

    static int[] BattleImages(bool isPlayer) =>
        [.. Enumerable.Range(0, CharacterDataStorage.Slots).Select(slot => BattleSystem.GetCharaBattleImage(isPlayer, slot))];

    static IEnumerable<(bool IsPlayer, int Slot, CharaCardData Card)> Dancers() =>
        from isPlayer in new[] { true, false }
        from slot in Enumerable.Range(0, CharacterDataStorage.Slots)
        let card = BattleCards.At(isPlayer, slot)
        where card?.master_charaCard != null
        select (isPlayer, slot, card);

    IEnumerator LoadSkills()
    {
        // The first cut-in must not wait for its frame.
        var loads = new List<IOperation> { Templates.Prepare("Battle/CutIn"), Templates.Prepare("Battle/CutInRival") };
        var charaIds = new List<int>();
        foreach (var (isPlayer, _, card) in Dancers())
        {
            charaIds.Add(BattleCards.CharaId(isPlayer, card));
            loads.Add(mainScene.StartRoutine(BattleLoader.LoadCutIn(isPlayer, card)));
            loads.Add(mainScene.StartRoutine(BattleLoader.LoadCharaIcon(charaIds[^1])));
        }
        foreach (var load in loads)
            yield return load;
        var changes = PassiveSkillController.instance.CheckImageChangeSkill();
        if (changes.Length > 0)
            yield return BattleLoader.LoadCharaSkillChange(charaIds, [.. changes.Select(code => (Effect)code)]);
    }
}
