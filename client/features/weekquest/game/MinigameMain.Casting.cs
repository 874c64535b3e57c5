namespace KITRA.SceneWeekQuest.Game;

using System.Numerics;

// Judges touches, and shows right and wrong spells.
public sealed partial class MinigameMain
{
    public enum TouchState
    {
        None,
        Success,
        Failure,
    }

    const float CompleteSeconds = 1;

    /// <summary>The trail that follows the finger.</summary>
    public required Particles transTouchEffect;

    /// <summary>Templates of the sparkle on a cast circle, and of the beam between two.</summary>
    public required Particles goFxTapKira;
    public required Node goFxIncantationKira;

    readonly List<Node> beams = [];

    /// <summary>The circle judged last; a touch that stays on it is not judged again.</summary>
    CircleSpellObj? prevTouchSpell;

    /// <summary>The circle to touch next.</summary>
    public CircleSpellObj? NextCircle =>
        Data.CurrentSpellOrder < Data.SpellOrders.Length ? CircleOf(Data.CurrentSpellOrder) : null;

    IEnumerable<CircleSpellObj> ShownCircles => circleSpells.Take(Data.CircleSpells.Length);

    public TouchState CheckTouchSpell()
    {
        var circle = Input.Touches is [var touch, ..] ? GetTouchSpell(touch.Position) : null;
        if (circle == null)
            prevTouchSpell = null;
        if (
            circle == null
            || circle == prevTouchSpell
            || Array.IndexOf(Data.SpellOrders, circle.SpellNo, 0, Data.CurrentSpellOrder) >= 0
        )
            return TouchState.None;
        prevTouchSpell = circle;
        return circle == NextCircle ? TouchState.Success : TouchState.Failure;
    }

    /// <summary>Ends at once unless the spell completes the order.</summary>
    public IEnumerator SuccessOrder()
    {
        spellTexts[Data.CurrentSpellOrder].PlaySuccess();
        NextCircle!.PlaySuccess();
        PlaySuccessEffect();
        if (++Data.CurrentSpellOrder < Data.SpellOrders.Length)
        {
            SePlayer.PlaySE(SeId.WeekQuest_SpellSuccess, false);
            MoveCursor();
            yield break;
        }
        if (Data.CurrentChallengeCount + 1 >= MinigameData.MaxChallengeCount)
            buttonPause.Node.Active = false;
        SePlayer.PlaySE(SeId.WeekQuest_SpellComplete, false);
        sheepObj.PlaySuccess();
        Play("Minigame_Incantation_Success");
        yield return Wait.Seconds(CompleteSeconds);
        foreach (var circle in ShownCircles)
            circle.PlaySuccessOut(sheepObj.Cup);
        yield return EndRound();
    }

    /// <summary>A wrong spell, after which the round goes on, or the time has run out.</summary>
    public IEnumerator FailuerOrder(bool bTimeout)
    {
        var balloon = spellTexts[Data.CurrentSpellOrder];
        var wrong = bTimeout ? null : prevTouchSpell;
        balloon.PlayFailure();
        wrong?.PlayFailure();
        sheepObj.PlayFailure();
        Play(bTimeout ? "Minigame_Incantation_Miss" : "Minigame_spellMiss");
        SePlayer.PlaySE(bTimeout ? SeId.WeekQuest_TimeOver : SeId.WeekQuest_SpellFailure, false);
        if (--Data.CurrentLife < 0)
            buttonPause.Node.Active = false;
        else
            hpObjs.ElementAtOrDefault(Data.CurrentLife)?.BreakAnimation();
        yield return WaitSpellAnimation();
        if (!bTimeout)
            yield break;
        for (var i = 0; i < Data.CurrentSpellOrder; i++)
            CircleOf(i).PlaySuccessOut(null);
        yield return EndRound();
    }

    /// <summary>The balloons rise away while the circles go.</summary>
    IEnumerator EndRound()
    {
        RemoveBeams();
        spellTexts.ForEach(balloon => balloon.PlayLeave());
        yield return WaitSpellAnimation();
    }

    public IEnumerator WaitSpellAnimation()
    {
        yield return Wait.While(() =>
            spellTexts.Exists(balloon => balloon.IsAnimation) || circleSpells.Exists(circle => circle.IsAnimation)
        );
    }

    public void InitSpellAnimation()
    {
        spellTexts.ForEach(balloon => balloon.InitAnimation());
        circleSpells.ForEach(circle => circle.InitAnimation());
    }

    protected override void OnEnable()
    {
        StartRoutine(TouchEffect());
        StartRoutine(Hold.Lasting(Off.Overlays));
    }

    IEnumerator TouchEffect()
    {
        while (true)
        {
            yield return Wait.Until(static () => Input.Touches.Count > 0);
            yield return EffectLoop(transTouchEffect);
        }
    }

    /// <summary>Keeps the trail under the finger until it is lifted.</summary>
    static IEnumerator EffectLoop(Particles trail)
    {
        for (var isNew = true; Input.Touches is [var touch, ..]; isNew = false)
        {
            trail.Node.AnchoredPosition = trail.Node.Parent!.FromScreen(touch.Position);
            if (isNew)
            {
                SetActive(trail, true);
                trail.Play();
            }
            yield return null;
        }
        trail.Stop();
    }

    static IEnumerator WaitEffect(Particles effect)
    {
        yield return null;
        yield return Wait.While(() => effect.IsAlive);
        effect.Node.Destroy();
    }

    CircleSpellObj CircleOf(int order) => circleSpells[Array.IndexOf(Data.CircleSpells, Data.SpellOrders[order])];

    CircleSpellObj? GetTouchSpell(Vector2 screenPoint)
    {
        foreach (var circle in circleSpells)
            if (circle.Node.Active && circle.IsTouch(screenPoint))
                return circle;
        return null;
    }

    void MoveCursor()
    {
        transSpellCursor.SetParent(spellTexts[Data.CurrentSpellOrder].Node);
        transSpellCursor.AnchoredPosition = Vector2.Zero;
        transSpellCursor.Active = false;
        transSpellCursor.Active = true;
    }

    /// <summary>The circle sparkles, and a beam grows to it from the one cast before.</summary>
    void PlaySuccessEffect()
    {
        var sparkle = Instantiate(goFxTapKira, NextCircle!.Node)!;
        SetActive(sparkle, true);
        StartRoutine(WaitEffect(sparkle));
        if (Data.CurrentSpellOrder == 0)
            return;
        var from = CircleOf(Data.CurrentSpellOrder - 1).Node.AnchoredPosition;
        var way = NextCircle.Node.AnchoredPosition - from;
        var beam = Instantiate(goFxIncantationKira, goFxIncantationKira.Parent)!;
        beam.AnchoredPosition = from;
        beam.Size = beam.Size with { X = way.Length() };
        beam.Rotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        SetActive(beam, true);
        beams.Add(beam);
    }

    void RemoveBeams()
    {
        beams.ForEach(beam => beam.Destroy());
        beams.Clear();
    }
}
