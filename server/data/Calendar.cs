using System.Text.Json.Nodes;

namespace GameServer;

/// <summary>The table of events holds one round of them, "round_days" long, which repeats for ever in both directions; a row marked "yearly" comes round once a year.</summary>
static class Calendar
{
    /// <summary>
    /// Dates each event by its latest start, so that one runs and all others are past. Returns when the next one starts;
    /// null for a table that does not repeat.
    /// </summary>
    public static DateTimeOffset? Turn(JsonObject table, DateTimeOffset now)
    {
        if (!table.Remove("round_days", out var length) || length!.GetValue<int>() is not (> 0 and var days))
            return null;
        DateTimeOffset? next = null;
        foreach (var row in table["list"]!.AsArray())
        {
            if (Wire.Date((string?)row!["start"]) is not { } first)
                continue;
            var isYearly = row.AsObject().Remove("yearly");
            var start = isYearly
                ? LatestAnniversary(first, now)
                : first.AddDays(Math.Floor((now - first).TotalDays / days) * days);
            row["start"] = Wire.Date(start);
            row["end"] = Wire.Date(Wire.Date((string?)row["end"]) + (start - first));
            var again = isYearly ? start.AddYears(1) : start.AddDays(days);
            row["next_start"] = Wire.Date(again);
            if (next == null || again < next)
                next = again;
        }
        return next;
    }

    public static DateTimeOffset LatestAnniversary(DateTimeOffset first, DateTimeOffset now)
    {
        var thisYear = first.AddYears(now.Year - first.Year);
        return thisYear <= now ? thisYear : thisYear.AddYears(-1);
    }
}
