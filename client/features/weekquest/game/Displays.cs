namespace KITRA.SceneWeekQuest.Game;

/// <summary>The pocket watch.</summary>
public sealed class TimerObj : UIBase
{
    public required Picture imageGauge;
    public required Node transHand;
    public required Text textTime;

    int shownSeconds = -1;

    public void Set(float remainingTime)
    {
        var spent = (MinigameData.ChallengeTime - remainingTime) / MinigameData.ChallengeTime;
        imageGauge.FillAmount = spent;
        transHand.Rotation = spent * -360;
        var seconds = (int)MathF.Round(remainingTime);
        if (seconds != shownSeconds)
            textTime.Value = LocalizeManager.Format("WEEKQUEST_GAME_REMAINING", $"{seconds:D2}");
        shownSeconds = seconds;
    }
}

/// <summary>How many rounds are left.</summary>
public sealed class SpellCount : UIBase
{
    public required Text textCurrentNum,
        textMaxNum;

    public void SetCount(MinigameData data)
    {
        textCurrentNum.Value = $"{MinigameData.MaxChallengeCount - data.CurrentChallengeCount}";
        textMaxNum.Value = LocalizeManager.Format("WEEKQUEST_GAME_SPELLCOUNT_COUNT", MinigameData.MaxChallengeCount);
    }
}

/// <summary>One life.</summary>
public sealed class HpObj : UIBase
{
    public required ClipPlayer anim;

    public void BreakAnimation() => anim.Play("Minigame_HP_Break");
}

/// <summary>Three, two, one before play goes on after a pause.</summary>
public sealed class CountdownObj : UIBase
{
    public required ClipPlayer anim;

    public IOperation PlayAnimation() => anim.Play();
}

/// <summary>The cat, who stirs her cup, and is glad or upset for a moment.</summary>
public sealed class SheepObj : UIBase
{
    public enum Kind
    {
        Sheep_Mix,
        Sheep_Success,
        Sheep_Failure,
    }

    public required ClipPlayer animator,
        animStirring;
    public required Node cup;

    bool isAnimatorEnabled = true;

    public Node? Cup => cup;

    public bool IsHurrying
    {
        set => animStirring[0]!.Speed = value ? 2 : 1;
    }

    public void PlayWait() => Play(Kind.Sheep_Mix);

    public void PlaySuccess() => Play(Kind.Sheep_Success);

    public void PlayFailure() => Play(Kind.Sheep_Failure);

    /// <summary>Switched off, she keeps her mood instead of going back to stirring.</summary>
    public void SetAnimatorEnable(bool flag) => isAnimatorEnabled = flag;

    /// <summary>The end of the upset clip calls it.</summary>
    public void CalmDown()
    {
        if (isAnimatorEnabled)
            PlayWait();
    }

    void Play(Kind kind)
    {
        animator.Stop();
        animator.Play(kind.ToString());
    }
}
