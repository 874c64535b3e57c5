namespace KITRA.SceneWeekQuest.Game;

using KITRA.App;
using WeekQuest = KITRA.Network.Response.WeekQuestMap.Week.Location.WeekQuest;

/// <summary>How many spells an order has, and how many circles there are to choose from.</summary>
public sealed record DifficultyData(int tapSpellNum, int maxCircleSpellNum);

/// <summary>The state of one game: up to three rounds, each an order of spells to cast against the clock.</summary>
public sealed class MinigameData(int difficultyType, WeekQuest weekQuest)
{
    public const float ChallengeTime = 10;
    public const int MaxChallengeCount = 3;
    const int SpellKinds = 6;

    public DifficultyData DifficultyData { get; } =
        (DifficultyType)difficultyType switch
        {
            DifficultyType.Normal => new(5, 5),
            DifficultyType.Hard => new(5, 6),
            _ => new(3, 3),
        };

    public WeekQuest WeekQuest => weekQuest;
    public int MaxLife => weekQuest.max_life;
    public int CurrentLife { get; set; } = weekQuest.max_life;

    /// <summary>Rounds that are won.</summary>
    public int CurrentChallengeCount { get; set; }
    public float CurrentChallengeRemainingTime { get; set; }

    /// <summary>Index in <see cref="SpellOrders"/> of the next spell to cast.</summary>
    public int CurrentSpellOrder { get; set; }
    public int[] SpellOrders { get; private set; } = [];
    public int[] CircleSpells { get; private set; } = [];
    public bool IsPause { get; set; }
    public bool IsGiveup { get; set; }

    /// <summary>The opening has been played.</summary>
    public bool IsStarted { get; set; }

    public void InitChallenge()
    {
        var spells = Shuffle(Enumerable.Range(0, SpellKinds));
        SpellOrders = spells[..DifficultyData.tapSpellNum];
        CircleSpells = Shuffle(spells[..DifficultyData.maxCircleSpellNum]);
        CurrentChallengeRemainingTime = ChallengeTime;
        CurrentSpellOrder = 0;
    }

    static int[] Shuffle(IEnumerable<int> spells) => [.. spells.OrderBy(_ => Luck.Range(0f, 1f))];
}
