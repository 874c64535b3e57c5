namespace KITRA.SceneBattle.Character;

/// <summary>The marks round a dancer's face that tell what is wrong.</summary>
public sealed class DancerStates : Component
{
    public required Node paralysisEffectObj;
    public required Node berserkerEffect;
    public required Node sleepEffect;
    public required Node eyeMask;

    /// <summary>Blackout.</summary>
    public required Node piyoriEffect;

    /// <summary>Confusion.</summary>
    public required Node panicEffect;
    public required Node poisonEffect;

    /// <summary>Sweat, while the other troupe is far ahead.</summary>
    public required Node badEffectObj;

    /// <summary>What flies round the head after a step gone wrong, by the turn's spot type.</summary>
    public List<Node> spot = [];

    /// <summary>Null shows none.</summary>
    public void ShowSpot(int? spotType)
    {
        for (var i = 0; i < spot.Count; i++)
            spot[i].Active = i == spotType;
    }

    public void HideAll()
    {
        foreach (var mark in Node.Children)
            mark.Active = false;
    }
}
