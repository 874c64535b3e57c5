namespace KITRA.Adv;

using VemraUtil.Animation;

/// <summary>The curtain before a story, over a change of place and at the end. Its clip has an event where it is closed.</summary>
public sealed class SwitchCover : BehaviourBase
{
    public required ClipPlayer anm;
    public required AnimationEventFunc relay;

    /// <summary>The time in its clip at which nothing can be seen behind it.</summary>
    public float closedAt;

    public static SwitchCover? Create(Node? template, Node? parent)
    {
        if (parent == null)
            return null;
        var cover = Instantiate(template, parent);
        cover?.SetLayer(parent.Layer);
        return cover?.Get<SwitchCover>();
    }

    /// <summary>Stands closed from the first frame, until it is opened.</summary>
    public void StartClosed()
    {
        if (anm.Current is not { } clip)
            return;
        clip.Time = closedAt;
        clip.Speed = 0;
        clip.Sample();
    }

    /// <summary>Waits until it covers the screen, and holds it there.</summary>
    public IEnumerator WaitClosed()
    {
        var isClosed = false;
        relay.OnEvent = _ => isClosed = true;
        SePlayer.PlaySE(SeId.CurtainClose, false);
        while (!isClosed && anm is { IsPlaying: true })
            yield return null;
        anm.Current?.Speed = 0;
        Node.GetBelow<Particles>()?.Pause();
    }

    /// <summary>Lets it open again, then removes it.</summary>
    public IEnumerator Open()
    {
        var particles = Node.GetBelow<Particles>();
        particles?.Play();
        anm.Current?.Speed = 1;
        SePlayer.PlaySE(SeId.CurtainOpen, false);
        while (anm is { IsPlaying: true } || particles is { IsAlive: true })
            yield return null;
        Node.Destroy();
    }
}
