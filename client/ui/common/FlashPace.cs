namespace KITRA.Common;

/// <summary>Keeps flashes of the whole screen apart: more than three in a second can cause seizures.</summary>
public sealed class FlashPace
{
    const double Apart = .4;

    double last = -Apart;

    /// <summary>Waits until the next flash may come. It begins then.</summary>
    public IEnumerator Await()
    {
        while (Clock.Time < last + Apart)
            yield return null;
        last = Clock.Time;
    }
}
