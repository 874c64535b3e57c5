namespace KITRA.Common.Header;

using ItemType = KITRA.Network.ItemType;

/// <summary>The largest numbers that counters and item icons show.</summary>
public enum MaxVisible
{
    AP = 9999,
    VIZIDARARA = 99999999,
    VIRTUAL = 99999999,
    CHANGEITEM = 99999999,
    GACHATICKET = 99999999,
    DEFAULT = 99999999,
}

/// <summary>Shows how much the player owns of something, with a button to buy more; it counts along when that changes.</summary>
public abstract class CurrencyBase : UIBase
{
    /// <summary>Seconds for which <see cref="NumUpProc"/> counts up a gain, and before it starts.</summary>
    protected const float CountSeconds = 1,
        CountDelay = .5f;

    public Graphic? imageIcon;
    public required Text textNumHave;
    public Button? buttonBuy;
    public ClipPlayer? billingAnimation;
    protected Particles[] particles = [];
    protected Color defaultColor = Color.White;

    protected override void OnCreate()
    {
        particles = [.. Node.GetAll<Particles>()];
        if (textNumHave.Exists())
            defaultColor = textNumHave.Color;
    }

    protected override void OnDisable()
    {
        SetEnable(billingAnimation, false);
        ShowSparks(false);
        textNumHave.Color = defaultColor;
    }

    /// <summary>Not a track of the gain clip, because screens destroy their particles when the player has switched effects off.</summary>
    void ShowSparks(bool isShown)
    {
        foreach (var one in particles)
            SetActive(one, isShown);
    }

    public virtual void SetBuyListener(Action? action, bool isOneShot) =>
        SetButtonListener(
            buttonBuy,
            () =>
            {
                SePlayer.PlaySE(SeId.Select, false);
                action?.Invoke();
            },
            isOneShot
        );

    public virtual void SetButtonVisible(bool flag) => SetActive(buttonBuy, flag);

    public virtual void SetButtonEnable(bool flag) => SetButtonInteractable(buttonBuy, flag);

    /// <summary>Shows what is owned now, unless it is on its way there. A counter alone decides what it shows.</summary>
    public virtual void Refresh() { }

    /// <summary>Shows a number at once; screens ask for <see cref="Refresh"/> instead.</summary>
    public virtual void SetHaveNum(int haveCount) => textNumHave.Value = haveCount.ToString("#,0");

    public virtual IEnumerator NumUpProc(int oldCount, int nextCount, float changeInterval, float waitTime)
    {
        if (waitTime > 0)
            yield return Wait.Seconds(waitTime);
        if (Math.Abs((long)nextCount - oldCount) >= 2)
            yield return Count(oldCount, nextCount, changeInterval);
        else
            ShowStep(nextCount);
    }

    public virtual IEnumerator NumDownProc(int oldCount, int nextCount, float changeInterval, float waitTime)
    {
        yield return Wait.Seconds(waitTime);
        yield return Count(oldCount, nextCount, changeInterval);
    }

    protected IEnumerator Count(int from, int to, float seconds)
    {
        for (var time = Clock.Delta; time < seconds; time += Clock.Delta)
        {
            ShowStep(from + ((double)to - from) * time / seconds);
            yield return null;
        }
        ShowStep(to);
    }

    /// <summary>Where the counting stands.</summary>
    protected virtual void ShowStep(double value) => SetHaveNum((int)value);

    /// <summary>Plays the clip of a gain; its event StartNumUp starts the counting. The place in the row decides which way it flies.</summary>
    protected IEnumerator PlayGain(Action showTotal)
    {
        if (!billingAnimation.Exists())
        {
            showTotal();
            yield break;
        }
        var place = -1;
        foreach (var sibling in Node.Parent?.Children ?? [])
            if (sibling.Active && sibling.Get<CurrencyBase>() is { } counter)
            {
                place++;
                if (counter == this)
                    break;
            }
        if (place < 0)
            yield break;
        billingAnimation.Enabled = true;
        billingAnimation.Stop();
        ShowSparks(true);
        try
        {
            yield return billingAnimation.Play(
                place switch
                {
                    2 => "Num_Up_L",
                    1 => "Num_Up_C",
                    _ => "Num_Up_R",
                }
            );
        }
        finally
        {
            SetEnable(billingAnimation, false);
            ShowSparks(false);
        }
    }

    protected static int Total(ItemType type) => ItemDataManager.TotalCountByItemType(type);
}

/// <summary>A counter that follows what the player owns of one item type.</summary>
public abstract class FollowingCounter : CurrencyBase
{
    protected int oldHaveCount,
        getCount;

    /// <summary>Gains that were seen to arrive are counted at once, in this time.</summary>
    const float HitSeconds = .6f;

    static readonly List<FollowingCounter> onScreen = [];

    Routine? gain,
        counting;
    int shown;
    bool isAwaiting,
        hasSeenGain;

    /// <summary>The gain to be counted has just been seen to arrive.</summary>
    protected bool IsHit { get; private set; }

    /// <summary>The gain to be counted came while a purchase or a reward kept the counters still.</summary>
    protected bool IsBought { get; private set; }

    protected abstract ItemType Kind { get; }

    bool IsCounting => gain is { IsRunning: true } || counting is { IsRunning: true };

    bool HasToCount
    {
        get
        {
            var total = Total(Kind);
            return shown != total && (IsCounting || oldHaveCount != total);
        }
    }

    /// <summary>A counter on the screen has not counted yet all that it has seen arrive.</summary>
    public static bool IsAnyCounting =>
        !Hold.Has(Off.Counters) && onScreen.Exists(static one => !one.isAwaiting && one.HasToCount);

    /// <summary>The counter on the screen for that type of item, if there is one.</summary>
    public static FollowingCounter? Shown(ItemType type) =>
        onScreen.FindLast(counter => counter.Kind == type && !counter.IsFadedOut);

    bool IsFadedOut
    {
        get
        {
            for (var node = Node; node != null; node = node.Parent)
                if (node.Get<Group>() is { Alpha: 0 })
                    return true;
            return false;
        }
    }

    public override void SetHaveNum(int haveCount) => base.SetHaveNum(Math.Clamp(haveCount, 0, (int)MaxVisible.DEFAULT));

    /// <summary>Rewards are flying to it: it counts when they hit.</summary>
    public void Await()
    {
        isAwaiting = true;
        // The store may have told it already.
        gain?.Stop();
        counting?.Stop();
        oldHaveCount = shown;
    }

    /// <param name="gain">Says under the counter how many have come.</param>
    public virtual void Hit(Text? gain)
    {
        isAwaiting = false;
        IsHit = Total(Kind) > shown;
    }

    public override void Refresh()
    {
        if (Total(Kind) == oldHaveCount && !IsCounting && !isAwaiting)
            ShowTotal();
    }

    protected override void OnEnable()
    {
        onScreen.Add(this);
        isAwaiting = false;
        IsHit = false;
        ShowTotal();
    }

    protected override void OnDisable()
    {
        onScreen.Remove(this);
        base.OnDisable();
    }

    // The total may have changed between being made and being seen; that is no gain to count up.
    protected override IEnumerator? OnFirstFrame()
    {
        ShowTotal();
        return null;
    }

    protected virtual void ShowTotal()
    {
        oldHaveCount = Total(Kind);
        shown = oldHaveCount;
        SetHaveNum(oldHaveCount);
    }

    protected override void OnFrame()
    {
        if (Hold.Has(Off.Counters))
            IsBought = true;
        if (isAwaiting || Hold.Has(Off.Counters))
            return;
        var now = Total(Kind);
        if (now == oldHaveCount)
        {
            IsBought = false;
            return;
        }
        // Who lets a reward fly here does so in the frame after the answer.
        hasSeenGain = now > oldHaveCount && !hasSeenGain;
        if (hasSeenGain)
            return;
        oldHaveCount = now;
        // A second change takes over from where the first one's counting stands.
        gain?.Stop();
        counting?.Stop();
        if (now > shown)
            gain = StartRoutine(Gain(shown, now));
        else
            counting = StartRoutine(NumDownProc(shown, now, CountSeconds, CountDelay));
    }

    protected override void ShowStep(double value)
    {
        shown = (int)value;
        base.ShowStep(value);
    }

    protected virtual IEnumerator Gain(int before, int now) => PlayGetAnimation(now - before);

    public IEnumerator PlayGetAnimation(int getCount)
    {
        this.getCount = getCount;
        return PlayGain(ShowTotal);
    }

    /// <summary>The gain clip calls it.</summary>
    public virtual void StartNumUp()
    {
        var now = Total(Kind);
        counting = StartRoutine(NumUpProc(now - getCount, now, IsHit ? HitSeconds : CountSeconds, IsHit ? 0 : CountDelay));
        IsHit = false;
    }
}
