namespace KITRA.SceneBattle;

/// <summary>What a full skill ring says to the player.</summary>
public enum RingCall
{
    /// <summary>The skill is worth more later.</summary>
    Save,
    Tap,

    /// <summary>Our side leads in the exchange, which is open for a further skill.</summary>
    Join,

    /// <summary>This skill alone beats the rivals'.</summary>
    Answer,

    /// <summary>Only the two skills that say so beat the rivals' together.</summary>
    Both,

    /// <summary>It takes the skills of all three.</summary>
    All,
}
