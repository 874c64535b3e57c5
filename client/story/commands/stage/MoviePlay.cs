namespace KITRA.Adv.Commands;

using KITRA.Tutorial;

/// <summary>Plays a movie of the content server.</summary>
public sealed class MoviePlay : Base
{
    string file = "";

    public override void SetCommand(Command cmd) => file = ArgNext(cmd);

    public override IEnumerator Exec() =>
        main.PlayMovie(
            $"{ServerConfig.AssetUrl}movie/{file}",
            file,
            canSkip: TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.AdvPrologue)
        );
}
