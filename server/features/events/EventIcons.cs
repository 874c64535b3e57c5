namespace GameServer;

/// <summary>The icons of running events on the home screen.</summary>
static class EventIcons
{
    public const int Top = 1,
        Group = 7;
    const int Anniversary = 5;

    /// <summary>An anniversary gathers the event that runs and the two before it.</summary>
    const int GroupSize = 3;

    static bool IsShown(Call call, MasterEvent.List row) =>
        Events.HasTop(row)
            ? Events.IsRunning(call, row.id) || Events.IsClaimTime(call, row) || Events.IsAnnounced(call, row)
            : row.type == Anniversary && Events.IsRunning(call, row.id);

    static DateTimeOffset? CloseOf(Call call, MasterEvent.List row) =>
        !Events.HasTop(row) ? Events.EndOf(call, row)
        : Events.IsAnnounced(call, row) ? Wire.Date(row.next_start) + (Wire.Date(row.end) - Wire.Date(row.start))
        : Events.ClaimEndOf(call, row);

    static IEnumerable<object> GroupOf(Call call, MasterEvent.List row) =>
        row.type != Anniversary
            ? []
            : call
                .Game.Tables.All<MasterEvent.List>()
                .Where(Events.HasTop)
                .OrderByDescending(member => Wire.Date(member.start))
                .Take(GroupSize)
                .Select(member => new { member.id });

    public static object Record(Call call) =>
        Wire.List(
            call.Game.Tables.All<MasterEvent.List>()
                .Where(row => IsShown(call, row))
                .OrderByDescending(row => Events.IsRunning(call, row.id))
                .Select(
                    (row, i) =>
                        new
                        {
                            row.id,
                            sort_no = i + 1,
                            title = Events.TitleOf(call, row.id).For(call),
                            type = Events.HasTop(row) ? Top : Group,
                            target_id = row.id,
                            row.icon,
                            event_group = GroupOf(call, row),
                            is_mission_complete = 0,
                            url = "",
                            launcher_valid = 1,
                            close = Wire.Date(CloseOf(call, row)),
                            is_revival_folder = Revivals.LatestEnd(call, row) != null && !Events.IsAnnounced(call, row) ? 1 : 0,
                        }
                )
                .Concat(Birthdays.Icons(call))
                .Concat(Programme.Icons(call))
                .Concat(Missions.Icons(call))
        );
}

/// <summary>The player's own birthday, with its gacha.</summary>
static class Birthdays
{
    const int BirthdayEvent = 3;

    public static bool IsEvent(Call call, int eventId) => call.Game.Tables.Find<MasterEvent.List>(eventId)?.type == BirthdayEvent;

    /// <summary>It begins and ends with the player's day. Whoever was born on 29 February celebrates on 1 March in other years.</summary>
    public static bool IsToday(Call call)
    {
        var user = call.Player.Get<User>();
        var today = DateTime.UnixEpoch.AddDays(Today.Of(call).Day);
        return user.birth_day_month > 0
            && new DateTime(today.Year, user.birth_day_month, 1).AddDays(user.birth_day_date - 1) == today;
    }

    /// <summary>Growing a card takes half the tokens on the day.</summary>
    public static int GrowthPrice(Call call, int tokens) => IsToday(call) ? tokens / 2 : tokens;

    /// <summary>The icon on home that leads to the party again.</summary>
    public static IEnumerable<object> Icons(Call call) =>
        from row in call.Game.Tables.All<MasterEvent.List>()
        where row.type == BirthdayEvent && IsToday(call)
        select new
        {
            row.id,
            sort_no = 0,
            title = Events.TitleOf(call, row.id).For(call),
            type = EventIcons.Top,
            target_id = row.id,
            row.icon,
            event_group = Array.Empty<object>(),
            is_mission_complete = 0,
            url = "",
            launcher_valid = 0,
            close = Wire.Date(Today.Of(call).End),
            is_revival_folder = 0,
        };

    public static object Record(Call call)
    {
        var row = call.Game.Tables.All<MasterEvent.List>().Find(row => row.type == BirthdayEvent);
        if (row == null || !IsToday(call))
            return new { id = 0 };
        Gachas.RenewBirthday(call);
        var gacha = call.Game.Tables.All<GachaMaster>().Find(gacha => gacha.event_id == row.id);
        return new
        {
            row.id,
            is_view = call.Player.Get<Events>().UrlViewed.Contains(row.id) ? 1 : 0,
            gacha_id = gacha?.gacha_id ?? 0,
            gacha_count = gacha == null ? 0 : call.Player.Get<Gachas>().ByGacha.GetValueOrDefault(gacha.gacha_id),
            gacha_max = gacha?.mode.Max(mode => mode.max_count) ?? 0,
            close = Wire.Date(Today.Of(call).End),
        };
    }
}
