namespace KITRA.SceneBattle.UI;

/// <summary>One side's total as a number and as a bar with a star for each of the stage's three score levels.</summary>
public sealed class BattleGaugeUI : UIBase
{
    // Where the first two levels end on the bar's scale of 100.
    const float gaugeLv1ThresholdPos = 83.333f;
    const float gaugeLv2ThresholdPos = 91.667f;
    const float Full = 100;

    static readonly Color pale = new(.55f, .5f, .7f);

    /// <summary>The least time that the light of a rise or fall stays on.</summary>
    const float minTime = .3f;

    public bool isPlayer = true;
    public required Picture fill;
    public required Node head;
    public required Text scoreTotalLbl;
    public required Node gaugeUpEffectObj;
    public required Node gaugeDownEffectObj;
    public required BattleGaugeUIAnimation anim;

    /// <summary>Each is lit as the bar passes its level, and pale while the other side is ahead: only a win earns them.</summary>
    public List<Picture> stars = [];

    /// <summary>Shown while this side is ahead.</summary>
    public required Node leadMark;

    /// <summary>What the tutorial points at.</summary>
    public required Node starsRect;

    (float Lv1, float Lv2, float Lv3) levels;
    float value;
    float target;

    /// <summary>Units of the bar a second.</summary>
    float speed;
    float effectTime;
    bool isBehind;

    public bool isMove => value != target;

    /// <summary>Where a total lies on the bar, and how many sixtieths of a second the bar takes to get there.</summary>
    public static (float Position, int Steps) Place(float total, float lv1, float lv2, float lv3) =>
        total <= lv1 ? (lv1 > 0 ? total / lv1 * gaugeLv1ThresholdPos : 0, 30)
        : total <= lv1 + lv2 ? (gaugeLv1ThresholdPos + (total - lv1) / lv2 * 8.334f, 45)
        : total < lv1 + lv2 + lv3 ? (gaugeLv2ThresholdPos + (total - lv1 - lv2) / lv3 * 8.333f, 60)
        : (Full, 60);

    public void Initialize(float gaugeLv1Max, float gaugeLv2Max, float gaugeLv3Max)
    {
        levels = (gaugeLv1Max, gaugeLv2Max, gaugeLv3Max);
        anim.Init(() => Show(target));
        Show(0);
        SetScore(0);
    }

    public void UpdateScore(int totalScore)
    {
        (target, var steps) = Place(totalScore, levels.Lv1, levels.Lv2, levels.Lv3);
        speed = Math.Abs(target - value) * 60 / steps;
        effectTime = minTime;
        gaugeUpEffectObj.Active = target >= value;
        gaugeDownEffectObj.Active = target < value;
        SetScore(totalScore);
        if (target == Full)
            anim.PlayFullAnim();
        else
            anim.PlayCountAnim();
    }

    public void UpdateScoreForBattleCut(int score)
    {
        SetScore(score);
        GaugeFull();
        anim.PlayFullAnim();
    }

    public void SetScore(int score) => scoreTotalLbl.Value = score.ToString("#,0");

    void GaugeFull()
    {
        target = Full;
        Show(Full);
    }

    protected override void OnFrame()
    {
        if (levels.Lv1 > 0)
            ShowLead(ScoreController.Of(isPlayer).totalScore - ScoreController.Of(!isPlayer).totalScore);
        if (isMove)
        {
            var step = speed * Clock.UnscaledDelta * (BattleSystem.IsBattleFinish ? 10 : 1);
            var next = value + Math.Clamp(target - value, -step, step);
            Show(next == value || Math.Abs(target - value) <= step ? target : next);
        }
        effectTime -= Clock.Delta;
        if (isMove || effectTime > 0)
            return;
        gaugeUpEffectObj.Active = false;
        gaugeDownEffectObj.Active = false;
    }

    void ShowLead(int lead)
    {
        leadMark.Active = lead > 0;
        if (isBehind == lead < 0)
            return;
        isBehind = lead < 0;
        foreach (var star in stars)
            SetColor(star, isBehind ? pale : Color.White);
    }

    void Show(float position)
    {
        value = position;
        fill.FillAmount = value / Full;
        fill.Node.Active = value > 0;
        head.AnchoredPosition = new(Math.Max(0, fill.Node.Width * value / Full - 4), 0);
        ReadOnlySpan<float> marks = [gaugeLv1ThresholdPos, gaugeLv2ThresholdPos, Full];
        for (var i = 0; i < stars.Count; i++)
            SetActive(stars[i], value >= marks[i]);
    }
}

/// <summary>A score gauge's clips: its number jumps at each change, and a full bar flashes.</summary>
public sealed class BattleGaugeUIAnimation : UIBase
{
    public required ClipPlayer anim;

    Action? action;

    /// <summary>The action runs at the height of the flash.</summary>
    public void Init(Action fullAction) => action = fullAction;

    public void PlayFullAnim() => anim.Play("Gauge_Full");

    public void PlayCountAnim()
    {
        // A flash that is cut short would stay on the screen.
        if (anim["Gauge_Full"] is { Time: > 0 })
            return;
        anim.Stop();
        anim.Play("Count");
    }

    /// <summary>An event of the clip.</summary>
    public void FullGauge() => action?.Invoke();
}
