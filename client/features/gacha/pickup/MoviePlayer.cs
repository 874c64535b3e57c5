namespace KITRA.Modal.Pickup;

using KITRA.Common.Card;
using MovieStatus = VemraUtil.MoviePlayer.MovieStatus;

/// <summary>Plays a card's movie in a silent loop. One that fails leaves the placeholder, without a word.</summary>
public sealed class MoviePlayer : UIBase
{
    public required MovieView displayUGUI;

    readonly VemraUtil.MoviePlayer player = new();

    public void LoadAndPlay(int cardId)
    {
        Cancel();
        StartRoutine(CardMovieLoader.Load(Prepare, cardId, bNoError: true));
    }

    public void Cancel()
    {
        StopAllRoutines();
        displayUGUI.Node.Active = false;
        player.Dispose();
    }

    IEnumerator Prepare(string path, Action<MovieStatus> onPrepared, string filePath)
    {
        player.Init(Node);
        yield return player.Prepare(path, "", filePath);
        if (player is { Status: MovieStatus.FinishPrepare, MediaPlayer: { } media })
        {
            media.Loop = true;
            media.Mute = true;
            yield return player.Play(null, displayUGUI, false);
        }
        onPrepared(player.Status);
    }

    protected override void OnDisable() => player.Dispose();
}
