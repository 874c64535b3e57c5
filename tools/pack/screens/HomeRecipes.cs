namespace Pack;

/// <summary>
/// What people say at home and when: one table for the person, and one for each still that moves. A line of a table is what
/// happened, a condition, the bond it takes, the spoken line, and for stills its words.
/// </summary>
static class HomeRecipes
{
    static readonly string[] returning = ["returned", "returned_and_chara"],
        coming = ["login", .. returning];

    // Moments of the home lines: what has to happen, and what has to be true besides.
    static readonly Dictionary<string, (string[] Triggers, string Condition)> moments = new()
    {
        ["morning"] = (coming, "time_morning"),
        ["day"] = (coming, "time_daytime"),
        ["evening"] = (coming, "time_night"),
        ["evening_2"] = (["login"], "time_night"),
        ["evening_3"] = (["login"], "time_night"),
        ["morning_2"] = (["login"], "time_morning"),
        ["morning_3"] = (["login"], "time_morning"),
        ["day_2"] = (["login"], "time_daytime"),
        ["day_3"] = (["login"], "time_daytime"),
        ["midnight"] = (coming, "time_midnight"),
        ["vip"] = (coming, "vip_user"),
        ["gleeful"] = (returning, "chara_gleefilly"),
        ["costume"] = (["costume_setting"], ""),
        ["picture"] = (["costume_setting"], "still"),
        ["collection"] = (["collection_setting"], ""),
        ["first_victory"] = (coming, "first_victory"),
        ["returned_1"] = (["login", "returned"], ""),
        ["returned_2"] = (["login", "returned"], ""),
        ["returned_3"] = (["login", "returned"], ""),
        ["back_1"] = (["returned_and_chara"], ""),
        ["back_2"] = (["returned_and_chara"], ""),
        ["birthday_own"] = (coming, "birthday_chara"),
        ["birthday_player"] = (coming, "birthday_player"),
        ["birthday_own_2"] = (returning, "birthday_chara"),
        ["birthday_player_2"] = (returning, "birthday_player"),
        ["tap_1"] = (["tap_chara"], ""),
        ["tap_2"] = (["tap_chara"], ""),
        ["tap_3"] = (["tap_chara"], ""),
        ["tap_4"] = (["tap_chara"], ""),
        ["deleted_app"] = (["deleted_app"], ""),
        ["reinstall_app"] = (["reinstall_app"], ""),
        ["idle_1"] = (["placed"], ""),
        ["idle_2"] = (["placed"], ""),
    };

    const string Hint = "induction_",
        AppOpened = "exe_app_",
        BondTap = "tap_bond_",
        StillTap = "still_",
        Party = "party";

    // By the students' numbers, from portraits/sets.tsv.
    static readonly string[] congratulating = ["自慢", "左", "無邪気", "右", "挨拶", "喜び", "ため息"];

    /// <summary>Hints and opened apps are their own condition; a tap may name the bond level that it needs.</summary>
    static (string[] Triggers, string Condition, string Bond) When(string moment) =>
        moment.StartsWith(Hint) ? (["returned", "placed"], Unnumbered(moment), "")
        : moment.StartsWith(AppOpened) ? (["exe_app"], Unnumbered(moment), "")
        : moment.StartsWith(BondTap) ? (["tap_chara"], "", moment[BondTap.Length..])
        : moment.StartsWith(StillTap) ? (["tap_chara"], "movie_still_animation_" + moment[StillTap.Length..], "")
        : moments.TryGetValue(moment, out var known) || moments.TryGetValue(Unnumbered(moment), out known)
            ? (known.Triggers, known.Condition, "")
        : throw new UnknownName("moment of a home line", moment);

    /// <summary>"midnight_3" is one more line for "midnight".</summary>
    static string Unnumbered(string moment) => moment.TrimEnd([.. "_123456789"]);

    public static IEnumerable<Recipe> All(Source source)
    {
        yield return Recipe.Bundle("csv/user_birthday", 3, ["screenplay/30_home_lines.txt"], (package, from) =>
            package.Add("userBirthday", Birthday(from))
        );
        foreach (var (name, icon) in new[] { ("fortune_odds", "odds"), ("fortune_board", "gacha"), ("missions", "friends") })
            yield return Picture.Recipe("AppIcon/Event/" + name, 1, [$"ui/icons/app-{icon}.svg"], () =>
                Picture.Icon("icons/app-" + icon, 192)
            );
        var shopTip = source.Posters.Of("ten_letters");
        yield return Picture.Recipe(
            "AppIcon/Event/ten_letters",
            1,
            [.. shopTip.Needs, "items/icons/ticket_ten.svg"],
            () => Picture.Tile(192, shopTip, "items/ticket_ten"),
            shopTip.Facts()
        );
        for (var i = 1; i <= People.Students; i++)
        {
            var person = i;
            yield return Recipe.Bundle(
                $"csv/home/ch{i:000}",
                5,
                ["screenplay/30_home_lines.txt", "names.json", "cards/people.tsv"],
                (package, from) =>
                {
                    var lines = Voices.Read(from).Where(line => line.Character == person).ToArray();
                    package.Add(
                        $"m_{new Tables.Design(from.Root).Name("cast/" + People.Names[person - 1]).en}_conditions",
                        Table(lines, false)
                    );
                    foreach (
                        var card in CardRecipes
                            .Read(from)
                            .Where(card => card.Who == People.Names[person - 1] && CardRecipes.IsGreat(card))
                    )
                        for (var print = 0; print < 2; print++)
                            package.Add($"st_{card.Id}_{print}", Table(lines, true));
                }
            );
        }
    }

    /// <summary>Who congratulates the player, in a way of their own, and the two things that they say in all languages.</summary>
    static string Birthday(Source from)
    {
        var lines = Voices.Read(from).ToLookup(line => line.Moment);
        var guests =
            from wish in lines["birthday_player"]
            join more in lines[Party] on wish.Character equals more.Character
            select (string[])
                [
                    wish.Character.ToString(),
                    congratulating[wish.Character - 1],
                    wish.Id,
                    more.Id,
                    .. wish.Texts.Zip(more.Texts).SelectMany(text => new[] { text.First, text.Second }),
                ];
        string[] columns =
        [
            "キャラクターID",
            "モーションセットID",
            "ボイス1",
            "ボイス2",
            .. Language.All.SelectMany(l => new[] { "セリフテキスト1_" + l.Name, "セリフテキスト2_" + l.Name }),
        ];
        return string.Join('\n', guests.Prepend(columns).Select(row => string.Join('\t', row))) + "\n";
    }

    static string Table(Voices.Line[] lines, bool withWords)
    {
        var rows =
            from line in lines
            where line.Moment != Party && (withWords || !line.Moment.StartsWith(StillTap))
            let moment = When(line.Moment)
            from trigger in moment.Triggers
            select string.Join('\t', (string[])[trigger, moment.Condition, moment.Bond, line.Id, .. withWords ? line.Texts : []]);
        return string.Join('\n', rows.Prepend("trigger\tcondition\tbond\tvoice")) + "\n";
    }
}
