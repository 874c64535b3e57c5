namespace KITRA.SceneContacts;

/// <summary>Plays a clip that the player may cut short.</summary>
static class TapToSkip
{
    public static IEnumerator Play(ClipPlayer player, string clip)
    {
        player.Play(clip);
        yield return Wait.While(() => player.Exists() && player.IsPlaying && !Input.IsPressed());
    }
}
