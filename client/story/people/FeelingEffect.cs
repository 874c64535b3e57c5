namespace KITRA.Adv;

/// <summary>An emotion mark; it removes itself when it has played.</summary>
public sealed class FeelingEffect : BehaviourBase
{
    public Node?[] goFeelings = [];

    ClipPlayer? anm;
    Particles? particles;

    public void Set(FeelingType type)
    {
        for (var i = 0; i < goFeelings.Length; i++)
            SetActive(goFeelings[i], i == (int)type);
        var shown = goFeelings.ElementAtOrDefault((int)type);
        anm = shown?.GetBelow<ClipPlayer>();
        particles = shown?.GetBelow<Particles>();
    }

    protected override void OnFrame()
    {
        if (anm is not { IsPlaying: true } && particles is not { IsAlive: true })
            Node.Destroy();
    }
}
