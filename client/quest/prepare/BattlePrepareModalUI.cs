/*
 * Sets up the dialog for one part and holds the data that its other halves read. Initialize runs
 * once the dialog exists: it reads the master data, proposes a recommended team, builds the rivals
 * and then fills the left and the right side. The right side ends by working out the prediction,
 * so the rivals' power must be known by then. After that, control comes in through button
 * listeners, the header's back arrow and OnUncovered, which reloads the team when a dialog above
 * has gone.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Network.Response;
using KITRA.SceneBattle.UI;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI.TeamEdit;

/// <summary>The screen before a duel: the stage and its rivals on the left, the player's teams on the right.</summary>
public sealed partial class BattlePrepareModalUI : QuestDialog
{
    /// <summary>What the master data says about the node.</summary>
    readonly record struct ComaFixedInfo(
        int stageID,
        string stageName,
        string stageBill,
        MasterQuest.PartType comaType,
        int[] requireTypeList,
        int requireAP,
        bool isBoss,
        int battleType
    );

    /// <summary>
    /// Events whose quest has this type offer no paid skip.
    /// </summary>
    const int NormalEventQuest = 1;

    public required DropList drops;
    public required SecretMapChallengeUI challenge;
    public required AdModalButtonControlUI adModalButtonUI;
    public required Button buttonOption,
        rivalSkillInfoModalButton,
        unitSkillInfoModalButton,
        unitSettingsButton;

    ComaFixedInfo comaFixedInfo;
    /// <summary>
    /// Null if the part has no battle data; sins, AP cost and the boss mark then fall back to
    /// empty, 0 and false.
    /// </summary>
    MasterBattleStage.List? masterBattle;
    EventDataManager.EventData? eventData;
    bool isNormalEvent;
    /// <summary>
    /// True if the shown map limits the daily tries; the start then hands the challenge panel to
    /// PlaySupply for checking.
    /// </summary>
    bool isRequireCheckPlayCount;

    /// <summary>On a character's birthday event that character must dance; 0 otherwise.</summary>
    int birthDayCharaID;

    public int BattleType => comaFixedInfo.battleType;

    /// <summary>The recommended team as it was proposed, before the player changed it.</summary>
    public Team.List? RecommendedTeamData_origin { get; private set; }

    public bool IsOpenCardInfoModal { get; set; }
    /// <summary>
    /// While this is set, starting, changing or editing the team and opening skill info are all
    /// ignored.
    /// </summary>
    public bool IsOpenCyalumeSelectModal { get; set; }
    public bool IsNowTeamChange { get; set; }

    protected override PhoneUIManager.RenderType FrameRenderType =>
        PhoneUIManager.Instance?.CurrentRenderType ?? base.FrameRenderType;

    protected override bool CanGoBack => base.CanGoBack && !IsInTutorial;

    public void Initialize(int partID)
    {
        // Must come first: the steps below read the sins, the boss mark, the birthday character
        // and the battle data from here.
        SetComaFixedInfo(partID);
        // Cleared for each dialog, or an edit made before an earlier duel would bring up the toast
        // in OnTeamEdited.
        SceneQuest.Option.isEditedRecommendTeam = false;
        CreateRecommendedData();
        CreateEnemyTeamData();
        // Glow sticks chosen earlier must be gone before the right side sums up the team's power.
        QuestUI.InitAllSetCyalumesInfo();

        Initialize_LeftUI();
        Initialize_RightUI();
        SetButtonListener(buttonOption, OpenOptions);
        QuestUI.Instance?.SetOnBackButton(Node.Id, OnBackArrow);
    }

    public void UpdateDropItemHaveNum() => drops.UpdateHaveCounts();

    public void SetActiveAdModalButtonUI() => adModalButtonUI.SetActiveAllObj();

    protected override void OnBack() => BattlePrepareModalSetting.CloseBattlePrepareModal();

    protected override void OnUncovered() => UnitCharaInfoReload();

    protected override void OnDestroy()
    {
        // Uses the same node id under which Initialize registered the arrow.
        QuestUI.Instance?.RemoveOnBackButton(Node.Id);
        base.OnDestroy();
    }

    // The header has taken the action off. It goes back on, or a tap that is ignored would leave the arrow dead.
    void OnBackArrow()
    {
        QuestUI.Instance?.SetOnBackButton(Node.Id, OnBackArrow);
        GoBack();
    }

    void SetComaFixedInfo(int partID)
    {
        // Mode and part may both be null; names then become empty and numbers 0, so the dialog can
        // still be filled.
        var mode = MasterQuestDataManager.GetMode(partID);
        var part = mode?.Get(partID);
        var comaType = (MasterQuest.PartType)(part?.part_type ?? 0);
        masterBattle = BattleStageDataManager.Get(partID);
        // A boss needs both the flag in the battle data and the part type BATTLE_BOSS. The sins
        // keep their order, because the first one counts as the main sin and picks the backdrop.
        comaFixedInfo = new(
            partID,
            part?.part_name ?? "",
            part?.part_bill ?? "",
            comaType,
            [.. (masterBattle?.sins_list.list ?? []).Select(row => row.sin)],
            masterBattle?.cost_ap ?? 0,
            masterBattle?.is_boss == 1 && comaType == MasterQuest.PartType.BATTLE_BOSS,
            mode?.battle_type ?? 0
        );

        eventData = EventDataManager.GetByQuestCode(ComaDataManager.QuestCode);
        var eventQuest = ResponseCache.MetaGetData?.master_quest.list?.LastOrDefault(row =>
            row.quest_id == eventData?.Data?.quest_id
        );
        // An event quest that is not found counts as normal, which keeps IsPaidSkipEvent false.
        isNormalEvent = eventQuest == null || eventQuest.quest_type == NormalEventQuest;
        // Outside a birthday event the field keeps its 0, and CheckDancers then asks for no
        // particular character.
        if (eventData?.MasterData is { type: (int)EventType.CharacterBirthDay } birthday)
            birthDayCharaID = birthday.character_id;
        // Comes last because IsPaidSkipEvent, which it uses, reads eventData and isNormalEvent.
        ReadBattleCut(mode);
    }

    /// <summary>
    /// GetRecommended is given only the birthday character; the other wishes are left in static
    /// fields first. Sins 3, 1, 2 become main sin 3 and sub sins 1 and 2; no sins give 0 and an
    /// empty list.
    /// </summary>
    void CreateRecommendedData()
    {
        TeamDataManager.isBossAverage = comaFixedInfo.isBoss;
        TeamDataManager.mainSin = comaFixedInfo.requireTypeList.FirstOrDefault();
        TeamDataManager.subSin = [.. comaFixedInfo.requireTypeList.Skip(1)];
        TeamDataManager.battleType = comaFixedInfo.battleType;
        // A copy keeps the proposal apart from the team that the player goes on to edit.
        RecommendedTeamData_origin = TeamEditRules.Copy(TeamDataManager.GetRecommended(birthDayCharaID).team);
    }

    void Initialize_LeftUI()
    {
        SetStageInfo();
        drops.Fill(eventData);
        SetButtonListener(rivalSkillInfoModalButton, () => CreateSkillInfo(isPlayer: false));
    }

    void Initialize_RightUI()
    {
        InitializeTries();
        InitializeStart();
        InitializeStories();
        // Ends in SetPredictionType, which shows or hides the skip buttons that InitializeStart
        // has wired.
        InitializeTeams();
        SetButtonListener(unitSkillInfoModalButton, () => CreateSkillInfo(isPlayer: true));
        SetButtonListener(unitSettingsButton, () => OnUnitSettingsButton(TeamEditCardUI.CardType.NONE, -1));
    }

    void InitializeTries()
    {
        // A limit of 0 or less means that tries are not counted, and the challenge panel is
        // hidden.
        var limit = DailyTries.LimitOfShownMap();
        isRequireCheckPlayCount = limit > 0;
        challenge.Node.Active = isRequireCheckPlayCount;
        if (isRequireCheckPlayCount)
            challenge.Initialize(comaFixedInfo.stageID, limit, SetActiveAdModalButtonUI);
        // Initialized with or without a limit; the last argument tells the two apart.
        adModalButtonUI.Initialize(
            AdModalButtonControlUI.AdRequireType.BattleCount,
            showedAdEvent_AP: null,
            showAdEvent_BattleCount: challenge.RecovertHaveChallengeNum,
            comaFixedInfo.stageID,
            limit,
            onClickBtn: null,
            isFromQuestMap: false,
            isRequireCheckPlayCount
        );
    }

    static void OpenOptions()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        KITRA.SceneOption.SceneOption.OpenPerformance();
    }

    void CreateSkillInfo(bool isPlayer)
    {
        if (IsOpenCyalumeSelectModal)
            return;
        QuestSoundSystem.PlaySE(SeId.Select);
        // enemyTeamData is null if the stage has no rivals.
        BattleSkillInfoModalUI.Open(isPlayer, GetNowTeamData(), enemyTeamData, PhoneFrame.Switch());
    }
}
