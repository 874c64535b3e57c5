namespace Pack.Tables;

using System.Text.Json;

partial class Book
{
    sealed class TownDesign
    {
        public List<Job> jobs = [];
        public int[][] job_slots = [];
        public string[][] home = [];
        public string[][][] week_rewards = [];
        public Dictionary<string, int> apps = [];
        public List<Place> places = [],
            requests = [];
        public int event_days;
        public List<Event> events = [];
        public List<Round> event_rounds = [];
        public Anniversary anniversary = new(),
            birthday = new();
    }

    sealed class Job
    {
        public int id,
            minutes,
            wages,
            people;
        public string name = "",
            story = "";
        public string[] good = [];
        public Dictionary<string, int> after = [],
            gives = [];
    }

    sealed class Place
    {
        public int id;
        public string code = "",
            name = "";
        public Words? title;
    }

    sealed class Event
    {
        public int id,
            type;
        public string code = "",
            person = "";

        /// <summary>The picture of content/effects that flies over its page, and which of two clips brings that in.</summary>
        public string effect = "";
        public int entrance;
    }

    /// <summary>The order of events from a day on.</summary>
    sealed class Round
    {
        public DateTimeOffset from;
        public string[] events = [];
    }

    /// <summary>The rounds that had begun before a day.</summary>
    sealed class TownPast
    {
        public DateTimeOffset until;
        public int event_days;
        public List<Round> event_rounds = [];
    }

    sealed class Anniversary
    {
        public int id,
            days;
        public string code = "";
        public DateTimeOffset start;
        public Words title = new("", "", "", "");
    }

    sealed class Help
    {
        public string @for = "";
        public Words title = new("", "", "", "");
        public List<HelpPage> pages = [];
    }

    sealed class HelpPage
    {
        public string place = "",
            who = "";
        public float[] tap = [];
        public Dictionary<string, float[]> words = [];
        public Words text = new("", "", "", "");
    }

    sealed class HelpDesign
    {
        public Dictionary<string, int> kinds = [];
        public List<Help> help = [];
    }

    void AddTown()
    {
        var town = design.Read<TownDesign>("town");
        // Shop pictures are numbered by the order of their files.
        var pictures = Directory
            .GetFiles(Path.Combine(design.Content, "items", "jobs"), "*.svg")
            .Select(Path.GetFileNameWithoutExtension)
            .Order(StringComparer.Ordinal)
            .ToList();
        int PictureOf(string job) =>
            pictures.IndexOf(job) is >= 0 and var at ? at + 1 : throw design.Unknown("picture in content/items/jobs called", job);
        Add(
            "job",
            town.jobs.Select(job => new
            {
                job_id = job.id,
                job_title = design.Entry("jobs/" + job.name)["shop"].Deserialize<Words>(Design.Json),
                job_code = FormattableString.Invariant($"{PictureOf(job.name)}"),
                detail = new Words("{n}。{t}", "{n}. {t}", "{n}。{t}", "{n}. {t}")
                    .Put("{n}", design.Name("jobs/" + job.name))
                    .Put("{t}", design.Text("jobs/" + job.name)),
                reward_money = job.wages,
                need_sec = job.minutes * 60,
                reward_item = Gifts(job.gives),
                max_character_count = job.people,
                need_job = job.after.Select(other => new
                {
                    job_id = (town.jobs.Find(one => one.name == other.Key) ?? throw design.Unknown("job", other.Key)).id,
                    need_count = other.Value,
                }),
                need_scenaro = job.story == "" ? [] : new[] { new { scenario_id = StoryId(job.story) } },
                character = people
                    .Take(Students)
                    .Select(person => new { character_id = person.id, is_good = job.good.Contains(person.name) ? 1 : 0 }),
            })
        );
        Beside(
            "job",
            "columns",
            town.job_slots.Select(
                    (slot, i) =>
                        (object)
                            new
                            {
                                no = i + 1,
                                need_lv = slot[0],
                                need_count = slot[1],
                                is_vip = slot[2],
                            }
                )
                .ToList()
        );

        Add(
            "location",
            town.places.Select(place => new
            {
                location_id = place.id,
                location_code = place.code,
                title = place.title ?? design.Name(place.name),
            })
        );
        Add(
            "order",
            town.requests.Select(request => new
            {
                order_id = request.id,
                order_code = request.code,
                title = request.title ?? design.Name(request.name),
            })
        );
        // Each day has its person, and wanders on to other places.
        Add(
            "week_quest",
            from day in Enumerable.Range(0, 7)
            from difficulty in Enumerable.Range(1, 3)
            from order in town.week_rewards[difficulty - 1].Index()
            select new
            {
                week_quest_id = order.Index * 100 + day * 10 + difficulty,
                week_no = day,
                location_id = town.places[(day * 3 + difficulty) % town.places.Count].id,
                difficulty_type = difficulty,
                reward = order.Item.Select(reward => new
                {
                    item_id = (reward == "gift" ? GiftFor((day + 2 * order.Index) % Students + 1) : ItemOf(reward)).id,
                }),
            }
        );

        KeepPast(town);
        Add(
            "event",
            [.. town.events.Select(one => EventRow(town, one)), AnniversaryRow(town.anniversary), BirthdayRow(town.birthday)]
        );
        Beside("event", "rounds", RoundsOf(town));
        Add(
            "home_icon",
            town.home.SelectMany(
                (page, no) =>
                    page.Select(
                        (app, i) =>
                            new
                            {
                                type = town.apps.GetValueOrDefault(app) is > 0 and var type
                                    ? type
                                    : throw design.Unknown("app", app),
                                sort = i + 1,
                                page = no + 1,
                            }
                    )
            )
        );
        AddFilms();

        var guide = design.Read<HelpDesign>("help");
        Add(
            "tutorials",
            guide.help.Select(
                (help, i) =>
                    new
                    {
                        tutorial_id = i + 1,
                        code = help.@for,
                        help.title,
                        type = guide.kinds.GetValueOrDefault(help.@for) is > 0 and var type
                            ? type
                            : throw design.Unknown("kind of tutorial", help.@for),
                        step = new[]
                        {
                            new { no = 0, text = help.pages.Select((one, page) => new { page = page + 1, message = one.text }) },
                        },
                    }
            )
        );
    }
}
