namespace GameServer;

/// <summary>What home offers beside its apps, from the file home.json. Times are the player's own.</summary>
sealed class ProgrammeRules
{
    public Words last_day = new(),
        last_day_of_missions = new();
    public List<Icon> icons = [];
    public List<Announcement> announcements = [];
    public List<Promotion> promotions = [];

    /// <summary>Something that comes round on some days of the week.</summary>
    public abstract class Weekly
    {
        /// <summary>0 is Sunday; none means every day.</summary>
        public List<int> weekdays = [];

        public bool IsOn(int weekday) => weekdays.Count == 0 || weekdays.Contains(weekday);
    }

    public sealed class Icon : Weekly
    {
        public int id;
        public EventIconType type;
        public int target_id;
        public string icon = "",
            url = "";
        public Words title = new();
    }

    /// <summary>A notice that is due at an hour of its days, and is kept for some hours.</summary>
    public sealed class Announcement : Weekly
    {
        public int id,
            hour,
            hours_kept,
            grouping_no,
            target_type,
            target_id;
        public Words title = new(),
            message = new();
    }

    /// <summary>A movie or a story that plays once on arrival.</summary>
    public sealed class Promotion : Weekly
    {
        public int scenario_id,
            movie_id,
            movie_start_msec,
            movie_end_msec;

        /// <summary>Only during this event.</summary>
        public int event_id;

        /// <summary>It plays when that event's icon is tapped, and not on arrival.</summary>
        public int is_icon_valid;
    }
}

/// <summary>Rewards of something that has ended, until when they can be claimed, and where.</summary>
/// <param name="No">Tells it apart from others of its kind.</param>
sealed record LastClaim(int No, Words Title, DateTimeOffset End, AccessType Target, int TargetId);

/// <summary>The icons, planned notices and promotions of the home data.</summary>
static class Programme
{
    /// <summary>Icons that belong to no event are numbered beyond the events.</summary>
    const int SaleIconIds = 8000,
        RerunIconIds = 7000;

    /// <summary>An announcement's id is its day times this, plus its rule's id.</summary>
    const int IdsPerDay = 100;

    /// <summary>The notices of events, and those of event missions, are numbered beyond the announcements of the file.</summary>
    const int EventNoticeIds = 50,
        MissionNoticeIds = 75;

    const int DaysKept = 7;

    /// <summary>When home looks different next: the client then waits for new data before it opens popups and builds its icons.</summary>
    public static DateTimeOffset? NextChange(Call call) =>
        call
            .Game.Tables.All<MasterEvent.List>()
            .SelectMany(row => new[] { Wire.Date(row.start), Wire.Date(row.end) })
            .Where(time => time > call.Now)
            .Append(Today.Of(call).End)
            .Append(Today.Of(call).MidnightAfter(call.Now))
            .Min();

    static ProgrammeRules Rules(Call call) => call.Game.Rules.Get<ProgrammeRules>("home");

    /// <summary>The icons that follow those of the events: sales, the rows of the file, and boards that run again.</summary>
    public static IEnumerable<EventIcon.List> Icons(Call call)
    {
        var today = Today.Of(call);
        foreach (
            var sale in call
                .Game.Tables.All<MasterSale.List>()
                .Where(sale => sale.sale_type == (int)SaleType.Normal && Sales.Runs(call, sale.sale_id))
        )
            yield return Icon(
                SaleIconIds + sale.sale_id,
                100,
                EventIconType.Sale,
                sale.sale_id,
                sale.sale_code,
                Sales.TitleOf(call, sale),
                "",
                Sales.EndOf(call, sale)
            );
        foreach (var (index, row) in Rules(call).icons.Index())
            if (row.IsOn(today.Weekday) && (row.type != EventIconType.Popup || Popups.IsShown(call, row.target_id)))
                yield return Icon(
                    row.id,
                    200 + index,
                    row.type,
                    row.target_id,
                    row.icon,
                    row.title.For(call),
                    Pages.Address(call, row.url),
                    null
                );
        foreach (
            var board in call
                .Game.Tables.All<MasterGacha.List>()
                .Where(board => board.gacha_type == (int)GachaType.EventRepeat && Gachas.IsShown(call, board))
        )
            yield return Icon(
                RerunIconIds + board.gacha_id,
                300,
                EventIconType.Gacha,
                board.gacha_id,
                "fortune_board",
                "",
                "",
                null
            );
    }

    static EventIcon.List Icon(
        int id,
        int sort_no,
        EventIconType type,
        int target_id,
        string icon,
        string title,
        string url,
        DateTimeOffset? close
    ) =>
        new()
        {
            id = id,
            sort_no = sort_no,
            title = title,
            type = (int)type,
            target_id = target_id,
            icon = icon,
            url = url,
            close = Wire.Date(close),
        };

    /// <summary>Those that are still kept, and those of today and tomorrow, which the client shows when their time comes.</summary>
    public static ToastSchedule Announcements(Call call) =>
        new()
        {
            list =
            [
                .. from planned in Planned(call, -DaysKept, DaysKept + 2)
                let row = planned.Row
                let limit = planned.Due.AddHours(row.hours_kept)
                where limit > call.Now
                select new ToastSchedule.List
                {
                    id = planned.Day * IdsPerDay + row.id,
                    title = row.title.For(call),
                    message = row.message.For(call),
                    grouping_no = row.grouping_no,
                    notice_time = Wire.Date(planned.Due),
                    limit_time = Wire.Date(limit),
                    target_type = row.target_type,
                    target_id = row.target_id,
                },
                .. LastDayNotices(call),
            ],
        };

    /// <summary>Says on the last day that rewards wait to be claimed; planned a day ahead, as the client may not ask again until then.</summary>
    static IEnumerable<ToastSchedule.List> LastDayNotices(Call call) =>
        from claim in Events.Unclaimed(call).Concat(Missions.Unclaimed(call))
        where claim.End < call.Now.AddDays(2)
        let isMission = claim.Target == AccessType.Mission
        select new ToastSchedule.List
        {
            id =
                (int)(claim.End - DateTimeOffset.UnixEpoch).TotalDays * IdsPerDay
                + (isMission ? MissionNoticeIds : EventNoticeIds)
                + claim.No,
            title = claim.Title.For(call),
            // The notice of an event bears its title, that of a mission only the app's name.
            message = (isMission ? Rules(call).last_day_of_missions : Rules(call).last_day)
                .For(call)
                .Replace("{name}", claim.Title.For(call)),
            notice_time = Wire.Date(claim.End.AddDays(-1)),
            limit_time = Wire.Date(claim.End),
            target_type = (int)claim.Target,
            target_id = claim.TargetId,
        };

    /// <summary>The announcements of some game days with their times; the first day is counted from today.</summary>
    public static IEnumerable<(ProgrammeRules.Announcement Row, int Day, DateTimeOffset Due)> Planned(
        Call call,
        int first,
        int days
    )
    {
        var today = Today.Of(call);
        var midnight = today.End.AddHours(-Today.BorderHour).AddDays(-1);
        return from day in Enumerable.Range(first, days)
            from row in Rules(call).announcements
            where row.IsOn((today.Weekday + day % 7 + 7) % 7)
            select (row, today.Day + day, midnight.AddDays(day).AddHours(row.hour));
    }

    /// <summary>The opening scenes of these events count as read.</summary>
    public static void KnowOpenings(Call call, IEnumerable<int> events)
    {
        foreach (var row in Rules(call).promotions.Where(row => row.scenario_id > 0 && events.Contains(row.event_id)))
            call.Player.Get<Stories>().Touch(row.scenario_id).clear = true;
    }

    /// <summary>The opening scene of an event, or 0 for a player to whom it is not new.</summary>
    public static int UnseenOpening(Call call, int eventId) =>
        Rules(call).promotions.Find(row => row.event_id == eventId && row.scenario_id > 0 && !IsSeen(call, row))?.scenario_id
        ?? 0;

    /// <summary>
    /// Home plays them on arrival from the second evening on, once chapter 1 is over. Before that, and in a re-run, an event's
    /// opening plays for those who go there.
    /// </summary>
    public static PromotionTalk Promotions(Call call)
    {
        var playOnArrival = Days.Played(call) > 1 && QuestMap.HasSecretMap(call);
        return new()
        {
            list =
            [
                .. from row in Rules(call).promotions
                where (playOnArrival || row.event_id > 0) && row.IsOn(Today.Of(call).Weekday)
                where row.event_id == 0 || Events.IsRunning(call, row.event_id)
                select new PromotionTalk.List
                {
                    scenario_id = row.scenario_id,
                    movie_id = row.movie_id,
                    movie_start_msec = row.movie_start_msec,
                    movie_end_msec = row.movie_end_msec,
                    is_icon_valid = playOnArrival && !Revivals.IsRunning(call, row.event_id) ? row.is_icon_valid : 1,
                    event_id = row.event_id,
                    is_view = IsSeen(call, row) ? 1 : 0,
                },
            ],
        };
    }

    static bool IsSeen(Call call, ProgrammeRules.Promotion row) =>
        row.movie_id != 0
            ? call.Player.Look<Movies>().HasSeen(row.movie_id)
            : call.Player.Look<Stories>().IsRead(row.scenario_id) || HasPlayed(call, row.event_id);

    /// <summary>Whoever has been on the event's map knows more than the scene that leads there.</summary>
    static bool HasPlayed(Call call, int eventId) =>
        eventId != 0
        && QuestMap
            .All(call.Game)
            .Values.Any(part => part.Quest.event_id == eventId && call.Player.Look<Journey>().IsCleared(part.Id));
}
