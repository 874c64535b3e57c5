namespace Tests.Client;

/// <summary>How somebody plays a duel: the share of hearts caught in percent, and what becomes of full rings.</summary>
sealed record Taps(int Hearts, bool UsesSkills = true, bool KeepsSkills = false)
{
    public static readonly Taps None = new(0, UsesSkills: false);

    /// <summary>Taps each full ring after a moment.</summary>
    public static readonly Taps Casual = new(85);

    /// <summary>Taps a ring when it calls.</summary>
    public static readonly Taps Patient = new(85, KeepsSkills: true);
}
