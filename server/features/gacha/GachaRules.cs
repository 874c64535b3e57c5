namespace GameServer;

/// <summary>What the tables leave open about draws, from the file gacha.json.</summary>
sealed class GachaRules
{
    /// <summary>Hours until a repeating free draw is there again.</summary>
    public double free_hours = 22;

    /// <summary>Draws kept in the history.</summary>
    public int history = 100;
}
