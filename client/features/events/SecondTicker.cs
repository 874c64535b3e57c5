namespace KITRA.SceneQuest.UI.Event;

using KITRA.App;

/// <summary>Lets a per-frame watcher work only once in each second of the server's clock.</summary>
public struct SecondTicker
{
    long second;

    public bool Tick()
    {
        var now = GameTimer.Now.Ticks / TimeSpan.TicksPerSecond;
        var isNew = now != second;
        second = now;
        return isNew;
    }
}
