using System.Collections;
using Engine;
using KITRA.Network;
using KITRA.Tutorial;

namespace KITRA.Debug;

public sealed partial class Drive
{
    /// <summary>A lesson that has said nothing for so long is waiting for the player.</summary>
    const float LessonPause = 3;

    static bool IsLessonSpeaking => new Shown().Find("transMessageRoot") != null;

    /// <summary>Waits for a lesson's words and taps them away until no more come.</summary>
    static IEnumerator Heed()
    {
        for (var wait = Await(() => IsLessonSpeaking ? null : "no lesson speaks"); wait.MoveNext(); )
            yield return wait.Current;
        var lastWords = Clock.RealTime;
        for (var taps = 0; Clock.RealTime < lastWords + LessonPause; )
        {
            if (IsLessonSpeaking)
            {
                if (taps++ == MostTaps)
                    throw new DriveException("the lesson's words do not go away");
                yield return TapAt(EmptyCorner);
                lastWords = Clock.RealTime;
            }
            yield return Frames(12);
        }
    }

    static IEnumerator AwaitPrologueStep(string name) =>
        Await(() =>
            Enum.TryParse<TutorialStep>(name, out var step) && TutorialManager.IsTutorial(TutorialType.Prologue, step)
                ? null
                : $"the prologue is not at {name}"
        );
}
