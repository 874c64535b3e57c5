namespace KITRA.SceneJOBS.UI;

using System.Collections;
using Engine;
using VemraUtil;

/// <summary>Input while something of the jobs app plays.</summary>
static class JobsInput
{
    const float HurriedSpeed = 5;

    /// <summary>Holds taps and the back key together: the key would else close the app and leave input off.</summary>
    public static bool IsHeld
    {
        set
        {
            EventSystemInstance.Enabled = !value;
            BackButtonManager.BackStop = value;
        }
    }

    /// <summary>The screen was pressed in this frame; this is seen while input is held, too.</summary>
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
