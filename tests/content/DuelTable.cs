namespace Tests.Content;

using Tests.Client;

/// <summary>How the first tries of duels end for players who tap in different ways.</summary>
sealed class DuelTable(RealDuels duels)
{
    /// <summary>How often each way of tapping is tried with each troupe.</summary>
    const int Repeats = 5;

    static readonly Taps[] ways = [Taps.Casual, Taps.Patient, Taps.None];

    sealed record Entry(int Part, double Odds, int Tries, Dictionary<Taps, List<RealDuels.Outcome>> Duels);

    readonly List<Entry> entries = [];

    public static int ChapterOf(int part) => part / 1000 % 10;

    /// <summary>How often each duel was danced until it was won.</summary>
    public IEnumerable<int> Tries => entries.Select(entry => entry.Tries);

    /// <summary>Several players may do so at once.</summary>
    public void Add(int part, Lineup troupe, int tries, int seed)
    {
        var entry = new Entry(
            part,
            duels.Odds(part, troupe),
            tries,
            ways.ToDictionary(
                way => way,
                way => Enumerable.Range(seed * Repeats, Repeats).Select(luck => duels.Dance(part, troupe, luck, way)).ToList()
            )
        );
        lock (entries)
            entries.Add(entry);
    }

    /// <summary>The share of duels won in a chapter.</summary>
    public double Won(Taps way, int chapter) =>
        entries.Where(entry => ChapterOf(entry.Part) == chapter).SelectMany(entry => entry.Duels[way]).Average(Win);

    /// <summary>Of the duels in which the player led at the end, the share that was lost all the same.</summary>
    public double LostByLeaders() =>
        entries
            .SelectMany(entry => entry.Duels.Values)
            .SelectMany(all => all)
            .Where(duel => duel.HasLed)
            .Average(duel => 1 - Win(duel));

    static double Win(RealDuels.Outcome duel) => duel.IsWon ? 1 : 0;

    public override string ToString() =>
        "duel   odds  casual patient untouched  tries  most\n"
        + string.Concat(entries.GroupBy(entry => entry.Part).OrderBy(same => same.Key).Select(Line));

    static string Line(IGrouping<int, Entry> same)
    {
        string Won(Taps way) => $"{same.SelectMany(entry => entry.Duels[way]).Average(Win):0%}";
        return $"{same.Key}  {same.Average(entry => entry.Odds):0.00}  {Won(Taps.Casual), 6} {Won(Taps.Patient), 7} "
            + $"{Won(Taps.None), 9}  {same.Average(entry => entry.Tries), 5:0.0}  {same.Max(entry => entry.Tries), 4}\n";
    }
}
