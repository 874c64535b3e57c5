namespace KITRA.SceneJOBS.UI;

/// <summary>Clips that a tap hurries, also while input is held.</summary>
static class JobsInput
{
    const float HurriedSpeed = 5;

    /// <summary>The screen was pressed in this frame.</summary>
    public static bool WasPressed => Input.Touches is [{ Phase: TouchPhase.Began }, ..];

    /// <summary>Plays a clip from its start and waits for its end; a tap hurries it.</summary>
    public static IEnumerator Play(ClipPlayer? player, string? clip = null)
    {
        if (!player.Exists())
            yield break;
        player.Stop();
        player.Play(clip);
        if (player.Current is not { } state)
            yield break;
        state.Speed = 1;
        while (player.Current == state)
        {
            yield return null;
            if (WasPressed)
                state.Speed = HurriedSpeed;
        }
    }
}
