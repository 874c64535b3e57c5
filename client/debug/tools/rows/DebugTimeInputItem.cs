namespace KITRA.Debug;

using Engine;
using KITRA.App;

/// <summary>Shows the server's time of its last <see cref="Set"/> in UTC+9. Edits are not taken over.</summary>
public sealed class DebugTimeInputItem : UIBase
{
    const int HoursAheadOfUtc = 9;

    public DebugTimeInputObject? inputY,
        inputM,
        inputD,
        inputH,
        inputMinutes,
        inputS;

    DateTime currentTime;

    public void Set() => currentTime = GameTimer.Now;

    protected override void OnFrame()
    {
        var time = currentTime.ToUniversalTime().AddHours(HoursAheadOfUtc);
        inputY?.SetText($"{time.Year}");
        inputM?.SetText($"{time.Month}");
        inputD?.SetText($"{time.Day}");
        inputH?.SetText($"{time.Hour}");
        inputMinutes?.SetText($"{time.Minute}");
        inputS?.SetText($"{time.Second}");
    }
}

/// <summary>One field of the date row.</summary>
public sealed class DebugTimeInputObject : UIBase
{
    public TextInput? input;

    /// <summary>Leaves the field alone while somebody types in it.</summary>
    public void SetText(string s)
    {
        if (input is { IsFocused: false })
            input.Value = s;
    }
}
