namespace KITRA.Debug;

using KITRA.App;

/// <summary>Shows the server's time of its last <see cref="Set"/> in UTC+9. Edits are not taken over.</summary>
public sealed class DebugTimeInputItem : UIBase
{
    const int HoursAheadOfUtc = 9;

    public required DebugTimeInputObject inputY,
        inputM,
        inputD,
        inputH,
        inputMinutes,
        inputS;

    DateTime currentTime;

    /// <summary>Is kept but never run, as edits are not taken over.</summary>
    public Action<DateTime>? onSet { get; private set; }

    public void Set(Action<DateTime>? action)
    {
        currentTime = GameTimer.Now;
        onSet = action;
    }

    /// <summary>Ignores the edit: the field shows its part of the time again once it has lost the focus.</summary>
    public void OnSubmit(string text) { }

    public static bool TryParse(DebugTimeInputObject? obj, out int ret) => int.TryParse(obj?.input.Value, out ret);

    protected override void OnCreate()
    {
        foreach (var field in new[] { inputY, inputM, inputD, inputH, inputMinutes, inputS })
            field?.SetOnSubmit(OnSubmit);
    }

    protected override void OnFrame()
    {
        var time = currentTime.ToUniversalTime().AddHours(HoursAheadOfUtc);
        inputY.SetText($"{time.Year}");
        inputM.SetText($"{time.Month}");
        inputD.SetText($"{time.Day}");
        inputH.SetText($"{time.Hour}");
        inputMinutes.SetText($"{time.Minute}");
        inputS.SetText($"{time.Second}");
    }
}

/// <summary>One field of the date row.</summary>
public sealed class DebugTimeInputObject : UIBase
{
    public required TextInput input;

    public void SetOnSubmit(Action<string> action) => input.EndEdit.Add(action);

    /// <summary>Leaves the field alone while somebody types in it.</summary>
    public void SetText(string s)
    {
        if (input is { IsFocused: false })
            input.Value = s;
    }
}
