namespace KITRA.SceneBattle;

/// <summary>The rules of one battle: its set-up, its state and the ways it ends. It draws nothing itself.</summary>
public sealed partial class BattleSystem : BehaviourSingleton<BattleSystem>
{
    /// <summary>How well a side danced in a turn.</summary>
    public enum ScoreGrade
    {
        NONE = -1,
        MISS,
        BAD,
        NICE,
        GREAT,
        EXCELLENT,
        MAX,
    }

    /// <summary>The length of a battle, in seconds.</summary>
    public const float battleTimeCon = 20;
    public const float bossBattleTimeCon = 40;

    /// <summary>The length of a turn, in seconds.</summary>
    public const float ReductionTime = 2;

    const int SecretMap = 2;

    /// <summary>The node that carries the <see cref="IBattleScreen"/>.</summary>
    public Node? battleUI;
    public BattleTimer? battleTimer;

    IBattleScreen? screen;
    Routine? battleProc;
    int turnNum;

    public static StageData stageData { get; } = new();

    /// <summary>Between the start of the countdown and the end; notices and chats wait meanwhile.</summary>
    public static bool IsInBattle { get; set; }
    public static bool IsBattleFinish { get; set; }
    public static bool IsBattleRetire { get; private set; }
    public static bool IsBattleTimeup { get; private set; }

    /// <summary>True during the first frames of a turn.</summary>
    public static bool IsBeginningTurn { get; private set; }
    public static bool isFever { get; set; }

    /// <summary>The spotlight variant of this turn: 0, or 1 to 3.</summary>
    public static int spotType { get; private set; }

    /// <summary>The end must wait: a score gauge is still moving, or the player is reading why the battle failed.</summary>
    public static bool IsWinWait => CurrentScreen is { } shown && (!shown.ScoreGaugeMoveEnd() || IsShowingError);

    /// <summary>The screen of the loaded battle; null outside one.</summary>
    internal static IBattleScreen? CurrentScreen => IsExistInstance ? Instance.ScreenOrNull : null;

    IBattleScreen? ScreenOrNull => battleUI.Exists() ? screen ??= battleUI.Get<IBattleScreen>() : null;
    IBattleScreen Screen => ScreenOrNull ?? throw new InvalidOperationException("The battle has no screen.");
    BattleTimer Timer => battleTimer ?? throw new InvalidOperationException("The battle has no timer.");

    public BattleEnemyAI EnemyAI { get; } = new();

    public int GetTurn() => turnNum;

    /// <summary>Connects timer, score keepers, skills, enemy and screen. <see cref="stageData"/> must be set.</summary>
    public static void Initialize() => Instance.SetUp();

    void SetUp()
    {
        ClearFlags();
        Screen.Initialize();
        ScoreController.player.OnScoreMaxAction = OnBattleGaugeMax;
        ScoreController.enemy.OnScoreMaxAction = OnBattleGaugeMax;

        Timer.Init(stageData.isBoss ? bossBattleTimeCon : battleTimeCon, [Screen.UpdateTimer], OnBattleTimeOver);
        ActiveSkillController.instance.SetTimeFunc(Timer.GetTime);
        PassiveSkillController.instance.SetTimeFunc(Timer.GetTime);
        Screen.SetTimeFunc(Timer.GetTime, Timer.IsMove);
        BattleTutorialController.instance.SetTimer(Timer);
        PassiveSkillController.instance.SetTurnFunc(GetTurn);
        Screen.SetTurnFunc(GetTurn);

        EnemyAI.Init();
        StartRoutine(EnemyAI.Proc());
        ActiveSkillController.instance.Init();
        ShowUnreadError();
    }

    static void ClearFlags()
    {
        IsBattleFinish = false;
        IsBattleRetire = false;
        IsBattleTimeup = false;
        IsInBattle = false;
        isFever = false;
    }

    /// <summary>Forgets the last battle when the game starts over.</summary>
    public static void Reset()
    {
        ClearFlags();
        IsBeginningTurn = false;
        isErrorEnd = false;
        isErrorUnread = false;
        spotType = 0;
    }

    protected override void OnDestroy()
    {
        IsInBattle = false;
        base.OnDestroy();
    }

    public static void BootBattle()
    {
        PassiveSkillController.instance.isTurnStarting = true;
        PassiveSkillController.instance.StartTimingCheck();
        Instance.battleProc = Instance.StartRoutine(Instance.BattleProc());
    }

    public static void PauseBattle()
    {
        BattlePauser.IsPause = true;
        CurrentScreen?.SetPlayerColliderEnable(false);
    }

    public static void ResumeBattle()
    {
        BattlePauser.IsPause = false;
        CurrentScreen?.SetPlayerColliderEnable(true);
    }

    /// <summary>Puts all dancers to rest, unless turns are running.</summary>
    public static void PlayWait()
    {
        if (!IsInBattle)
            CurrentScreen?.PlayWait();
    }

    public static void SetStageModel(int model) => CurrentScreen?.SetStageModel(model);

    public static void SetStageCurtain(int attribute, bool boss) => CurrentScreen?.SetStageCurtain(attribute, boss);

    public static void SetStageTitle(int attribute) => CurrentScreen?.SetStageTitle(attribute);

    /// <summary>The number of the pictures that a slot dances with; 0 for an empty place.</summary>
    public static int GetCharaBattleImage(bool isPlayer, int charaNo)
    {
        if (CharacterDataStorage.instance(isPlayer).Card(charaNo) is not { master_charaCard: { } master } card)
            return 0;
        if (master.battle_image_no != 0)
            return master.battle_image_no;
        if (!isPlayer)
            return CharacterDataStorage.RivalId(card) * 10000 + 1;
        return master.chara_id * 10000 + (SceneBattle.Option.mode_type == SecretMap ? 2 : 1);
    }
}
