namespace KITRA.Debug;

/// <summary>Plays a short film in a loop and tells what the player reports.</summary>
public sealed class GalleryMovie : UIBase
{
    public required MovieView view;
    public required Text caption;

    protected override void OnEnable()
    {
        if (view.Player is not { } player)
            return;
        player.Loop = true;
        player.Events.Clear();
        player.Events.Add(e =>
        {
            caption.Value = e.ToString();
            if (e == MovieEvent.ReadyToPlay)
                player.Play();
        });
        player.Open(Path.Combine(App.Places.Content, "movie", "Opening_English.mp4"));
    }

    protected override void OnDisable() => view.Player?.Close();
}
