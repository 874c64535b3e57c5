namespace Pack.Tables;

/// <summary>
/// How the lanterns of a map follow one another and where they hang: from left to right, and the ways of a fork above each other.
/// They go by their numbers.
/// </summary>
sealed class MapLayout
{
    /// <summary>The signs to the neighbouring chapters, at either end.</summary>
    public const int SignBack = 98,
        SignOn = 99;

    /// <summary>
    /// The heights of the ways, and how far their lanterns keep to the left, which leaves room for the signposts. The lower one
    /// keeps farther: the player's mark above it would else hide the stars of the upper one.
    /// </summary>
    static readonly (float Left, float Y)[] ways = [(50, 270), (120, 482)];

    /// <summary>The height at which ways part and meet: from here no rope runs behind the lantern of another way.</summary>
    const float Between = 395;

    readonly Dictionary<int, int[]> before = [];
    readonly int lanterns;

    /// <param name="after">For each lantern those that it follows; null: the one before it in this list.</param>
    public MapLayout(List<int[]?> after, bool hasSignBack, bool hasSignOn)
    {
        lanterns = after.Count;
        if (hasSignBack)
            before[SignBack] = [];
        for (var no = 1; no <= lanterns; no++)
            before[no] = after[no - 1] ?? (no > 1 ? [no - 1] : [.. before.Keys]);
        if (hasSignOn)
            before[SignOn] = [lanterns];
    }

    public int[] Before(int no) => before[no];

    List<int> FollowersOf(int no) => [.. before.Where(other => other.Value.Contains(no)).Select(other => other.Key).Order()];

    /// <summary>The way parts before this lantern: the player chooses between it and another.</summary>
    public bool IsChoice(int no) => before[no] is [var last] && FollowersOf(last).Count > 1;

    /// <summary>What keeps a player from getting on, or the map from being drawn.</summary>
    public string? Fault()
    {
        for (var no = 1; no <= lanterns; no++)
        {
            if (no > 1 && !Array.TrueForAll(before[no], last => last > 0 && last < no))
                return $"lantern {no} follows one that does not hang before it";
            var followers = FollowersOf(no).Count;
            if (followers == 0 && no < lanterns)
                return $"lantern {no} leads nowhere: none follows it";
            if (followers > ways.Length)
                return $"{followers} ways begin at lantern {no}, and there is room for {ways.Length}";
        }
        return null;
    }

    /// <param name="designed">Where lanterns look well, from one end of a map to the other: those that all players pass take the nearest height.</param>
    public (float X, float Y) PlaceOf(int no, (float X, float Y)[] designed)
    {
        // The lanterns of a shorter way hang in the middle of the longer one beside it.
        var longest = Math.Max(1, before.Keys.Max(StepsFromStart));
        var share = (StepsFromStart(no) + longest - StepsToEnd(no)) / 2f / longest;
        var x = MathF.Round(float.Lerp(designed[0].X, designed[^1].X, share));
        if (WayOf(no) is { } way)
            return (x - ways[way].Left, ways[way].Y);
        var isAtFork = before[no].Length > 1 || FollowersOf(no).Count > 1;
        return (x, isAtFork ? Between : designed[(int)MathF.Round(share * (designed.Length - 1))].Y);
    }

    /// <summary>Counted from above; null for what all players pass.</summary>
    int? WayOf(int no)
    {
        if (before[no] is not [var last])
            return null;
        return IsChoice(no) ? FollowersOf(last).IndexOf(no) : WayOf(last);
    }

    int StepsFromStart(int no) => before[no].Select(last => StepsFromStart(last) + 1).DefaultIfEmpty().Max();

    int StepsToEnd(int no) => FollowersOf(no).Select(next => StepsToEnd(next) + 1).DefaultIfEmpty().Max();
}
