namespace GameServer;

/// <summary>Notices of the post box and links to pages, from the file notice.json. Only notices can be new.</summary>
sealed class NoticeRules
{
    public List<Notice> notices = [];
    public List<Link> links = [];

    public sealed class Notice
    {
        const int IdsPerDay = 1000;

        public int id;
        public Words title = new(),
            message = new();
        public string url = "",
            picture = "",
            sent_time = "";

        /// <summary>It comes round each year on the date of "sent_time".</summary>
        public bool yearly;

        /// <summary>It comes with each run of this event, so many days after the start.</summary>
        public int event_id,
            day;

        /// <summary>For so many days it is listed; 0 keeps it for good.</summary>
        public int days_kept;

        public DateTimeOffset? LastCame(Call call) =>
            event_id != 0 ? Wire.Date(call.Game.Tables.Find<MasterEvent.List>(event_id)?.start)?.AddDays(day)
            : yearly && Wire.Date(sent_time) is { } first ? Calendar.LatestAnniversary(first, call.Now)
            : Wire.Date(sent_time);

        /// <summary>How it is kept that the player has read it: what comes round is news each time.</summary>
        public int ReadAs(Call call) =>
            (event_id != 0 || yearly) && LastCame(call) is { } came
                ? (int)(came - DateTimeOffset.UnixEpoch).TotalDays * IdsPerDay + id
                : id;

        /// <summary>The picture comes first, as wide as the page on which news are read.</summary>
        public string For(Call call) =>
            (picture == "" ? "" : $"<img src=\"News/{picture}\" width=\"752\" height=\"236\">")
            + Pages.Address(call, message.For(call));
    }

    public sealed class Link
    {
        public int id;
        public Words title = new();
        public string url = "",
            image = "",
            end = "";

        /// <summary>It is there only while a festival runs, and ends with it.</summary>
        public bool with_event;

        public string EndFor(Call call) =>
            with_event
                ? call.Game.Tables.All<MasterEvent.List>()
                    .Where(row => Events.HasTop(row) && Events.HasBegun(call, row))
                    .MaxBy(row => Wire.Date(row.start))
                    ?.end
                    ?? Wire.Date(call.Now)
                : end;
    }
}

/// <summary>Which notices the player has read.</summary>
sealed class Notices
{
    public SortedSet<int> Read { get; set; } = [];

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getTitleInfo"] = call =>
        {
            call.Language = Language.Of((LanguageId)call.Read<InfoGetTitleInfoRequest>().language_id);
            return new() { Record(call) };
        };
        routes["info/viewInfo"] = call =>
        {
            var rules = call.Game.Rules.Get<NoticeRules>("notice");
            var id = call.Read<InfoViewInfoRequest>().info_id;
            if (rules.notices.Find(notice => notice.id == id) is { } notice)
                call.Player.Get<Notices>().Read.Add(notice.ReadAs(call));
            return [];
        };
    }

    public static Info Record(Call call)
    {
        var rules = call.Game.Rules.Get<NoticeRules>("notice");
        var read = call.Player.Get<Notices>().Read;
        // A new player's home has no icon yet that leads to one.
        var areEventsThere = Tutorials.IsQuestLessonOver(call);
        return new()
        {
            list =
            [
                .. from notice in rules.notices
                where notice.event_id == 0 || areEventsThere
                let came = notice.LastCame(call)
                where notice.days_kept == 0 || came <= call.Now && call.Now < came?.AddDays(notice.days_kept)
                select new Info.List
                {
                    id = notice.id,
                    title = notice.title.For(call),
                    url = Pages.Address(call, notice.url),
                    message = notice.For(call),
                    sent_time = Wire.Date(came),
                    update_time = Wire.Date(came),
                    is_new = read.Contains(notice.ReadAs(call)) ? 0 : 1,
                },
            ],
            url =
            [
                .. rules
                    .links.Where(link => !link.with_event || areEventsThere)
                    .Where(link => !(Wire.Date(link.EndFor(call)) <= call.Now))
                    .Select(
                        (link, i) =>
                            new Info.Url
                            {
                                id = link.id,
                                title = link.title.For(call),
                                url = Pages.Address(call, link.url),
                                image = Pages.Address(call, link.image),
                                end = link.EndFor(call),
                                sort_no = i + 1,
                            }
                    ),
            ],
        };
    }
}
