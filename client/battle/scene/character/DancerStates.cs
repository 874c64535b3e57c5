namespace KITRA.SceneBattle.Character;

using Engine;

/// <summary>The marks round a dancer's face that tell what is wrong.</summary>
public sealed class DancerStates : Component
{
    public Node? paralysisEffectObj;
    public Node? berserkerEffect;
    public Node? sleepEffect;
    public Node? eyeMask;

    /// <summary>Blackout.</summary>
    public Node? piyoriEffect;

    /// <summary>Confusion.</summary>
    public Node? panicEffect;
    public Node? poisonEffect;

    /// <summary>Sweat, while the other troupe is far ahead.</summary>
    public Node? badEffectObj;

    /// <summary>Stars after a step gone wrong.</summary>
    public Node? stumble;

    public void HideAll()
    {
        foreach (var mark in Node.Children)
            mark.Active = false;
    }
}
