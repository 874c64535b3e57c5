/*
 * Lists the recipes for everything that shows a poster's place, people or words, from fortune
 * boards to mission icons. All makes one Design for the words and one lookup from code to Poster,
 * and hands both to Boards, Events, Offers and Missions, which walk the design tables. These call
 * the small helpers above them or Picture.Recipe directly. Pictures with words get one recipe for
 * each language, whose name ends the path. Several pictures are split into place, people and words
 * of matching size, so a size changed in one layer must change in the others too.
 */
namespace Pack;

using System.Text.Json;
using System.Text.Json.Nodes;
using Pack.Tables;
using SkiaSharp;

/// <summary>Pictures that announce something: fortune boards, events, offers, missions. One for each language.</summary>
static class PosterPictures
{
    public static IEnumerable<Recipe> All(Source source)
    {
        // Design and lookup are made once and shared by the four sections, so a code stands for
        // the same words and the same poster in each.
        var design = new Design(source.Root);
        var poster = source.Posters.Of;
        return
        [
            .. Boards(source, design, poster),
            .. Events(design, poster),
            .. Offers(source, design, poster),
            .. Missions(source, design, poster),
        ];
    }

    /// <summary>
    /// A JSON string is a key that design.Name turns into words, while an object holds the words of
    /// the languages itself. Any other plain value, such as a number, throws at the cast to string.
    /// </summary>
    static Words Title(Design design, JsonNode? title) =>
        title is JsonValue name ? design.Name((string)name!) : title.Deserialize<Words>(Design.Json)!;

    /// <summary>A poster with its words in every language.</summary>
    static IEnumerable<Recipe> Posters(string path, Poster poster, int width, int height, Words title, Words? text = null) =>
        Language.All.Select(language =>
            Picture.Recipe(
                $"{path}_{language.Name}",
                text == null ? 11 : 14,
                poster.Needs,
                () => People.Draw(width, height, canvas => poster.Draw(canvas, width, height, language, title, text)),
                $"{width} {height} {poster} {string.Join(' ', poster.Cast)} {title.In(language)} {(text == null ? "" : text.In(language))}"
            )
        );

    /// <summary>A poster without words.</summary>
    static IEnumerable<Recipe> Scenes(string path, Poster poster, int width, int height) =>
        Picture.Alike(
            path,
            2,
            poster.Needs,
            () => People.Draw(width, height, canvas => poster.Draw(canvas, width, height)),
            $"{width} {height} {poster} {string.Join(' ', poster.Cast)}"
        );

    /// <summary>A title alone, with a brass line below, in the middle of its place.</summary>
    static IEnumerable<Recipe> Logos(string path, Words title, int lines = 2) =>
        Language.All.Select(language => Picture.Recipe($"{path}_{language.Name}", 7, [], () => People.Draw(560, 150, canvas =>
                    {
                        // Where the title ends is known only once it is written. It is therefore
                        // recorded first, and the finished block is played back at the height that
                        // centres it.
                        using var recorder = new SKPictureRecorder();
                        var sheet = recorder.BeginRecording(new(0, 0, 560, 150));
                        // With centred text, 280 is the middle of the 560 wide picture, and a room
                        // of 540 leaves 10 on either side. The returned foot is where the brass
                        // line takes its height from.
                        var foot = Lettering.Lines(
                            sheet,
                            title.In(language),
                            language,
                            280,
                            4,
                            54,
                            540,
                            lines,
                            Lettering.Gold,
                            800,
                            SKTextAlign.Center
                        );
                        // Both ends have the brass colour at zero alpha rather than plain
                        // transparent black, so the line fades out without turning grey. Without
                        // given positions the three colours are spread evenly, full brass at 280.
                        using var line = new SKPaint
                        {
                            Shader = SKShader.CreateLinearGradient(
                                new(60, 0),
                                new(500, 0),
                                [new SKColor(0x00C98F45), SKColor.Parse("#C98F45"), new SKColor(0x00C98F45)],
                                SKShaderTileMode.Clamp
                            ),
                        };
                        // The cap keeps the line, 2 high, inside the 150 of the picture however
                        // far down the title reaches.
                        var brass = Math.Min(foot + 8, 146);
                        sheet.DrawRect(60, brass, 440, 2, line);
                        // Recording ends here, so title and line must both be on the sheet before
                        // this call.
                        using var drawn = recorder.EndRecording();
                        // A foot at 70 puts the line at 78 and moves the block down by 34: it then
                        // runs from 38 to 114, almost in the middle. With the line at its cap of
                        // 146 nothing moves.
                        canvas.DrawPicture(drawn, 0, (146 - brass) / 2);
                    }), title.In(language) + (lines == 1 ? " on one line" : "")));

    /// <summary>A poster's words on their shade, to be laid over its people.</summary>
    static IEnumerable<Recipe> WordsAlone(string path, int width, int height, Words title, Words text) =>
        Language.All.Select(language =>
            Picture.Recipe($"{path}_{language.Name}", 11, [], () => People.Draw(width, height, canvas =>
                    {
                        // The people may move, and wave close to the words.
                        Poster.Shade(canvas, width, height, end: .5f);
                        // DrawWords derives size and position from width and height alone, so
                        // words drawn here at a banner's own size land where the whole poster has
                        // them.
                        Poster.DrawWords(canvas, width, height, language, title, text);
                    }), $"{title.In(language)} {text.In(language)}")
        );

    /// <summary>
    /// Covers two lists of the same table, boards and drawers, which both find their words under
    /// fortune_boards/ and their poster by code. The rule pictures at the end join drawers to town
    /// events.
    /// </summary>
    static IEnumerable<Recipe> Boards(Source source, Design design, Func<string, Poster> poster)
    {
        var draws = source.Node("tables/design/draws.json");
        // Several boards may share a code. Without Distinct each of them would yield recipes for
        // the same paths again.
        foreach (var code in draws["boards"]!.AsArray().Select(board => (string)board!["code"]!).Distinct())
        {
            var title = design.Name("fortune_boards/" + code);
            var text = design.Text("fortune_boards/" + code);
            // An empty cast makes a copy of the poster: its loop over people runs zero times, and
            // Needs shrinks to the place and the motions. The smaller modal banner keeps its
            // people in the picture.
            foreach (
                // The board's people breathe: they are a picture of their own.
                var one in Posters("GachaBanner/Banner_Gacha_L_" + code, poster(code) with { Cast = [] }, 960, 480, title, text)
                    .Concat(Posters("GachaBanner/Banner_CharaGachaModal_" + code, poster(code), 720, 320, title, text))
                    .Concat(WordsAlone("GachaBannerLogo/Banner_Logo_L_" + code, 960, 480, title, text))
            )
                yield return one;
            var people = poster(code);
            // Same 960 by 480 as the large banner, so the people fit over it unscaled. The cast is
            // added to the facts because a record's text shows an array only by its type, not its
            // numbers.
            yield return Picture.Recipe(
                "GachaBanner/People_" + code,
                6,
                people.Needs,
                () => People.Draw(960, 480, canvas => people.DrawPeople(canvas, 960, 480)),
                $"{people} {string.Join(' ', people.Cast)}"
            );
            // Cast[0] is read while listing, so a board whose poster has no people throws here.
            yield return Picture.Recipe(
                "GachaBanner/Face_" + code,
                2,
                people.Needs,
                () => Picture.Tile(192, people),
                $"{people} {people.Cast[0]}"
            );
        }
        foreach (var code in draws["drawers"]!.AsArray().Select(drawer => (string)drawer!["code"]!).Distinct())
        {
            var title = design.Name("fortune_boards/" + code);
            var text = design.Text("fortune_boards/" + code);
            var people = poster(code);
            void Banner(SKCanvas canvas)
            {
                people.Ground(canvas, 720, 320);
                people.DrawPeople(canvas, 720, 320);
            }
            // The place stands alone at full screen size, while banner and logo share 720 by 320
            // so that the words can be laid over the banner.
            foreach (
                var one in Scenes("BoxGacha/BG/" + code, people with { Cast = [] }, 1334, 750)
                    .Concat(
                        Picture.Alike(
                            "BoxGacha/Banner/" + code,
                            15,
                            people.Needs,
                            () => People.Draw(720, 320, Banner),
                            people.Facts()
                        )
                    )
                    .Concat(WordsAlone("BoxGacha/Logo/" + code, 720, 320, title, text))
            )
                yield return one;
        }
        // The drawers' rules go by the name of their event, and show the first drawer that its points open.
        var items = source.Node("tables/design/items.json")["items"]!.AsArray();
        foreach (var party in source.Node("tables/design/town.json")["events"]!.AsArray())
        {
            // An event with id 7 leads to the first item whose event is 7, and that item's code is
            // then looked for among the keys of each drawer's cost. Items without an event compare
            // as null and are passed over; an event with no item at all makes First throw.
            var points = items.First(item => (int?)item!["event"] == (int)party!["id"]!)!["code"]!;
            var drawer = draws["drawers"]!.AsArray().FirstOrDefault(drawer => drawer!["cost"]![(string)points!] != null);
            // Events whose points open no drawer are normal and simply get no rule picture.
            if (drawer == null)
                continue;
            // The path carries the event's code but the poster is the drawer's, so the two codes
            // must not be swapped.
            foreach (var one in Scenes($"EventRule/BoxGachaRule_{party!["code"]}_01", poster((string)drawer["code"]!), 720, 405))
                yield return one;
        }
    }

    static IEnumerable<Recipe> Events(Design design, Func<string, Poster> poster)
    {
        foreach (var code in design.Entries("events").Select(one => (string)one["id"]!))
        {
            var title = design.Name("events/" + code);
            // One poster feeds all the event's pictures; the with expressions below work on copies
            // and leave it unchanged for the later ones.
            var people = poster(code);
            var folder = $"EventBanner/{code}/";
            // The second rule picture keeps the people and moves them to the theatre. Needs is
            // computed from Place, so it follows to backgrounds/theatre.svg.
            foreach (
                var one in Scenes($"{folder}Banner_EventTop_BG_{code}", people with { Cast = [] }, 1334, 750)
                    .Concat(Logos($"{folder}Banner_EventTop_Logo_{code}", title, lines: 1))
                    .Concat(Scenes($"EventRule/EventRule_{code}_01", people, 720, 405))
                    .Concat(Scenes($"EventRule/EventRule_{code}_02", people with { Place = "theatre" }, 720, 405))
            )
                yield return one;
            // Lineup puts the lead at 500, the second at 220 and the third at 780. No place is
            // drawn, so the facts hold the cast alone.
            foreach (
                var one in Picture.Alike(
                    $"{folder}Banner_EventTop_{code}",
                    3,
                    people.Needs,
                    () => People.Draw(1000, 750, canvas => people.Lineup(canvas, 500)),
                    string.Join(' ', people.Cast)
                )
            )
                yield return one;
            foreach (var one in RerunBanners(folder, code, people))
                yield return one;
            // The number in the path is the position in the cast, not the person's own number. It
            // also decides the look: Person draws position 0 larger and laughing, the others
            // smaller and smiling.
            foreach (var place in Enumerable.Range(0, people.Cast.Length))
                yield return Picture.Recipe(
                    $"{folder}EventTop_Person{place}_{code}",
                    1,
                    people.Needs,
                    () => People.Draw(600, 750, canvas => people.Person(canvas, place, 300)),
                    string.Join(' ', people.Cast)
                );
            // The lead's colour is fetched now and not in the lambdas, because it also serves as
            // the facts of the three glows, which need no files.
            var colour = People.Colour(people.Cast[0]);
            yield return Picture.Recipe(
                $"{folder}EventTop_Header_{code}",
                2,
                [],
                () => People.Draw(900, 96, canvas => Glow(canvas, 900, 96, colour)),
                colour.ToString()
            );
            foreach (var (name, width, height) in new[] { ("TitleBase01", 480, 64), ("TitleBase02", 320, 48) })
                yield return Picture.Recipe(
                    $"{folder}EventTop_{name}_{code}",
                    2,
                    [],
                    () => People.Draw(width, height, canvas => Glow(canvas, width, height, colour)),
                    colour.ToString()
                );
            yield return Picture.Recipe(
                "AppIcon/Event/" + code,
                2,
                people.Needs,
                () => Picture.Tile(192, people),
                $"{people} {people.Cast[0]}"
            );
        }
    }

    /// <summary>A re-run is a memory: the place in the colours of an old photograph, and everybody glad to be back.</summary>
    static IEnumerable<Recipe> RerunBanners(string folder, string code, Poster people)
    {
        // The Color blend keeps the light and dark of the place and takes hue and saturation from
        // the brown. Its alpha of A0, 160 of 255, applies this at about 63 percent, so some of the
        // old colours remain.
        void OldPlace(SKCanvas canvas)
        {
            people.Ground(canvas, 1334, 750);
            canvas.DrawColor(new SKColor(0xA0B07C4A), SKBlendMode.Color);
        }
        var place = Picture.Alike(
            $"{folder}Banner_EventTop_BG_{code}_Reproduce",
            1,
            people.Needs,
            () => People.Draw(1334, 750, OldPlace),
            people.Place
        );
        // The same size and centre as the first run's line-up, so either can stand on the same
        // ground; only the faces differ.
        var cast = Picture.Alike(
            $"{folder}Banner_EventTop_{code}_Reproduce",
            1,
            people.Needs,
            () => People.Draw(1000, 750, canvas => people.Lineup(canvas, 500, allLaugh: true)),
            string.Join(' ', people.Cast)
        );
        return place.Concat(cast);
    }

    /// <summary>A breath of the event's colour behind a title, without an edge.</summary>
    static void Glow(SKCanvas canvas, int width, int height, SKColor colour)
    {
        // The gradient is a circle of radius 1 round the origin, which the canvas then stretches
        // to an ellipse. Clamp keeps alpha at zero beyond the radius, so the corners of the square
        // stay clear.
        using var light = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                default,
                1,
                [colour.WithAlpha(70), colour.WithAlpha(0)],
                SKShaderTileMode.Clamp
            ),
        };
        // Moving must come before scaling, or the offset would be multiplied too. For 900 by 96
        // the centre is at 360, 48 and the light reaches from 0 to 720 and from top to bottom. The
        // canvas is left stretched, so nothing else should be drawn on it afterwards.
        canvas.Translate(width * .4f, height / 2f);
        canvas.Scale(width * .4f, height / 2f);
        canvas.DrawRect(-1, -1, 2, 2, light);
    }

    static IEnumerable<Recipe> Offers(Source source, Design design, Func<string, Poster> poster)
    {
        var shops = source.Node("tables/design/shops.json");
        // Line ids must be unique across all shops, since ToDictionary throws on a second one.
        var lines = shops["shops"]!
            .AsArray()
            .SelectMany(shop => shop!["lines"]!.AsArray())
            .ToDictionary(line => (int)line!["id"]!, line => line!);
        foreach (var banner in shops["banners"]!.AsArray())
        {
            var code = (string)banner!["code"]!;
            // A banner has only the id of a shop line and borrows its title; an id that no shop
            // has throws here.
            var line = lines[(int)banner["line"]!];
            foreach (var one in Posters("ShopBanner/Banner_Shop_" + code, poster(code), 720, 240, Title(design, line["title"])))
                yield return one;
        }
        // Index counts from 0 but paths and posters from 1: the first title gives
        // Banner_Sale_000001 and the poster surprise_1. Changing the order of the list therefore
        // pairs titles with other posters.
        foreach (var (i, title) in shops["surprises"]!.AsArray().Index())
        foreach (
            var one in Posters($"Sale/Banner_Sale_{i + 1:000000}", poster($"surprise_{i + 1}"), 720, 320, Title(design, title))
        )
            yield return one;
        foreach (var sale in shops["sales"]!.AsArray())
        {
            var code = (string)sale!["code"]!;
            var line = lines[(int)sale["line"]!];
            // A sale's own title wins, and only without one does the title of its shop line stand
            // in.
            foreach (var one in Posters("Sale/BG/" + code, poster(code), 720, 320, Title(design, sale["title"] ?? line["title"])))
                yield return one;
            // The same tile is listed under two names, the bare code and the one with the
            // icon_app_Sale_ prefix.
            foreach (var name in new[] { code, "icon_app_Sale_" + code })
                yield return Picture.Recipe(
                    "AppIcon/Sale/" + name,
                    1,
                    poster(code).Needs,
                    () => Picture.Tile(192, poster(code), "items/present_box"),
                    $"{poster(code)} {poster(code).Cast[0]}"
                );
        }
    }

    static IEnumerable<Recipe> Missions(Source source, Design design, Func<string, Poster> poster)
    {
        var all = source.Node("tables/design/missions.json");
        foreach (var logo in Logos("Mission/Logo/600000", Title(design, all["tea"])))
            yield return logo;
        // In a square of 440 the point 220 sets him in the middle; the two hosts differ in size,
        // so each has its own point and scale.
        yield return Host("wendel", 440, "proud", new(220, 258), .62f);
        // His apple would lie behind the lid of the teapot.
        yield return Host("grum", 840, "laugh", new(420, 300), .9f, without: "arm_r");
        foreach (var tab in all["tabs"]!.AsArray())
        {
            var isPaged = (string?)tab!["code"] == "beginner";
            // The seven have one each, made by the tables.
            var missions = (tab["missions"]?.AsArray() ?? [])
                .Select(mission => ((int)mission!["id"]!, Title(design, mission["title"])))
                .Concat(
                    tab["bonds"] is { } bonds
                        ? Enumerable
                            .Range(0, 7)
                            .Select(i =>
                                (
                                    (int)bonds["first_mission"]! + i,
                                    Title(design, bonds["title"]).Put("{name}", design.Name("cast/" + People.Names[i]))
                                )
                            )
                        : []
                );
            // The pairs come from the tab's own list, if any, and then from its bonds. With a
            // first_mission of 500 the bonds add 500 to 506, each title with its {name} filled
            // from the matching entry of People.Names, so the order of those names decides who
            // gets which id.
            foreach (var (id, title) in missions)
            {
                var people = poster($"mission_{id}");
                var colour = People.Colour(people.Cast[0]);
                // The first listed mission answers for the whole tab: if it has an effect, all the
                // tab's missions get scenery. A tab with bonds alone has no list and gives false.
                var hasScenery = tab["missions"]?[0]?["effect"] != null;
                // One condition for both cases, so that a tab which is paged and has scenery does
                // not list its banners and logos twice.
                if (isPaged || hasScenery)
                    foreach (var one in MissionBanner(id, people).Concat(Logos($"Mission/Logo/mission_{id}", title)))
                        yield return one;
                // This overload of Draw takes no words and puts the people in the middle.
                if (isPaged)
                    yield return Picture.Recipe(
                        $"Mission/Page/mission_{id}",
                        2,
                        people.Needs,
                        () => People.Draw(1500, 600, canvas => people.Draw(canvas, 1500, 600)),
                        people.Facts()
                    );
                if (hasScenery)
                    yield return Picture.Recipe($"Mission/BG/mission_{id}", 1, people.Needs, () => People.Draw(875, 500, canvas =>
                            {
                                people.Ground(canvas, 875, 500);
                                // Laid over at B0, 176 of 255, the dark tint leaves about 31
                                // percent of the place showing through.
                                canvas.DrawColor(new SKColor(0xB01A1232), SKBlendMode.SrcOver);
                            }), people.Facts());
                yield return Picture.Recipe(
                    $"Mission/icon/mission_{id}",
                    2,
                    people.Needs,
                    () => Picture.Tile(192, people),
                    $"{people} {people.Cast[0]}"
                );
                // The stars take only their colour from the mission's lead, so the facts hold that
                // colour and the needs just the star.
                yield return Picture.Recipe(
                    $"Mission/BG/mission_{id}_Pattern",
                    1,
                    ["ui/icons/star-on.svg"],
                    () => Picture.Pattern(256, colour),
                    colour.ToString()
                );
            }
        }
    }

    /// <summary>Without words: the logo lies on its shaded left.</summary>
    static IEnumerable<Recipe> MissionBanner(int id, Poster poster) =>
        Picture.Alike($"Mission/Banner/mission_{id}", 6, poster.Needs, () => People.Draw(1800, 220, canvas =>
                {
                    poster.Ground(canvas, 1800, 220);
                    // Clamp carries the end colours on: everything left of 500 is covered at about
                    // 91 percent, where the logo goes, and everything right of 1050 at about 13.
                    using var shade = new SKPaint
                    {
                        Shader = SKShader.CreateLinearGradient(
                            new(500, 0),
                            new(1050, 0),
                            [new SKColor(0xE81A0F38), new SKColor(0x201A0F38)],
                            SKShaderTileMode.Clamp
                        ),
                    };
                    canvas.DrawPaint(shade);
                    // Drawn after the shade, so that it darkens the place but not the people. At
                    // .56 the lead stands at 1008, and the height of 220 limits the step to the
                    // neighbours to about 84.
                    poster.Troupe(canvas, 1800, 220, .56f);
                }), poster.Facts());

    /// <summary>Who stands on a screen of the missions app.</summary>
    static Recipe Host(string name, int size, string face, SKPoint head, float scale, string? without = null) =>
        Picture.Recipe(
            $"Mission/Host/{name}",
            1,
            [$"portraits/{name}.svg", "portraits/motions.xml"],
            () => People.Draw(size, size, canvas => People.Draw(canvas, "portraits/" + name, face, head, scale, without)),
            $"{size} {face} {head} {scale} {without}"
        );
}
