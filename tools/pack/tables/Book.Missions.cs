namespace Pack.Tables;

partial class Book
{
    sealed class MissionDesign
    {
        public Dictionary<string, int> counts = [],
            go = [];
        public Dictionary<string, Words> titles = [];
        public List<Tab> tabs = [];

        /// <summary>The words of the tea break's logo.</summary>
        public Words? tea;
    }

    sealed class Tab
    {
        public int id;
        public string code = "";
        public bool selected;
        public Words title = new("", "", "", "");
        public List<Mission> missions = [];
        public BondSteps? bonds;
    }

    sealed class Mission
    {
        public int id,
            person;

        /// <summary>What the last order brings besides its own reward.</summary>
        public string card = "",
            frame = "";

        /// <summary>The picture that drifts behind its screen, and where a co-op mission's button leads.</summary>
        public string effect = "",
            go = "";

        /// <summary>The light on the tiles of a page whose orders are not done yet.</summary>
        public string light = "#FFFFFF";
        public Words title = new("", "", "", "");
        public Words? detail;
        public List<Order> orders = [];
        public Steps? steps;
        public SceneSteps? scenes;
    }

    sealed class Order
    {
        public int id,
            n,
            rp,
            scene;
        public string counts = "",
            name = "",
            card = "",
            frame = "",
            go = "";
        public Dictionary<string, int> gives = [];

        /// <summary>Scraps of cards, by the card's code.</summary>
        public Dictionary<string, int> scraps = [];
        public Words? title;
    }

    /// <summary>The same thing counted further and further.</summary>
    sealed class Steps
    {
        public int first_id;
        public string counts = "",
            go = "";

        /// <summary>From this number on the orders lead to another place; 0 for never.</summary>
        public int far;
        public string go_far = "";
        public int[] at = [];
        public Dictionary<string, int>[] gives = [];
    }

    sealed class SceneSteps
    {
        public int first_id,
            rp;
        public Dictionary<string, int> gives = [];
    }

    sealed class BondSteps
    {
        public int first_mission,
            first_id;
        public int[] at = [];

        /// <summary>The level that brings the frame named after the person. Its order has the last of the person's ten numbers: levels may be added.</summary>
        public int frame_at;
        public Dictionary<string, int>[] gives = [];
        public Words title = new("", "", "", "");
    }

    /// <summary>The numbers of a tab's kind and of its missions'.</summary>
    static readonly Dictionary<string, (int Tab, int Mission)> tabKinds = new()
    {
        ["beginner"] = (1, 1),
        ["daily"] = (3, 2),
        ["chain"] = (4, 3),
        ["people"] = (5, 4),
        ["buying"] = (2, 5),
        ["spending"] = (2, 6),
        ["together"] = (2, 7),
    };

    void AddMissions()
    {
        var rules = design.Read<MissionDesign>("missions");
        Add(
            "mission",
            rules.tabs.Select(tab => new
            {
                sec = tab.id,
                tab.title,
                tab.id,
                tab_code = tab.code,
                tab_type = tabKinds[tab.code].Tab,
                is_select = tab.selected ? 1 : 0,
                mission = tab
                    .missions.Concat(Bonds(tab.bonds))
                    .Select(mission => Row(rules, mission, tabKinds[tab.code].Mission)),
            }),
            "tab"
        );
    }

    IEnumerable<Mission> Bonds(BondSteps? bonds) =>
        bonds == null
            ? []
            : people
                .Take(Students)
                .Select(
                    (person, i) =>
                        new Mission
                        {
                            id = bonds.first_mission + i,
                            person = person.id,
                            title = bonds.title.Put("{name}", NameOf(person.id)),
                            orders =
                            [
                                .. bonds
                                    .at.Select(
                                        (level, step) =>
                                            new Order
                                            {
                                                id = bonds.first_id + i * 10 + step,
                                                counts = "bond",
                                                n = level,
                                                go = "home",
                                                gives = bonds.gives[step],
                                            }
                                    )
                                    .Append(
                                        new()
                                        {
                                            id = bonds.first_id + i * 10 + 9,
                                            counts = "bond",
                                            n = bonds.frame_at,
                                            go = "home",
                                            frame = person.name,
                                        }
                                    )
                                    .OrderBy(order => order.n),
                            ],
                        }
                );

    object Row(MissionDesign rules, Mission mission, int type)
    {
        var orders = mission.orders;
        if (mission.steps is { } steps)
            orders =
            [
                .. steps.at.Select(
                    (n, i) =>
                        new Order
                        {
                            id = steps.first_id + i,
                            counts = steps.counts,
                            n = n,
                            go = steps.far > 0 && n >= steps.far ? steps.go_far : steps.go,
                            gives = steps.gives[i],
                        }
                ),
            ];
        if (mission.scenes is { } scenes)
            orders =
            [
                .. mainScenes
                    .Skip(3)
                    .Select(
                        (scene, i) =>
                            new Order
                            {
                                id = scenes.first_id + i,
                                counts = "scene",
                                n = 1,
                                rp = scenes.rp,
                                gives = scenes.gives,
                                scene = scene.Id,
                                title = rules.titles["scene"].Put("{no}", scene.No).Put("{name}", scene.Name),
                            }
                    ),
            ];
        var card = mission.card == "" ? null : CardOf(mission.card);
        int Place(string go) =>
            rules.go.GetValueOrDefault(go) is > 0 and var place ? place : throw design.Unknown("place to go", go);
        Words TitleOf(string counts) =>
            rules.titles.GetValueOrDefault(counts) ?? throw design.Unknown("title for orders that count", counts);
        return new
        {
            mission_id = mission.id,
            mission_type = type,
            event_mission_type = orders[0].counts switch
            {
                "bought" => 1,
                "spent" => 2,
                _ => 0,
            },
            mission_code = FormattableString.Invariant($"mission_{mission.id}"),
            mission_title = mission.title,
            background_type = mission.effect == "" ? 1 : 2,
            effect_type = Flight(mission.effect),
            texture = mission.effect,
            character_id = mission.person,
            card_id = card?.Id ?? 0,
            card_type = card?.Type ?? 0,
            card_lv = card == null ? 0 : 1,
            collection_id = mission.frame == "" ? 0 : FrameEntry(mission.frame),
            text_period_color = "",
            order_color = mission.light,
            clear_order_color = "#FFFFFF",
            detail = mission.detail ?? mission.title,
            access = mission.go == "" ? [] : new[] { new { access_type = Place(mission.go), id = 0 } },
            order = orders.Select(
                (order, i) =>
                    new
                    {
                        order_id = order.id,
                        order_type = rules.counts.GetValueOrDefault(order.counts) is > 0 and var kind
                            ? kind
                            : throw design.Unknown("thing to count", order.counts),
                        sort_no = i + 1,
                        is_charge = order.counts == "bought" ? 1 : 0,
                        order_title = order.title
                            ?? (
                                order.name != ""
                                    ? design.Text(order.name)
                                    : TitleOf(order.counts).Put("{n}", FormattableString.Invariant($"{order.n:#,0}"))
                            ),
                        need_value = order.n,
                        reward_item = Gifts(order.gives, mission.person)
                            .Concat(
                                order.scraps.Select(scrap => new
                                {
                                    item_id = CardOf(scrap.Key).Id + ScrapId,
                                    count = scrap.Value,
                                })
                            ),
                        card_id = order.card == "" ? 0 : CardOf(order.card).Id,
                        card_type = order.card == "" ? 0 : CardOf(order.card).Type,
                        collection_id = 0,
                        reward_collection = order.frame == "" ? [] : new[] { new { collection_id = FrameEntry(order.frame) } },
                        lv = order.card == "" ? 0 : 1,
                        reward_rp = order.rp,
                        access = order.scene > 0
                            ?
                            [
                                new
                                {
                                    access_type = 2,
                                    id = order.scene,
                                    is_able = 1,
                                },
                            ]
                        : order.go == "" ? []
                        : new[]
                        {
                            new
                            {
                                access_type = Place(order.go),
                                id = 0,
                                is_able = 1,
                            },
                        },
                    }
            ),
        };
    }
}
