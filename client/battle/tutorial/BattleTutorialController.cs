namespace KITRA.SceneBattle;

using KITRA.App;
using KITRA.Tutorial;

/// <summary>The lesson of the prologue's battle: the gauges before it starts, the first full skill ring, and closing words.</summary>
public sealed class BattleTutorialController : BehaviourBase
{
    const int EmptiesAnyGauge = -100000;

    static BattleTutorialController? _instance;

    Filter? filter;
    Message? message;
    Arrow? arrow;
    bool isEndSkillEndStep;

    public static BattleTutorialController instance
    {
        get
        {
            if (_instance.Exists())
                return _instance;
            _instance = BattleRoot.Create<BattleTutorialController>();
            _instance.Init();
            return _instance;
        }
    }

    public bool IsTutorial { get; private set; }
    public bool IsUnableRetire { get; private set; }

    /// <summary>The lesson on the skill ring has begun.</summary>
    public bool isEndSkillGaugeStep { get; private set; }

    /// <summary>The closing words are on the screen.</summary>
    public bool isPlaySkillEndStep { get; private set; }

    /// <summary>The lesson waits for a tap on the dancer it points at.</summary>
    public bool isWaitTap { get; set; }
    public int skillCharaNo { get; private set; } = -1;

    // What the lesson points at and lights up. The two "tween" nodes are highlights, hidden at first.
    public Node? scoreGaugeRect { get; set; }
    public Node? scoreGaugeArrowRect { get; set; }
    public Node? scoreGaugeLineRect { get; set; }
    public Node? scoreGaugeLineTweenRect { get; set; }
    public Node? scoreGaugeTweenRect { get; set; }
    public Node? scoreGaugeRect_enemy { get; set; }
    public Node? timerRect { get; set; }
    public Node? charaRect { get; private set; }

    public BattleTimer? timer { get; private set; }
    public Action? StopChara { get; set; }
    public Action? resumeChara { get; set; }

    void Init()
    {
        IsTutorial = TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Touch);
        IsUnableRetire = IsTutorial || IsGuidedToNewChapter();
        if (TutorialManager.IsTutorial(TutorialType.ReleaseChapter, TutorialStep.Adv1_7))
            TutorialManager.SetTutorialStep(TutorialType.ReleaseChapter, TutorialStep.End, true);
    }

    static bool IsGuidedToNewChapter() =>
        ServerSettingManager.GetDateTime(ServerSettingType.ChapterReleaseDatetime, out var release)
        && GameTimer.Now >= release
        && TutorialManager.IsTutorialLess(TutorialType.Quest, TutorialStep.End)
        && !TutorialManager.IsTutorial(TutorialType.ReleaseChapter, TutorialStep.End);

    public void SetTimer(BattleTimer battleTimer) => timer = battleTimer;

    public void SetTimerRect(Node? rect) => timerRect = rect;

    public void SetScoreGaugeRect(
        Node? rect,
        Node? arrowRect,
        Node? lineRect,
        Node? lineTweenRect,
        Node? tweenRect,
        Node? rect_enemy
    )
    {
        scoreGaugeRect = rect;
        scoreGaugeArrowRect = arrowRect;
        scoreGaugeLineRect = lineRect;
        scoreGaugeLineTweenRect = lineTweenRect;
        scoreGaugeTweenRect = tweenRect;
        scoreGaugeRect_enemy = rect_enemy;
    }

    public void SetCharaRect(Node? rect, int charaNo)
    {
        charaRect = rect;
        skillCharaNo = charaNo;
    }

    public void SetCharaAnimAction(Action animStop, Action animResume)
    {
        StopChara = animStop;
        resumeChara = animResume;
    }

    public bool IsCanSkill(int charaNo) => !IsTutorial || isEndSkillGaugeStep || charaNo == skillCharaNo;

    /// <summary>The introduction before the countdown starts. It ends at once in any other battle.</summary>
    public IEnumerator StartStepProc()
    {
        if (!IsTutorial)
            yield break;
        yield return ShowGuides(Message.Position.Center);
        yield return Say(0, 3);

        PointAt(scoreGaugeLineRect, scoreGaugeLineRect, ArrowDir.TopRight);
        yield return HighlightUntilTap(scoreGaugeLineTweenRect);
        StopPointing();
        yield return Say(4, 4);

        var example = BattleSystem.stageData.stage.value_lv1 + BattleSystem.stageData.stage.value_lv2;
        ScoreController.player.ScoreVariation(example);
        ScoreController.enemy.ScoreVariation(example * 2 / 3);
        filter?.SetUnmask(scoreGaugeRect, scoreGaugeRect_enemy);
        yield return HighlightUntilTap(scoreGaugeTweenRect);
        ScoreController.player.ScoreVariation(EmptiesAnyGauge);
        ScoreController.enemy.ScoreVariation(EmptiesAnyGauge);

        PointAt(scoreGaugeArrowRect, scoreGaugeRect, ArrowDir.TopRight);
        yield return Say(5, 5);
        PointAt(timerRect, timerRect, ArrowDir.TopRight);
        yield return Say(6, 6);
        StopPointing();
        yield return Say(7, 14);
        TutorialManager.RemoveAll();
    }

    /// <summary>Halts the battle at the first full ring until the player taps that dancer.</summary>
    public void SkillGaugeStep()
    {
        if (!IsTutorial || isEndSkillGaugeStep)
            return;
        isEndSkillGaugeStep = true;
        StartRoutine(SkillGaugeStepProc());
    }

    IEnumerator SkillGaugeStepProc()
    {
        var skills = ActiveSkillController.instance;
        timer?.StopTimer();
        isWaitTap = true;
        StopChara?.Invoke();
        yield return ShowGuides(Message.Position.Bottom);
        yield return Say(15, 15);
        message?.Node.Destroy();

        // From the right: the left dancer leaves no room for an arrow on the other side.
        PointAt(charaRect, charaRect, ArrowDir.BottomLeft);
        yield return Wait.While(() => !BattleSystem.IsBattleFinish && !skills.isUseSkill && isWaitTap);
        TutorialManager.RemoveAll();
        yield return null;
        // A skill that was used resumes the battle itself.
        if (skills.isUseSkill)
            yield break;
        resumeChara?.Invoke();
        timer?.StartTimer();
    }

    /// <summary>The closing words after the first skill. It ends at once after its first run and in any other battle.</summary>
    public IEnumerator SkillEndStepProc()
    {
        if (!IsTutorial || isEndSkillEndStep)
            yield break;
        isEndSkillEndStep = true;
        isPlaySkillEndStep = true;
        timer?.StopTimer();
        yield return ShowGuides(Message.Position.Center);
        yield return Say(16, 16, isSpecial: true);
        yield return Say(17, 19);
        TutorialManager.RemoveAll();
        timer?.StartTimer();
        isPlaySkillEndStep = false;
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Touch, true);
    }

    IEnumerator ShowGuides(Message.Position position)
    {
        filter = TutorialManager.CreateFilter();
        message = TutorialManager.CreateMessage(null);
        message?.SetPos(position);
        yield return null;
    }

    /// <summary>Shows these lines of the lesson, each until a tap, and closes the window.</summary>
    IEnumerator Say(int first, int last, bool isSpecial = false)
    {
        if (!message.Exists())
            yield break;
        for (var line = first; line <= last; line++)
        {
            yield return message.Open(LocalizeManager.Get($"TUTORIAL_MESSAGE_23_17_{line}"), isSpecial);
            yield return message.WaitTap();
        }
        yield return message.Close();
    }

    void PointAt(Node? target, Node? hole, ArrowDir direction)
    {
        if (!filter.Exists())
            return;
        filter.SetUnmask(hole);
        arrow = TutorialManager.CreateArrow(filter.Node);
        arrow?.Node.SetLayerOfTree(filter.Node.Layer);
        arrow?.SetDir(direction);
        arrow?.SetTarget(target, 0, 0);
    }

    void StopPointing()
    {
        filter?.RemoveUnmask();
        arrow?.Node.Destroy();
    }

    /// <summary>Shows what the line before it spoke of.</summary>
    IEnumerator HighlightUntilTap(Node? highlight)
    {
        if (message is not { HasWords: true })
            yield break;
        SetActive(highlight, true);
        yield return null;
        yield return Wait.Until(static () => Input.IsReleased());
        SetActive(highlight, false);
    }
}
