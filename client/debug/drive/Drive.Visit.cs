using System.Collections;
using Engine;
using KITRA.Data;

namespace KITRA.Debug;

public sealed partial class Drive
{
    static IEnumerator Visit(int suggestionId)
    {
        SuggestionSaveDataManager.StartSuggestionID = suggestionId;
        SceneHome.HomeSystem.OnPlaySkinShip?.Invoke();
        yield return null;
    }

    /// <summary>Rubs sideways from a node's centre and back, in one touch.</summary>
    static IEnumerator Stroke(DriveStep s)
    {
        const int frames = 24;
        const float reach = 110;
        var shown = new Shown();
        var start = shown.Centre(shown.Find(s[0]) ?? throw new DriveException($"{s[0]} is not shown"));
        DeviceState.PointerMove(start.X, start.Y);
        DeviceState.PointerDown(start.X, start.Y);
        for (var i = 1; i <= frames; i++)
        {
            yield return null;
            DeviceState.PointerMove(start.X + reach * MathF.Sin(MathF.PI * i / frames), start.Y);
        }
        yield return null;
        DeviceState.PointerUp(start.X, start.Y);
        yield return null;
    }

    /// <summary>Taps a corner that belongs to no control until a node is shown.</summary>
    static IEnumerator Listen(string name)
    {
        const int mostTaps = 120;
        for (var taps = 0; new Shown().Find(name) == null; taps++)
        {
            if (taps == mostTaps)
                throw new DriveException($"{name} is not shown");
            yield return TapAt(new(8, 8));
            yield return Frames(12);
        }
    }
}
