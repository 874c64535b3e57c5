namespace Pack.Tables;

partial class Book
{
    /// <summary>Refuses other dates for events that have run: players' accounts and the tests reckon with them.</summary>
    void KeepPast(TownDesign town)
    {
        static string Text(IEnumerable<Round> rounds) => System.Text.Json.JsonSerializer.Serialize(rounds, Design.Json);
        var past = design.Read<TownPast>("town_past");
        var begun = town.event_rounds.Where(round => round.from < past.until);
        if (town.event_days != past.event_days || Text(begun) != Text(past.event_rounds))
            throw new InvalidDataException(
                $"{new Source(design.Content).PlaceOf("event_rounds")}past rounds and event_days must stay: "
                    + $"put them back, and add a new round behind them from {past.until:yyyy-MM-ddTHH:mm:sszzz} or a later end of a round"
            );
    }

    /// <summary>Each round but the first begins where one before it ends: nothing that runs is cut short or moved.</summary>
    object[] RoundsOf(TownDesign town)
    {
        foreach (var (before, after) in town.event_rounds.Zip(town.event_rounds.Skip(1)))
        {
            var length = before.events.Length * town.event_days;
            var ends = before.from.AddDays(Math.Ceiling((after.from - before.from).TotalDays / length) * length);
            if (after.from != ends || after.from == before.from)
                throw new InvalidDataException(
                    $"town.json: the events' round from {after.from:O} begins in the middle of another, which ends on {ends:O}"
                );
        }
        return
        [
            .. town.event_rounds.Select(round => new
            {
                round.from,
                days = town.event_days,
                events = round.events.Select(code =>
                    town.events.Find(one => one.code == code)?.id ?? throw design.Unknown("event", code)
                ),
            }),
        ];
    }

    /// <summary>Dated by its first run; the server reckons the later ones.</summary>
    Dictionary<string, object> EventRow(TownDesign town, Event one)
    {
        const int personsBirthday = 2;
        var person = PersonOf(one.person);
        var round = town.event_rounds.Find(round => round.events.Contains(one.code))
            ?? throw new InvalidDataException($"town.json: {one.code} stands in none of the event_rounds, so it never runs");
        var start = round.from.AddDays(Array.IndexOf(round.events, one.code) * town.event_days);
        var row = EventRow(one.id, one.code, one.type, design.Name("events/" + one.code), start, town.event_days);
        row["character_id"] = person;
        if (one.type == personsBirthday)
            row["birthday"] = $"2000-{people[person - 1].birthday[0]:00}-{people[person - 1].birthday[1]:00} 12:00:00 +00:00";
        row["effect_type"] = Flight(one.effect);
        row["texture"] = one.effect;
        row["animation_type"] = one.entrance;
        row["text_period_color"] = Pale(People.Colour((person - 1) % 7 + 1));
        return row;
    }

    /// <summary>How the pictures of an effect fly over a screen: paper falls (1), lanterns, bubbles and sparks rise (2).</summary>
    static int Flight(string picture) =>
        picture switch
        {
            "" => 0,
            "confetti" => 1,
            _ => 2,
        };

    /// <summary>Halfway to white, so that it reads on the dark plate.</summary>
    static string Pale(SkiaSharp.SKColor colour) =>
        $"#{(colour.Red + 255) / 2:X2}{(colour.Green + 255) / 2:X2}{(colour.Blue + 255) / 2:X2}";

    static Dictionary<string, object> BirthdayRow(Anniversary one)
    {
        const int birthday = 3;
        var row = EventRow(one.id, one.code, birthday, one.title, one.start, one.days);
        row["yearly"] = true;
        return row;
    }

    static Dictionary<string, object> AnniversaryRow(Anniversary one)
    {
        const int eventGroup = 5;
        var row = EventRow(one.id, one.code, eventGroup, one.title, one.start, one.days);
        row["effect_type"] = Flight("confetti");
        row["texture"] = "confetti";
        row["yearly"] = true;
        return row;
    }

    static Dictionary<string, object> EventRow(int id, string code, int type, Words title, DateTimeOffset start, int days)
    {
        static string Text(DateTimeOffset time) =>
            time.ToString("yyyy-MM-dd HH:mm:ss zzz", System.Globalization.CultureInfo.InvariantCulture);
        return new()
        {
            ["id"] = id,
            ["code"] = code,
            ["type"] = type,
            ["character_id"] = 0,
            ["is_launcher"] = 1,
            ["effect_type"] = 0,
            ["texture"] = "",
            ["text_period_color"] = "",
            ["animation_type"] = 0,
            ["title"] = title,
            ["long_title"] = title,
            ["icon"] = code,
            ["start"] = Text(start),
            ["end"] = Text(start.AddDays(days)),
        };
    }
}
