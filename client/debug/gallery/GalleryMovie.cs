namespace KITRA.Debug;

using Engine;

/// <summary>Plays a short film in a loop and tells what the player reports.</summary>
public sealed class GalleryMovie : UIBase
{
    public MovieView? view;
    public MediaPlayer? player;
    public Text? caption;

    protected override void OnEnable()
    {
        if (!view.Exists() || !player.Exists()) return;
        view.Player = player;
        player.Loop = true;
        player.Events.Clear();
        player.Events.Add(e => SetText(caption, e.ToString() ?? ""));
        player.Open(Path.Combine(App.Places.Content, "movie", "Opening_English.mp4"));
        player.Play();
    }

    protected override void OnDisable() { if (player.Exists()) player.Close(); }
}
