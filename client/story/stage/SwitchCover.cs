using System.Collections;
using Engine;
using KITRA.Util.Sound;
using VemraUtil.Animation;

namespace KITRA.Adv;

/// <summary>The curtain that closes over a change of place and at the end of a story. Its clip has an event where it is closed.</summary>
public sealed class SwitchCover : BehaviourBase
{
    public ClipPlayer? anm;
    public AnimationEventFunc? relay;

    public static SwitchCover? Create(Node? template, Node? parent)
    {
        if (parent == null)
            return null;
        var cover = Instantiate(template, parent);
        cover?.SetLayer(parent.Layer);
        return cover?.Get<SwitchCover>();
    }

    /// <summary>Waits until it covers the screen, and holds it there.</summary>
    public IEnumerator WaitClosed()
    {
        var isClosed = false;
        relay?.OnEvent = _ => isClosed = true;
        SePlayer.PlaySE(SeId.CurtainClose, false);
        while (!isClosed && anm is { IsPlaying: true })
            yield return null;
        anm?.Current?.Speed = 0;
        Node.GetBelow<Particles>()?.Pause();
    }

    /// <summary>Lets it open again, then removes it.</summary>
    public IEnumerator Open()
    {
        var particles = Node.GetBelow<Particles>();
        particles?.Play();
        anm?.Current?.Speed = 1;
        SePlayer.PlaySE(SeId.CurtainOpen, false);
        while (anm is { IsPlaying: true } || particles is { IsAlive: true })
            yield return null;
        Node.Destroy();
    }
}
