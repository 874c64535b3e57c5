namespace KITRA.Common.Card;

/// <summary>Plays a card's glow.</summary>
public static class RarityAnimation
{
    public enum CardSize
    {
        S,
        M,
        L,
    }

    /// <summary>Waits until the player is shown, then starts the looping clip.</summary>
    public static IEnumerator Play(ClipPlayer? anim, CardSize cardSize, bool bURPlus)
    {
        while (anim.Exists() && !anim.Node.ActiveInTree)
            yield return null;
        if (!anim.Exists())
            yield break;
        anim.Enabled = true;
        anim.Play(
            (bURPlus, cardSize) switch
            {
                (true, CardSize.S) => "UR+_Loop_S",
                (true, CardSize.M) => "UR+_Loop_M",
                (true, CardSize.L) => "UR+_Loop_L",
                _ => "Nomal_Loop",
            }
        );
    }
}
