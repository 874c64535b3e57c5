namespace KITRA.SceneBattle.UI;

/// <summary>Runs experience into a bar level by level; its owner starts the next level whenever it is full.</summary>
public sealed class ResultExpGauge : UIBase
{
    /// <summary>Each frame adds this share of the bar's value and the amount, so a run gathers speed.</summary>
    const float StepDivisor = 12;

    public required Slider gauge;

    Action? onMaxValued;
    Action? onFinished;
    Routine? coProc;

    public void SetGaugeValue(float minValue, float maxValue, float value)
    {
        if (!gauge.Exists())
            return;
        gauge.Min = minValue;
        gauge.Max = maxValue;
        gauge.Value = value;
    }

    /// <summary>A full bar without room: a run ends there.</summary>
    public void ForceMaxValue() => SetGaugeValue(0, 1, 1);

    public void DoProc(float value, Action? _onMaxValued, Action? _onFinished)
    {
        onMaxValued = _onMaxValued;
        onFinished = _onFinished;
        coProc = StartRoutine(Proc(value));
    }

    public void Stop()
    {
        coProc?.Stop();
        coProc = null;
        SePlayer.StopSE(SeId.ExpUp);
    }

    IEnumerator Proc(float remaining)
    {
        while (remaining > 0 && gauge.Exists() && gauge.Value < gauge.Max)
        {
            var target = Math.Min(gauge.Value + remaining, gauge.Max);
            var added = Math.Min(remaining, gauge.Max - gauge.Value);
            yield return GaugeUpProc(gauge, target, added);
            remaining -= added;
            yield return Wait.Seconds(.1f);
        }
        SePlayer.StopSE(SeId.ExpUp);
        onFinished?.Invoke();
    }

    IEnumerator GaugeUpProc(Slider bar, float targetValue, float upValue)
    {
        SePlayer.PlaySE(SeId.ExpUp, false);
        while (true)
        {
            bar.Value = Math.Min(targetValue, bar.Value + (bar.Value + upValue) / StepDivisor);
            if (bar.Value >= targetValue)
                break;
            yield return null;
        }
        if (targetValue >= bar.Max)
            onMaxValued?.Invoke();
    }
}
