namespace KITRA.SceneBattle.UI;

/// <summary>How the result's panels use the default clip of a player.</summary>
static class ResultClips
{
    public static void Replay(this ClipPlayer player)
    {
        player.Stop();
        player.Play();
    }

    /// <summary>Shows the clip's last frame, without its events.</summary>
    public static void JumpToEnd(this ClipPlayer player)
    {
        player.Stop();
        if (player[0] is not { } clip)
            return;
        clip.Time = clip.Length;
        player.Play();
    }
}
