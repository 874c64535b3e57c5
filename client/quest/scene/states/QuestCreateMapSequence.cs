namespace KITRA.SceneQuest.Sequence;

using KITRA.Common.Loading;
using KITRA.SceneBattle;
using KITRA.SceneQuest.Coma;
using static KITRA.SceneQuest.SceneQuest;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>Builds the map behind the splash, then goes the way that the player's last deed or request calls for.</summary>
public sealed class QuestCreateMapSequence(SceneQuest scene) : QuestSequence(scene)
{
    bool isLoaded;

    static bool OpensDialog => Option.isOpenBattlePrepareModal || Option.eventTopModalBootInfo.isOpenEventTopModal;

    public override IEnumerator Enter()
    {
        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_QUEST_MAP"));
        Launcher.Enable = true;
        if (!Option.isNowAdvBattle)
            yield return CreateMap();
    }

    IEnumerator CreateMap()
    {
        if (!isLoaded)
        {
            isLoaded = true;
            yield return ComaDataManager.Initialize();
        }
        yield return QuestSystem.DressMap();
        // Otherwise the ropes grow in front of the player.
        if (Option.IsFromQuest() || OpensDialog || QuestTutorial.IsStarting)
            yield return ComaDataManager.LatestExtendLineToNextComa(false);
        LoadingManager.AddProgressCount();
        // The state that opens the dialog lifts the splash itself.
        if (OpensDialog)
            yield break;
        Option.isPrepare = true;
        yield return Wait.Until(() => Option.isCloseSplashScreen);
    }

    public override void Update() => mainScene.NextSequence(NextState());

    static QuestState NextState()
    {
        if (Option.isNowAdvBattle)
            return QuestState.TO_ADV_BATTLE;
        if (Option.isOpenBattlePrepareModal)
            return QuestState.OPEN_BATTLE_PREPARE;
        if (Option.eventTopModalBootInfo.isOpenEventTopModal)
            return QuestState.OPEN_EVENT_TOP;
        return IsGoToBattleResultUpdate() ? QuestState.BATTLE_RESULT_UPDATE : QuestState.EXTEND_LINE;
    }

    public override IEnumerator Exit()
    {
        Option.isCloseSplashScreen = false;
        yield break;
    }

    public static bool IsGoToBattleResultUpdate() =>
        (Option.IsFromAllBattle() && SceneBattle.Option.IsWin) || Option.IsFromScenario();
}
