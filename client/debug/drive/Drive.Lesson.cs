using System.Collections;
using Engine;
using KITRA.Network;
using KITRA.Tutorial;

namespace KITRA.Debug;

public sealed partial class Drive
{
    /// <summary>A lesson that has said nothing for so long is waiting for the player.</summary>
    const float LessonPause = 3;

    /// <summary>In a slow window the pause may pass within a few frames, so it also takes this many looks.</summary>
    const int FewestLooks = 8;

    /// <summary>Waits for a lesson's words and taps on until no new ones come: the last may stay beside an arrow.</summary>
    static IEnumerator Heed()
    {
        string? heard = null;
        var looks = 0;
        for (var end = Clock.RealTime + Patience; Clock.RealTime < end || looks < FewestLooks; looks++)
        {
            if (Read("transMessageRoot") is { } words)
            {
                if (words != heard)
                {
                    end = Clock.RealTime + LessonPause;
                    looks = 0;
                }
                heard = words;
                yield return TapAt(EmptyCorner);
            }
            yield return Frames(12);
        }
        if (heard == null)
            throw new DriveException("no lesson speaks");
    }

    static IEnumerator AwaitPrologueStep(string name) =>
        Await(() =>
            Enum.TryParse<TutorialStep>(name, out var step) && TutorialManager.IsTutorial(TutorialType.Prologue, step)
                ? null
                : $"the prologue is not at {name}"
        );
}
