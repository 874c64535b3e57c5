namespace KITRA.Debug;

using KITRA.Tutorial;

public sealed partial class Drive
{
    /// <summary>A lesson that has said nothing for so long is waiting for the player.</summary>
    const float LessonPause = 3;

    /// <summary>In a slow window the pause may pass within a few frames, so it also takes this many looks.</summary>
    const int FewestLooks = 8;

    /// <summary>Waits for a lesson's words and taps on until no new ones come: the last may stay beside an arrow.</summary>
    IEnumerator Heed()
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
                KeepPicture();
                yield return TapAt(EmptyCorner);
            }
            yield return Frames(12);
        }
        if (heard == null)
            throw new DriveException("no lesson speaks");
    }

    /// <summary>The first start's button for the language that the drive was started in.</summary>
    static string OwnLanguage =>
        SaveData.Language switch
        {
            LanguageId.Japanese => "toggleJp",
            LanguageId.ChineseTraditional => "toggleCt",
            LanguageId.Korean => "toggleKr",
            _ => "toggleEn",
        };

    IEnumerator StartReader(bool keepsPictures)
    {
        pace = new() { KeepsPictures = keepsPictures };
        yield break;
    }

    /// <summary>Of what the reader has before them, if that was asked for. A page that is still being written is replaced by the whole one.</summary>
    void KeepPicture()
    {
        if (pace is { KeepsPictures: true })
            SaveScreen(PictureFile(pace.PageName));
    }

    /// <summary>Tells how long a reader has needed so far; more than so many minutes and seconds are a failure.</summary>
    IEnumerator EndWithin(string limit)
    {
        if (pace == null || !TimeSpan.TryParseExact(limit, @"m\:ss", null, out var most))
            throw new DriveException("needs a step \"reader\" before it and a time such as 7:00");
        var needed = TimeSpan.FromSeconds(pace.Seconds);
        note = $": {needed:m\\:ss}";
        if (needed > most)
            throw new DriveException($"a reader needs {needed:m\\:ss}");
        yield break;
    }

    static IEnumerator AwaitPrologueStep(string name) =>
        Await(() =>
            Enum.TryParse<TutorialStep>(name, out var step) && TutorialManager.IsTutorial(TutorialType.Prologue, step)
                ? null
                : $"the prologue is not at {name}"
        );
}
