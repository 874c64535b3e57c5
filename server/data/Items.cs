namespace GameServer;

using System.Text.Json.Serialization;

/// <summary>Items whose ids the game itself knows.</summary>
static class ItemId
{
    public const int Premium = 1;
    public const int Money = 3;
    public const int Exchange = 4;
    public const int Ap = 5;
}

/// <summary>What the player owns by the piece.</summary>
sealed class Items
{
    int premiumSpent;

    public SortedDictionary<int, Item> Owned { get; set; } = [];

    [JsonIgnore]
    public HashSet<int> Touched { get; } = [];

    public int Count(int id) => Owned.TryGetValue(id, out var item) ? item.Total : 0;

    public void Add(int id, int count, bool paid = false)
    {
        if (count < 0)
            throw new ArgumentOutOfRangeException(nameof(count));
        var item = Touch(id);
        if (paid)
            item.paid_count = (int)Math.Min(int.MaxValue, (long)item.paid_count + count);
        else
            item.free_count = (int)Math.Min(int.MaxValue, (long)item.free_count + count);
    }

    /// <summary>Takes free pieces first, then paid ones; refused when there are too few.</summary>
    public void Pay(int id, long count)
    {
        if (count < 0 || Count(id) < count)
            throw new Refusal(AppStatus.Ignore, $"not enough of item {id}");
        var item = Touch(id);
        var free = (int)Math.Min(item.free_count, count);
        item.free_count -= free;
        item.paid_count -= (int)count - free;
        if (id == ItemId.Premium)
            premiumSpent += (int)count;
    }

    /// <summary>The gems paid since this was last asked.</summary>
    public int TakePremiumSpent() => Interlocked.Exchange(ref premiumSpent, 0);

    public void Set(int id, int count)
    {
        var item = Touch(id);
        item.paid_count = Math.Min(item.paid_count, count);
        item.free_count = count - item.paid_count;
    }

    Item Touch(int id)
    {
        Touched.Add(id);
        if (!Owned.TryGetValue(id, out var item))
        {
            item = new Item { id = id };
            Owned[id] = item;
        }
        return item;
    }

    public Response.Item Record() => Record(Owned.Values);

    /// <summary>Only what this call has changed.</summary>
    public Response.Item Changes() => Record(Touched.Order().Select(id => Owned[id]));

    static Response.Item Record(IEnumerable<Item> items) =>
        new()
        {
            list =
            [
                .. items.Select(item => new Response.Item.List
                {
                    id = item.id,
                    paid_count = item.paid_count,
                    free_count = item.free_count,
                }),
            ],
        };

    public sealed class Item
    {
        public int id;
        public int paid_count;
        public int free_count;

        [JsonIgnore]
        public int Total => (int)Math.Min(int.MaxValue, (long)paid_count + free_count);
    }
}
