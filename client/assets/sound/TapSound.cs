namespace KITRA.Util.Sound;

using Manager = global::Sound.Manager;

/// <summary>Sees to it that no tap is silent: what has no sound of its own gets a common one.</summary>
public static class TapSound
{
    /// <summary>Some sounds follow a moment after the tap.</summary>
    const int LatestFrames = 3;

    public static void Connect() => Control.Tapped += static e => Ensure(SeId.Select, e.PressTime);

    /// <summary>Plays this unless the present tap or key is heard by another sound.</summary>
    public static void Ensure(SeId sound) => Ensure(sound, Clock.RealTime);

    static void Ensure(SeId sound, double since) => Manager.StartCoroutineByInstance(Follow(sound, since));

    static IEnumerator Follow(SeId sound, double since)
    {
        for (var i = 0; i < LatestFrames; i++)
            yield return null;
        if (Manager.LastRequest < since)
            SePlayer.PlaySE(sound, false);
    }
}
