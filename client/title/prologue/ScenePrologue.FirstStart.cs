namespace KITRA.ScenePrologue;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Tutorial;
using VemraUtil.Scene;
using Title = KITRA.SceneTitle.SceneTitle;

// What happens only once: the film and the name entry, while the title's loading goes on behind them.
public sealed partial class ScenePrologue
{
    const string MovieFile = "Prologue.mp4";

    /// <summary>The film has no words of its own.</summary>
    static string SubtitleFile =>
        SaveData.Language == LanguageId.Japanese ? "prologue_jp.srt" : $"prologue_{Language.Of(SaveData.Language).Code}.srt";

    IEnumerator FirstStart()
    {
        RecordStartup(TutorialStep.StartUp_Term);
        Title.IsSetNameNow = true;
        StopSound();
        UI.Fade.In(.5f);
        // A routine of its own: if the film breaks down, the evening goes on without it.
        yield return StartRoutine(PlayMovie());
        RecordStartup(TutorialStep.StartUp_Movie);
        var question = AskName();
        yield return question;
        if (question.Failure() != null)
            yield break;
        Title.IsSetNameNow = false;
        RecordStartup(TutorialStep.StartUp_Name);
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.AdvPrologue, true);
        yield return WaitForTitleLoading();
        RecordStartup(TutorialStep.StartUp_FinishApi);
        SceneManager.StartCoroutineByInstance(KITRA.SceneTitle.OpeningMovieManager.Download());
    }

    static void RecordStartup(TutorialStep step) => TutorialManager.SetTutorialStep(TutorialType.Startup, step, true);

    IEnumerator PlayMovie()
    {
        if (moviePrefab == "" || Templates.Load<FullScreenViewMediaController>(moviePrefab, canvasUI) is not { } viewer)
            yield break;
        yield return viewer.PlayWhole(
            Path.Combine(Places.Content, MovieFile),
            subtitles: Path.Combine(Places.Content, SubtitleFile)
        );
    }

    IEnumerator AskName()
    {
        BackButtonManager.SetBackAction(SceneManager.quitAppli);
        if (AudioClip.Find(Title.Music) is { } music)
            Sound.Manager.PlayBGM(music.Name, music, Sound.BgmFadeType.CrossFade, 1, true);
        var form = Templates.Make(nameEditPrefab, canvasUI);
        yield return Wait.While(() => form.Exists());
        BackButtonManager.DelItemBackAction(SceneManager.quitAppli);
    }

    static IEnumerator WaitForTitleLoading()
    {
        if (Title.coProcessForGameStart is not { } loading)
            yield break;
        LoadingManager.SetSimpleLoading(true, bProgress: true);
        LoadingManager.SetProgressMax(Math.Max(1, Title.LoadingSteps - Title.processForGameStartProgressCount));
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressText(Title.lastSetProgressText);
        yield return loading;
        LoadingManager.SetSimpleLoading(false);
    }
}
