namespace GameServer;

/// <summary>The icons of running events on the home screen.</summary>
static class EventIcons
{
    /// <summary>An anniversary gathers the event that runs and the two before it.</summary>
    const int GroupSize = 3;

    static bool IsAnniversary(MasterEvent.List row) => row.type == (int)EventType.EventGroup;

    static bool IsShown(Call call, MasterEvent.List row) =>
        Events.HasTop(row)
            ? Events.IsRunning(call, row.id) || Events.IsClaimTime(call, row) || Events.IsAnnounced(call, row)
            : IsAnniversary(row) && Events.IsRunning(call, row.id);

    static DateTimeOffset? CloseOf(Call call, MasterEvent.List row) =>
        !Events.HasTop(row) ? Events.EndOf(call, row)
        : Events.IsAnnounced(call, row) ? Wire.Date(row.next_start) + (Wire.Date(row.end) - Wire.Date(row.start))
        : Events.ClaimEndOf(call, row);

    static IEnumerable<EventIcon.List.EventGroup> GroupOf(Call call, MasterEvent.List row) =>
        !IsAnniversary(row)
            ? []
            : call
                .Game.Tables.All<MasterEvent.List>()
                .Where(member => Events.HasTop(member) && Events.HasBegun(call, member))
                .OrderByDescending(member => Wire.Date(member.start))
                .Take(GroupSize)
                .Select(member => new EventIcon.List.EventGroup { id = member.id });

    public static EventIcon Record(Call call) =>
        new()
        {
            list =
            [
                .. call
                    .Game.Tables.All<MasterEvent.List>()
                    .Where(row => IsShown(call, row))
                    .OrderByDescending(row => Events.IsRunning(call, row.id))
                    .Select((row, i) => Row(call, row, i + 1)),
                .. Birthdays.Icons(call),
                .. Programme.Icons(call),
                .. Missions.Icons(call),
            ],
        };

    static EventIcon.List Row(Call call, MasterEvent.List row, int place) =>
        new()
        {
            id = row.id,
            sort_no = place,
            title = Events.TitleOf(call, row.id).For(call),
            type = (int)(Events.HasTop(row) ? EventIconType.EventTop : EventIconType.EventGroup),
            target_id = row.id,
            icon = row.icon,
            event_group = [.. GroupOf(call, row)],
            launcher_valid = 1,
            close = Wire.Date(CloseOf(call, row)),
            is_revival_folder = Revivals.LatestEnd(call, row) != null && !Events.IsAnnounced(call, row) ? 1 : 0,
        };
}

/// <summary>The player's own birthday, with its gacha.</summary>
static class Birthdays
{
    const int BirthdayEvent = (int)EventType.BirthDay;

    public static bool IsEvent(Call call, int eventId) => call.Game.Tables.Find<MasterEvent.List>(eventId)?.type == BirthdayEvent;

    /// <summary>The party ends at midnight, as the greetings at home do.</summary>
    public static DateTimeOffset EndOfParty(Call call) => Today.Of(call).MidnightAfter(call.Now);

    /// <summary>It keeps to the date on the player's own clock. Whoever was born on 29 February celebrates on 1 March in other years.</summary>
    public static bool IsToday(Call call)
    {
        var user = call.Player.Get<User>();
        var today = Today.Of(call).DateOf(call.Now);
        return user.birth_day_month > 0
            && new DateTime(today.Year, user.birth_day_month, 1).AddDays(user.birth_day_date - 1) == today;
    }

    /// <summary>Growing a card takes half the tokens on the day.</summary>
    public static int GrowthPrice(Call call, int tokens) => IsToday(call) ? tokens / 2 : tokens;

    /// <summary>The icon on home that leads to the party again.</summary>
    public static IEnumerable<EventIcon.List> Icons(Call call) =>
        from row in call.Game.Tables.All<MasterEvent.List>()
        where row.type == BirthdayEvent && IsToday(call)
        select new EventIcon.List
        {
            id = row.id,
            title = Events.TitleOf(call, row.id).For(call),
            type = (int)EventIconType.EventTop,
            target_id = row.id,
            icon = row.icon,
            close = Wire.Date(EndOfParty(call)),
        };

    public static EventBirthDay Record(Call call)
    {
        var row = call.Game.Tables.All<MasterEvent.List>().Find(row => row.type == BirthdayEvent);
        if (row == null || !IsToday(call))
            return new();
        Gachas.RenewBirthday(call);
        var gacha = call.Game.Tables.All<MasterGacha.List>().Find(gacha => gacha.event_id == row.id);
        return new()
        {
            id = row.id,
            is_view = call.Player.Get<Events>().UrlViewed.Contains(row.id) ? 1 : 0,
            gacha_id = gacha?.gacha_id ?? 0,
            gacha_count = gacha == null ? 0 : call.Player.Get<Gachas>().ByGacha.GetValueOrDefault(gacha.gacha_id),
            gacha_max = gacha?.mode.Max(mode => mode.max_count) ?? 0,
            close = Wire.Date(EndOfParty(call)),
        };
    }
}
