namespace KITRA.SceneHome.UI;

using KITRA.PlayParameter;
using KITRA.SceneTouch.ReAction;
using VemraUtil.Battery;

/// <summary>The device's battery.</summary>
public sealed class PhonePowersUI : UIBase
{
    static readonly Color chargingColor = new(0xf4 / 255f, 0x88 / 255f, 1),
        normalColor = Color.White;

    public required Node chargeingIcon;
    public required Picture chargingGauge;

    protected override void OnCreate() => BatteryManager.StartBatteryManagement();

    protected override void OnFrame()
    {
        var isCharging = BatteryManager.IsChargingBattery;
        chargeingIcon.Active = isCharging;
        chargingGauge.FillAmount = BatteryManager.BatteryPower / 100;
        chargingGauge.Color = isCharging ? chargingColor : normalColor;
    }
}

/// <summary>The signal bars, which show the character's mood: full after a good visit, weak while nobody is home.</summary>
public sealed class PhoneWavesUI : UIBase
{
    public enum PowerWavesState
    {
        NORMAL,
        GOOD_MOOD,
        NOT_CHARACTER,
    }

    const float UnlitAlpha = .3f;

    public required Picture waves1,
        waves2,
        waves3;

    /// <summary>Not the game's seeded chance, whose draws must not depend on how long a screen was open.</summary>
    readonly Random flickers = new(1);

    Routine? flicker;

    public PowerWavesState State { get; private set; }

    internal static bool IsGoodMood =>
        PlayParameter.SkinshipResult is ReActionSystem.InputTableType.GOOD or ReActionSystem.InputTableType.VERYGOOD;

    protected override void OnCreate() => UpdateState(false);

    protected override void OnEnable() => StateChangedProc(State);

    public void UpdateState(bool isNotCharacterSituation) =>
        StateChangedProc(
            isNotCharacterSituation ? PowerWavesState.NOT_CHARACTER
            : IsGoodMood ? PowerWavesState.GOOD_MOOD
            : PowerWavesState.NORMAL
        );

    public void StateChangedProc(PowerWavesState state)
    {
        State = state;
        StopUpdateWavesIcon();
        Light(state == PowerWavesState.GOOD_MOOD ? 3 : 1);
        if (state == PowerWavesState.NORMAL && IsActive)
            flicker = StartRoutine(Flicker());
    }

    public void StopUpdateWavesIcon() => flicker?.Stop();

    IEnumerator Flicker()
    {
        while (true)
        {
            Light(flickers.Next(1, 3));
            yield return Wait.Seconds(.3f + 1.7f * flickers.NextSingle());
        }
    }

    void Light(int bars)
    {
        waves1.Alpha = 1;
        waves2.Alpha = bars >= 2 ? 1 : UnlitAlpha;
        waves3.Alpha = bars >= 3 ? 1 : UnlitAlpha;
    }
}
