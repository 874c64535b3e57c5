namespace KITRA.SceneWeekQuest.Game;

using KITRA.Network.Api;
using KITRA.SceneWeekQuest.Game.Sequence;
using VemraUtil.Animation;
using WeekQuest = KITRA.Network.Response.WeekQuestMap.Week.Location.WeekQuest;

/// <summary>The screen of the spell game. Its steps (<see cref="MinigameSeqManager"/>) lead it through the rounds.</summary>
public sealed partial class MinigameMain : UIBase
{
    const int SpellsAppearEvent = 1,
        CardOpensEvent = 2;

    public List<Sprite> spells = [];
    public required ClipPlayer animator;
    public required AnimationEventFunc animationEvent;
    public required SheepObj sheepObj;
    public List<SpellText> spellTexts = [];
    public required Node transSpellCursor;
    public List<HpObj> hpObjs = [];
    public required TimerObj timer;
    public required SpellCount spellCount;
    public required Button buttonPause,
        buttonNext;

    /// <summary>The layouts for six, five and three circles.</summary>
    public List<CircleRoot> circleRoots = [];
    public List<CircleSpellObj> circleSpells = [];
    public required MinigameResult result;
    public required CountdownObj countdown;

    readonly MinigameSeqManager steps = new();
    bool bPlaySeMinigameIn;
    Routine? backKeyHold;

    /// <summary>The key pauses the play and answers questions; while anything else is shown it does nothing.</summary>
    public bool TakesBackKey
    {
        set
        {
            backKeyHold?.Stop();
            backKeyHold = value ? null : StartRoutine(Hold.Lasting(Off.BackKey));
        }
    }

    /// <summary>The game has ended, and this is the server's answer.</summary>
    public Action<WeekQuestEnd.ResponseData>? OnSuccess { get; set; }

    /// <summary>The player gave up or the end was refused; the map has been fetched again.</summary>
    public Action? OnFailure { get; set; }

    public MinigameData Data { get; private set; } = null!;

    public void Init(int difficultyType, WeekQuest weekQuest)
    {
        Data = new(difficultyType, weekQuest);
        SetButtonListener(buttonPause, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            OnBack();
        });
        SetPauseButtonEnable(false);
        animationEvent.OnEvent = OnAnimationEvent;
        SetBackButton();
        TakesBackKey = false;
        steps.Start(this);
    }

    public void InitGame()
    {
        SceneWeekQuest.PlayMusic(SceneWeekQuest.GameMusic);
        var (balloons, circles) = Data.DifficultyData;
        ShowFirst(spellTexts, balloons);
        ShowFirst(hpObjs, Data.MaxLife);
        var layout = circleRoots.Find(root => root.transforms.Count == circles)!;
        ShowFirst(circleSpells, circles);
        foreach (var (circle, anchor) in circleSpells.Zip(layout.transforms))
            circle.Node.AnchoredPosition = anchor.AnchoredPosition;
        MinigameResult.Preload(Data.WeekQuest.order_id);
    }

    public void InitChallenge()
    {
        Data.InitChallenge();
        foreach (var (balloon, spell) in spellTexts.Zip(Data.SpellOrders))
            balloon.SetSpell(spell, spells[spell]);
        foreach (var (circle, spell) in circleSpells.Zip(Data.CircleSpells))
            circle.SetSpell(spell, spells[spell]);
        MoveCursor();
        SetTimer();
        SetSpellCount();
        InitSpellAnimation();
        RemoveBeams();
        sheepObj.PlayWait();
        if (bPlaySeMinigameIn)
            PlaySpellsAppear();
    }

    public IEnumerator PlayStart()
    {
        Play("Minigame_In");
        yield return Wait.Until(() => bPlaySeMinigameIn);
    }

    public void PlayCountFrame()
    {
        SePlayer.PlaySE(SeId.WeekQuest_Hurryup, false);
        Play("Minigame_CountFrame");
        sheepObj.IsHurrying = true;
    }

    public void ResetAnimator()
    {
        Play("Stay");
        sheepObj.IsHurrying = false;
    }

    public void SetTimer() => timer.Set(Data.CurrentChallengeRemainingTime);

    public void SetSpellCount() => spellCount.SetCount(Data);

    /// <summary>Counts a round as won; false after the last.</summary>
    public bool NextChallenge() => ++Data.CurrentChallengeCount < MinigameData.MaxChallengeCount;

    public void SetPauseButtonEnable(bool flag) => SetButtonInteractable(buttonPause, flag);

    public void SetBackButton() => BackButtonManager.SetBackAction(OnBack);

    public void RemoveBackButton() => BackButtonManager.DelItemBackAction(OnBack);

    /// <summary>Starts the end screen, whose grade is the number of rounds won.</summary>
    public void PlayEnd()
    {
        var won = Data.CurrentChallengeCount;
        buttonPause.Node.Active = false;
        RemoveBeams();
        SePlayer.StopSE(SeId.WeekQuest_Hurryup);
        SePlayer.PlaySE(won < 1 ? SeId.WeekQuest_GameFailure : SeId.WeekQuest_GameSuccess, false);
        sheepObj.SetAnimatorEnable(false);
        Play(won < 1 ? "Minigame_ResultFailure" : "Minigame_ResultSuccess");
        if (won < 1)
        {
            sheepObj.PlayFailure();
            return;
        }
        sheepObj.PlaySuccess();
        result.Init(Data.WeekQuest.order_id, won);
    }

    /// <summary>Offers the way on from the end screen, and waits until a tap or the back key takes it.</summary>
    public IEnumerator WaitForTap()
    {
        var isTapped = false;
        void GoOn() => isTapped = true;
        buttonNext.Node.Active = true;
        SetButtonListener(buttonNext, GoOn);
        LetEnterPress(buttonNext);
        BackButtonManager.SetBackAction(GoOn);
        TakesBackKey = true;
        yield return Wait.Until(() => isTapped);
        BackButtonManager.DelItemBackAction(GoOn);
        TakesBackKey = false;
    }

    public IEnumerator Resume()
    {
        countdown.Node.Active = true;
        yield return countdown.PlayAnimation();
        countdown.Node.Active = false;
    }

    /// <summary>Otherwise the pause dialog would come back at the title, where "Give up" still costs the order.</summary>
    protected override void OnDestroy() => steps.StopStep();

    protected override void OnPause() => Data.IsPause = true;

    protected override void OnFocusLost() => Data.IsPause = true;

    static void ShowFirst(IEnumerable<Component> parts, int count)
    {
        foreach (var (index, part) in parts.Index())
            SetActive(part, index < count);
    }

    static void PlaySpellsAppear()
    {
        SePlayer.PlaySE(SeId.WeekQuest_SpellAllStart, false);
        SePlayer.PlaySE(SeId.WeekQuest_SpellStart, false);
    }

    void Play(string state)
    {
        animator.Stop();
        animator.Play(state);
    }

    void OnBack()
    {
        TakesBackKey = false;
        Data.IsPause = !Data.IsPause;
    }

    void OnAnimationEvent(int number)
    {
        if (number == CardOpensEvent)
            SePlayer.PlaySE(SeId.WeekQuest_OpenBox, false);
        if (number != SpellsAppearEvent)
            return;
        InitSpellAnimation();
        PlaySpellsAppear();
        bPlaySeMinigameIn = true;
    }
}
