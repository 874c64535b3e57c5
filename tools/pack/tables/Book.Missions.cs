using System.Text.Json;

namespace Pack.Tables;

partial class Book
{
    sealed class MissionDesign
    {
        public Dictionary<string, int> counts = [];
        public Dictionary<string, Words> titles = [];
        public List<Tab> tabs = [];
    }

    sealed class Tab
    {
        public int id, type;
        public string code = "";
        public bool selected;
        public Words title = new("", "", "", "");
        public List<Mission> missions = [];
        public BondSteps? bonds;
    }

    sealed class Mission
    {
        public int id, type, person;
        public string card = "";
        public Words title = new("", "", "", "");
        public Words? detail;
        public List<Order> orders = [];
        public Steps? steps;
        public SceneSteps? scenes;
    }

    sealed class Order
    {
        public int id, n, rp, go, scene;
        public string counts = "", name = "";
        public int[][] gives = [];
        public Words? title;
    }

    /// <summary>The same thing counted further and further.</summary>
    sealed class Steps
    {
        public int first_id, go;
        public string counts = "";
        public int[] at = [];
        public int[][][] gives = [];
    }

    sealed class SceneSteps
    {
        public int first_id, rp;
        public int[][] gives = [];
    }

    sealed class BondSteps
    {
        public int first_mission, first_id;
        public int[] at = [];
        /// <summary>An item and its count; "gift" is the person's own.</summary>
        public JsonElement[][] gives = [];
        public Words title = new("", "", "", "");
    }

    const int Panel = 1, Daily = 2, Chain = 3, OfPerson = 4;

    void AddMissions()
    {
        var rules = design.Read<MissionDesign>("missions");
        Add("mission", rules.tabs.Select(tab => new
        {
            sec = tab.id, tab.title, tab.id, tab_code = tab.code, tab_type = tab.type, is_select = tab.selected ? 1 : 0,
            mission = tab.missions.Concat(Bonds(tab.bonds)).Select(mission => Row(rules, mission)),
        }), "tab");
    }

    IEnumerable<Mission> Bonds(BondSteps? bonds) => bonds == null ? [] : people.Take(Students).Select((person, i) => new Mission
    {
        id = bonds.first_mission + i, type = OfPerson, person = person.id, title = bonds.title.Put("{name}", NameOf(person.id)),
        orders = [.. bonds.at.Select((level, step) => new Order
        {
            id = bonds.first_id + i * 10 + step, counts = "bond", n = level, go = 7,
            gives = [[bonds.gives[step][0].ValueKind == JsonValueKind.String ? GiftFor(person.id) : bonds.gives[step][0].GetInt32(), bonds.gives[step][1].GetInt32()]],
        })],
    });

    object Row(MissionDesign rules, Mission mission)
    {
        const int quest = 5;
        var orders = mission.orders;
        if (mission.steps is { } steps)
            orders = [.. steps.at.Select((n, i) => new Order { id = steps.first_id + i, counts = steps.counts, n = n, go = steps.go, gives = steps.gives[i] })];
        if (mission.scenes is { } scenes)
            orders = [.. mainScenes.Skip(3).Select((scene, i) => new Order
            {
                id = scenes.first_id + i, counts = "scene", n = 1, rp = scenes.rp, gives = scenes.gives, scene = scene.Id, go = quest,
                title = rules.titles["scene"].Put("{name}", scene.Name),
            })];
        var card = mission.card == "" ? null : CardOf(mission.card);
        return new
        {
            mission_id = mission.id, mission_type = mission.type, event_mission_type = 0, mission_code = FormattableString.Invariant($"mission_{mission.id}"),
            mission_title = mission.title, background_type = 1, effect_type = 0, texture = "", character_id = mission.person,
            card_id = card?.Id ?? 0, card_type = card?.Type ?? 0, card_lv = card == null ? 0 : 1, collection_id = 0,
            text_period_color = "", order_color = "#4A2C6B", clear_order_color = "#2A1A45", detail = mission.detail ?? mission.title, access = Array.Empty<object>(),
            order = orders.Select((order, i) => new
            {
                order_id = order.id, order_type = rules.counts[order.counts], sort_no = i + 1, is_charge = 0,
                order_title = order.title ?? (order.name != "" ? design.Text(order.name) : rules.titles[order.counts].Put("{n}", order.n)),
                need_value = order.n, reward_item = order.gives.Select(give => new { item_id = ItemOf(give[0]).id, count = give[1] }),
                card_id = 0, card_type = 0, collection_id = 0, reward_collection = Array.Empty<object>(), lv = 0, reward_rp = order.rp,
                access = order.scene > 0 ? [new { access_type = 2, id = order.scene, is_able = 1 }]
                    : order.go == 0 ? [] : new[] { new { access_type = order.go, id = 0, is_able = 1 } },
            }),
        };
    }
}
