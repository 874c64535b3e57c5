namespace GameServer;

/// <summary>One run of an event tab: it opens and closes with its event, and its rewards wait a few days longer.</summary>
sealed record MissionSeason(DateTimeOffset Start, DateTimeOffset Close, DateTimeOffset RewardClose)
{
    /// <summary>The share of a run after which the townsfolk have done their part of a co-op mission.</summary>
    const double TownPace = .8;

    /// <summary>The tab's latest run, also when it is over; null for a tab that is always there.</summary>
    public static MissionSeason? Of(Call call, MasterMission.Tab tab)
    {
        var rules = MissionRules.Of(call);
        var events = rules.event_tabs.Find(rule => rule.tab == tab.id)?.events ?? [];
        var latest = call
            .Game.Tables.All<MasterEvent.List>()
            .Where(row => events.Contains(row.id) && Events.HasBegun(call, row))
            .MaxBy(row => Wire.Date(row.start));
        return Wire.Date(latest?.start) is { } start && Wire.Date(latest!.end) is { } end
            ? new(start, end, end.AddDays(rules.reward_days))
            : null;
    }

    /// <summary>The time of a run that the player has touched. One that another run of the tab has followed is over.</summary>
    public static MissionSeason Of(Call call, MasterMission.Tab tab, MissionRun run)
    {
        var start = new DateTimeOffset(run.StartTicks, TimeSpan.Zero);
        return Of(call, tab) is { } latest && latest.Start == start ? latest : new(start, start, start);
    }

    public bool IsOpen(Call call) => Start <= call.Now && call.Now < Close;

    /// <summary>What the townsfolk have added to a co-op mission by now.</summary>
    public long TownShare(Call call, MasterMission.Tab tab)
    {
        var total = MissionRules.Of(call).event_tabs.Find(rule => rule.tab == tab.id)!.town;
        return (long)(total * Math.Clamp((call.Now - Start) / (Close - Start) / TownPace, 0, 1));
    }

    /// <summary>What all players of this server have done for a co-op mission.</summary>
    public long DoneByAll(Call call, MasterMission.Tab tab, int deed) =>
        call.Database.One<long>("SELECT value FROM fact WHERE name = $1", NameOf(tab, deed));

    public void CountForAll(Call call, MasterMission.Tab tab, int deed, int times)
    {
        if (
            tab.mission.Any(mission =>
                mission.mission_type == (int)MissionType.Cooperation && mission.order.Any(order => order.order_type == deed)
            )
        )
            call.Database.Run(
                "INSERT INTO fact VALUES ($1, $2) ON CONFLICT DO UPDATE SET value = value + $2",
                NameOf(tab, deed),
                times
            );
    }

    string NameOf(MasterMission.Tab tab, int deed) => $"together {tab.id} {Start.UtcTicks} {deed}";
}

/// <summary>What the player did and fetched in one run of an event tab.</summary>
sealed class MissionRun
{
    public long StartTicks { get; set; }
    public SortedDictionary<int, long> Done { get; set; } = [];
    public SortedSet<int> Received { get; set; } = [];
    public bool IsViewed { get; set; }
}
