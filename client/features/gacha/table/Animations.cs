namespace KITRA.Gacha.Animation;

using VemraUtil.Animation;

/// <summary>The changes of scene in the presentation: to the table, to the row of letters, back to the page.</summary>
public sealed class GachaAnimation : AnimationBase
{
    const string gachaStartClipName = "Gacha_01_Start",
        gachaResultClipName = "Gacha_02_Result",
        gachaBackClipName = "Gacha_03_Back";

    public delegate Operation GachaStartDelegate();
    public delegate Operation GachaResultDelegate();
    public delegate Operation GachaBackDelegate();

    // Bound while the app is open.
    public static GachaStartDelegate? Call_GachaStart { get; private set; }
    public static GachaResultDelegate? Call_GachaResult { get; private set; }
    public static GachaBackDelegate? Call_GachaBack { get; private set; }
    public static Action? Call_Skip_GachaStart { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Call_GachaStart = PlayGachaStart;
        Call_GachaResult = PlayGachaResult;
        Call_GachaBack = PlayGachaBack;
        Call_Skip_GachaStart = GachaStartSkip;
    }

    protected override void OnDestroy()
    {
        Call_GachaStart = null;
        Call_GachaResult = null;
        Call_GachaBack = null;
        Call_Skip_GachaStart = null;
        base.OnDestroy();
    }

    Operation PlayGachaStart() => Play(gachaStartClipName);

    Operation PlayGachaResult() => Play(gachaResultClipName);

    Operation PlayGachaBack() => Play(gachaBackClipName);

    void GachaStartSkip()
    {
        if (cachedAnm!.IsPlayingClip(gachaStartClipName))
            Skip(gachaStartClipName);
    }

    public void PlayPlanchetteStandbySE() => SePlayer.PlaySE(SeId.GachaPlanchetteStanby, false);
}

/// <summary>A flash that shakes the table.</summary>
public sealed class NoiseAnimation : AnimationBase
{
    const string noiseClipName = "Noise";

    public delegate void NoiseDelegate();

    // Bound from the table's first showing until the app closes.
    public static NoiseDelegate? Call_Noise { get; private set; }
    public static Action? Call_Skip_Noise { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Call_Noise = PlayNoise;
        Call_Skip_Noise = NoiseSkip;
    }

    protected override void OnDestroy()
    {
        Call_Noise = null;
        Call_Skip_Noise = null;
        base.OnDestroy();
    }

    void PlayNoise() => Play(noiseClipName);

    void NoiseSkip()
    {
        if (IsPlaying)
            Skip(noiseClipName);
    }
}

/// <summary>The clips of one letter in the row. Their events tell the letter when to change its face.</summary>
public sealed class ResultTextAnimation : AnimationBase
{
    const string textOpenClipName = "Gacha_Text_Open",
        textTrembleClipName = "Gacha_Text_Tremble",
        textChangeClipName = "Gacha_Text_Change";

    Action? onOpen,
        onChange;

    public void PlayTextOpen(Action onOpen)
    {
        this.onOpen = onOpen;
        Play(textOpenClipName);
    }

    public void PlayTextTremble() => Play(textTrembleClipName);

    public void PlayTextChange(Action onChange)
    {
        this.onChange = onChange;
        Play(textChangeClipName);
    }

    public void TextOpenEvent() => onOpen?.Invoke();

    public void TextChangeEvent() => onChange?.Invoke();
}
