namespace KITRA.SceneBattle;

using KITRA.App;
using KITRA.Tutorial;

/// <summary>The lesson of the prologue's battle: the gauges before it starts, the first full skill ring, and closing words.</summary>
public sealed class BattleTutorialController : BehaviourBase
{
    static BattleTutorialController? _instance;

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

    /// <summary>The closing words have begun, after which the first duel is like any other.</summary>
    public bool isEndSkillEndStep { get; private set; }

    /// <summary>The closing words are on the screen.</summary>
    public bool isPlaySkillEndStep { get; private set; }

    /// <summary>The lesson waits for a tap on the dancer it points at.</summary>
    public bool isWaitTap { get; set; }
    public int skillCharaNo { get; private set; } = -1;

    public Node? scoreGaugeRect { get; set; }
    public Node? scoreGaugeArrowRect { get; set; }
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

    /// <summary>Our gauge, and the stars on it.</summary>
    public void SetScoreGaugeRect(Node rect, Node arrowRect)
    {
        scoreGaugeRect = rect;
        scoreGaugeArrowRect = arrowRect;
    }

    public void SetCharaAnimAction(Action animStop, Action animResume)
    {
        StopChara = animStop;
        resumeChara = animResume;
    }

    /// <summary>
    /// Nobody on either side before the lesson on skills, then only the dancer it points at, and everybody after that
    /// first skill. So the lesson never halts a dancer in the middle of a skill, which would then never end.
    /// </summary>
    public bool IsCanSkill(int charaNo, bool isPlayer) =>
        !IsTutorial || (isWaitTap ? isPlayer && charaNo == skillCharaNo : isEndSkillGaugeStep);

    /// <summary>The introduction before the countdown starts. It ends at once in any other battle.</summary>
    public IEnumerator StartStepProc()
    {
        if (!IsTutorial)
            yield break;
        Lesson.PointAt(scoreGaugeArrowRect, ArrowDir.TopRight, alsoLit: scoreGaugeRect);
        yield return Say("TUTORIAL_MESSAGE_23_17_5");
        Lesson.Light();
        yield return Say("TUTORIAL_MESSAGE_23_17_9");
        TutorialManager.RemoveAll();
    }

    /// <summary>
    /// Halts the battle at the first full ring until the player taps that dancer. Hearts come first: they would go
    /// behind the shade, and their time with them.
    /// </summary>
    /// <param name="dancer">What the lesson lights up: the dancer with the ring.</param>
    /// <param name="charaNo">The dancer's slot.</param>
    public void SkillGaugeStep(Node dancer, int charaNo)
    {
        if (!IsTutorial || isEndSkillGaugeStep || BattleSystem.CurrentScreen is { HeartCount: > 0 })
            return;
        isEndSkillGaugeStep = true;
        skillCharaNo = charaNo;
        StartRoutine(SkillGaugeStepProc(dancer));
    }

    IEnumerator SkillGaugeStepProc(Node dancer)
    {
        var skills = ActiveSkillController.instance;
        using var hold = timer?.Hold();
        isWaitTap = true;
        StopChara?.Invoke();
        // From the right: the left dancer leaves no room for an arrow on the other side.
        Lesson.PointAt(dancer, ArrowDir.BottomLeft);
        yield return Lesson.Ask(Message.Position.Right, "TUTORIAL_MESSAGE_23_17_15");
        yield return Wait.While(() => !BattleSystem.IsBattleFinish && !skills.isUseSkill && isWaitTap);
        isWaitTap = false;
        TutorialManager.RemoveAll();
        yield return null;
        // A skill that was used resumes the dancers itself.
        if (!skills.isUseSkill)
            resumeChara?.Invoke();
    }

    /// <summary>The closing words after the first skill. It ends at once after its first run and in any other battle.</summary>
    public IEnumerator SkillEndStepProc()
    {
        if (!IsTutorial || isEndSkillEndStep)
            yield break;
        isEndSkillEndStep = true;
        isPlaySkillEndStep = true;
        using (timer?.Hold())
        {
            Lesson.Light();
            yield return Say("TUTORIAL_MESSAGE_23_17_16", isSpecial: true);
            yield return Say("TUTORIAL_MESSAGE_23_17_17");
            yield return Say("TUTORIAL_MESSAGE_23_17_18");
            TutorialManager.RemoveAll();
        }
        isPlaySkillEndStep = false;
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Touch, true);
    }

    /// <summary>Says one sentence until a tap. Taps stay on for the pause dialog, and one on that was not meant for the lesson.</summary>
    static IEnumerator Say(string key, bool isSpecial = false)
    {
        if (TutorialManager.CreateMessage(null) is not { } message)
            yield break;
        message.SetPos(Message.Position.Center);
        yield return message.Open(LocalizeManager.Get(key), isSpecial);
        do yield return message.WaitTap();
        while (BattlePauser.IsPause);
        yield return message.Close();
    }
}
