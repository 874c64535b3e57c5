namespace KITRA.SceneBattle;

/// <summary>What a full skill ring says to the player.</summary>
public enum RingCall
{
    /// <summary>The skill is worth more later, or the rivals only wait to beat it.</summary>
    Save,

    /// <summary>The same, for two or more: the rivals are about to use theirs or just do, or the duel is about to end.</summary>
    Ready,
    Tap,

    /// <summary>Our side leads in the exchange, which is open for a further skill.</summary>
    Join,

    /// <summary>This skill alone beats the rivals'.</summary>
    Answer,

    /// <summary>Two skills are worth using together now. Against the rivals' it takes just the two that say so.</summary>
    Both,

    /// <summary>The same with all three.</summary>
    All,
}
