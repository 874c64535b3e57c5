namespace GameServer;

using System.Text.Json;
using System.Text.Json.Nodes;

/// <summary>
/// When events run. They follow one another in a round that repeats for ever; the table names every round that there has been,
/// so that a new one leaves the dates before it as they were. A row marked "yearly" comes round once a year instead.
/// </summary>
static class Calendar
{
    static readonly TimeSpan moment = TimeSpan.FromSeconds(1);

    /// <summary>Events in their order, so many days each, from the first day on until the next round begins.</summary>
    sealed class Round
    {
        public DateTimeOffset from;
        public int days;
        public int[] events = [];

        /// <summary>The event's last start up to then, as if this round had neither beginning nor end.</summary>
        public DateTimeOffset Latest(int id, DateTimeOffset by)
        {
            var first = from.AddDays(Array.IndexOf(events, id) * days);
            return first.AddDays(Math.Floor((by - first).TotalDays / Length) * Length);
        }

        public DateTimeOffset Next(int id, DateTimeOffset after) => Latest(id, after.AddDays(Length));

        int Length => events.Length * days;
    }

    /// <summary>
    /// Dates each event by its latest start, so that one runs and all others are past; one that has never run yet by its first.
    /// Returns when the next one starts; null for a table that does not repeat.
    /// </summary>
    public static DateTimeOffset? Turn(JsonObject table, DateTimeOffset now)
    {
        if (!table.Remove("rounds", out var list))
            return null;
        var rounds = list.Deserialize<Round[]>(Wire.Json)!;
        DateTimeOffset? next = null;
        foreach (var row in table["list"]!.AsArray())
        {
            var (start, end, again) = row!.AsObject().Remove("yearly")
                ? Yearly(row, now)
                : InRounds(rounds, (int)row["id"]!, now);
            row["start"] = Wire.Date(start);
            row["end"] = Wire.Date(end);
            row["next_start"] = Wire.Date(again);
            if (
                row.AsObject().Remove("birthday", out var birthday)
                && !IsParty(Wire.Date((string?)birthday)!.Value, start, end, now)
            )
                row["type"] = (int)EventType.Normal;
            if (next == null || again < next)
                next = again;
        }
        return next;
    }

    /// <summary>A person's birthday is kept only in a run that it falls into, and not in re-runs of that.</summary>
    static bool IsParty(DateTimeOffset birthday, DateTimeOffset? start, DateTimeOffset? end, DateTimeOffset now) =>
        now < end && LatestAnniversary(birthday, end.Value) >= start;

    static (DateTimeOffset? Start, DateTimeOffset? End, DateTimeOffset? Next) Yearly(JsonNode row, DateTimeOffset now)
    {
        var first = Wire.Date((string?)row["start"])!.Value;
        var start = LatestAnniversary(first, now);
        return (start, start + (Wire.Date((string?)row["end"]) - first), start.AddYears(1));
    }

    static (DateTimeOffset? Start, DateTimeOffset? End, DateTimeOffset? Next) InRounds(Round[] rounds, int id, DateTimeOffset now)
    {
        DateTimeOffset? start = null,
            next = null;
        var days = 0;
        foreach (var (no, round) in rounds.Index().Where(round => round.Item.events.Contains(id)))
        {
            var begin = no == 0 ? DateTimeOffset.MinValue : round.from;
            var end = no + 1 < rounds.Length ? rounds[no + 1].from : DateTimeOffset.MaxValue;
            var latest = round.Latest(id, now < end ? now : end - moment);
            if (latest >= begin)
                (start, days) = (latest, round.days);
            var again = round.Next(id, now < begin ? begin - moment : now);
            if (again < end)
                next ??= again;
        }
        days = days > 0 ? days : rounds[^1].days;
        start ??= next;
        return (start, start?.AddDays(days), next);
    }

    public static DateTimeOffset LatestAnniversary(DateTimeOffset first, DateTimeOffset now)
    {
        var thisYear = first.AddYears(now.Year - first.Year);
        return thisYear <= now ? thisYear : thisYear.AddYears(-1);
    }
}
