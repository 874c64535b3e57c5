namespace Tests.Client;

using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using KITRA.Tutorial;

/// <summary>One duel by the real rules, without pictures or sound. Master data and the player's cards must be in their stores.</summary>
sealed class SimulatedDuel : IDisposable
{
    public const int RainbowStick = 37;
    const double Frame = 1 / 30d;

    readonly Node root = Node.Create("SceneBattle");

    public SimulatedScreen Screen { get; }
    public BattleTimer Timer { get; }
    public List<string> Sounds { get; } = [];

    /// <summary>How long the player sat before the danced duel, from curtain to curtain.</summary>
    public float Seconds { get; private set; }

    /// <summary>Sets the duel up; <see cref="BattleSystem.BootBattle"/> starts it.</summary>
    public SimulatedDuel(
        MasterBattleStage.List stage,
        IEnumerable<int> dancers,
        IEnumerable<int> memories,
        int seed,
        bool isSecret = false,
        int rainbowSticks = 0,
        TutorialStep prologue = TutorialStep.End
    )
    {
        Luck.Seed(seed);
        BattleSoundSystem.Recorder = Sounds.Add;
        TutorialManager.Set(new() { list = [new() { type = (int)TutorialType.Prologue, step = (int)prologue }] });
        TeamDataManager.battleType = isSecret ? 2 : 1;
        TeamDataManager.isBossAverage = isSecret && stage.is_boss == 1;
        TeamDataManager.useTeamNo = 0;
        TeamDataManager.saveRecommendedTeam = new() { team = TeamDataManager.TeamData.Row(0, "", [.. dancers], [.. memories]) };
        Array.Fill(TeamDataManager.saveRecommendedTeam.setCyalumes, RainbowStick, 0, rainbowSticks);
        BattleSystem.Reset();
        BattleSystem.stageData.SetData(stage);

        Timer = root.Add<BattleTimer>();
        root.Add<BattlePauser>();
        Screen = root.Add<SimulatedScreen>();
        var system = root.Add<BattleSystem>();
        system.battleUI = root;
        system.battleTimer = Timer;
        BattleSystem.Initialize();
    }

    public static bool IsOver =>
        BattleSystem.IsBattleFinish
        && !BattleSystem.IsInBattle
        && !ActiveSkillController.instance.isUseSkill
        && !ScoreController.player.isWait
        && !ScoreController.enemy.isWait;

    public static void Pass(float seconds)
    {
        for (var frame = 0; frame < seconds / Frame; frame++)
            FrameLoop.Step(Frame);
    }

    public static void PassUntil(Func<bool> isDone)
    {
        for (var frame = 0; !isDone(); frame++)
        {
            if (frame * Frame > 600)
                throw new TimeoutException("The duel hangs.");
            FrameLoop.Step(Frame);
        }
    }

    /// <summary>Runs the whole duel; true when the player wins.</summary>
    public bool Dance(Taps taps)
    {
        Screen.Taps = taps;
        BattleSystem.BootBattle();
        var start = Clock.Time;
        PassUntil(() => IsOver);
        Seconds = DuelClips.Length("Stage_In") + (float)(Clock.Time - start) + DuelClips.Length("Stage_Out");
        if (BattleSystem.IsBattleTimeup)
            Seconds += DuelClips.Length("TimeUp");
        return BattleSystem.IsWin();
    }

    public void Dispose()
    {
        root.Destroy();
        BattleSoundSystem.Recorder = null;
    }
}
