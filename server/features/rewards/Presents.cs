namespace GameServer;

/// <summary>The post box: presents wait here until they are fetched.</summary>
sealed class Presents
{
    public int Next { get; set; } = 1;
    public List<Present> All { get; set; } = [];

    public sealed class Present
    {
        public int id;
        public Words title = new(),
            message = new();
        public string sent = "";

        /// <summary>Empty for a present that waits for ever.</summary>
        public string limit = "";
        public Reward reward = new();
    }

    public static void Add(Dictionary<string, Handler> routes) => routes["info/getPresent"] = Receive;

    /// <summary>The player's box, without the presents whose time is over.</summary>
    public static Presents Of(Call call)
    {
        var box = call.Player.Get<Presents>();
        box.All.RemoveAll(present => Wire.Date(present.limit) <= call.Now);
        return box;
    }

    /// <param name="hours">How long it waits; 0 is for ever, as nobody would tell a player who stays away that it has gone.</param>
    public static void Send(Call call, Words title, Words message, Reward reward, int hours = 0)
    {
        var box = Of(call);
        box.All.Add(
            new Present
            {
                id = box.Next++,
                title = title,
                message = message,
                sent = Wire.Date(call.Now),
                limit = hours > 0 ? Wire.Date(call.Now.AddHours(hours)) : "",
                reward = reward,
            }
        );
    }

    /// <summary>Sends several rewards; items of a kind come as one present.</summary>
    public static void SendAll(Call call, Words title, Words message, IEnumerable<Reward> rewards)
    {
        var (items, others) = (new SortedDictionary<int, int>(), new List<Reward>());
        foreach (var reward in rewards)
            if (reward.item_id > 0)
                items[reward.item_id] = items.GetValueOrDefault(reward.item_id) + reward.count;
            else
                others.Add(reward);
        foreach (var reward in items.Select(item => new Reward { item_id = item.Key, count = item.Value }).Concat(others))
            Send(call, title, message, reward);
    }

    public static Response.Present Record(Call call) =>
        new()
        {
            list =
            [
                .. from present in Of(call).All
                let reward = Rewards.Due(call, present.reward)
                select new Response.Present.List
                {
                    id = present.id,
                    type = 1,
                    title = present.title.For(call),
                    message = present.message.For(call),
                    sent_time = present.sent,
                    limit_time = present.limit,
                    reward_item = reward.ItemList(),
                    card_id = reward.card_id,
                    card_type = reward.card_type,
                    card_lv = reward.card_lv,
                    reward_collection = reward.CollectionList(),
                },
            ],
        };

    /// <summary>Hands out the named presents; one that is gone already or has expired is passed over.</summary>
    static Answer Receive(Call call)
    {
        var box = Of(call);
        var results = new List<PresentResult.List>();
        foreach (var id in call.Read<InfoGetPresentRequest>().present.Select(entry => entry.present_id).Distinct())
        {
            if (box.All.Find(present => present.id == id) is not { } present)
                continue;
            box.All.Remove(present);
            var reward = Rewards.Due(call, present.reward);
            results.Add(
                new()
                {
                    id = id,
                    reward_item = reward.ItemList(),
                    card_result = Rewards.Give(call, reward),
                    reward_collection = reward.CollectionList(),
                }
            );
        }
        return new() { new PresentResult { list = [.. results] } };
    }
}
