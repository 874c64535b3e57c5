namespace KITRA.SceneBattle.UI;

/// <summary>The remaining time: a number in a dial whose needle turns half a circle; the last three seconds count big.</summary>
public sealed class BattleTimerUI : UIBase
{
    const int CountdownFrom = 3;

    /// <summary>The lit arc shrinks in this many steps.</summary>
    const int Steps = 80;

    public required Text timerTxt;
    public required Text countdownTxt;
    public required Picture sun;

    /// <summary>The needle.</summary>
    public required Node hari;
    public required Node glow;
    public required ClipPlayer countdownAnim;

    int beforeTime = -1;

    public void UpdateTimer(float sec)
    {
        var left = Math.Clamp(sec / BattleTimer.battleFirstTime, 0, 1);
        sun.FillAmount = MathF.Ceiling(left * Steps) / Steps / 2;
        hari.Rotation = (1 - left) * -180;
        var whole = Math.Max(0, (int)MathF.Ceiling(sec));
        if (whole == beforeTime)
            return;
        beforeTime = whole;
        timerTxt.Value = $"{whole:00}";
        if (whole > CountdownFrom)
            return;
        timerTxt.Node.Active = false;
        countdownTxt.Node.Active = true;
        glow.Active = true;
        countdownTxt.Value = whole.ToString();
        countdownAnim.Stop();
        countdownAnim.Play();
        BattleSoundSystem.PlaySE(whole > 0 ? SeId.BattleCountdown : SeId.BattleTimeUp, false);
    }

    public void OffGlow() => glow.Active = false;
}
