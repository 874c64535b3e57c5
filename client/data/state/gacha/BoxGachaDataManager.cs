namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>What the player has drawn from the boxes of each event. It stays through a new start.</summary>
public static class BoxGachaDataManager
{
    static readonly Dictionary<int, BoxGachaData> boxGachas = [];

    public static void Set(int eventId, BoxGacha? data)
    {
        if (data == null)
            return;
        if (boxGachas.TryGetValue(eventId, out var known))
            known.Data = data;
        else
            boxGachas[eventId] = new BoxGachaData { Data = data };
    }

    public static BoxGachaData? Get(int eventId) => boxGachas.GetValueOrDefault(eventId);

    public static void Clear() => boxGachas.Clear();

    /// <summary>The boxes of one event.</summary>
    public sealed class BoxGachaData : Entry<BoxGacha>
    {
        /// <summary>How many of the draws left in the boxes the player's points pay for, the cheapest first.</summary>
        public int GetExecutableCount() => CountDraws(box => box.GetAllRemainingCount());

        /// <summary>The same, but a box gacha that fills again after its last box never runs out.</summary>
        public int GetPayableCount() =>
            CountDraws(box => box.Master is { IsLoop: true } ? int.MaxValue : box.GetAllRemainingCount());

        int CountDraws(Func<BoxGacha.List, int> stockOf)
        {
            var open = (Data?.list ?? []).Where(x => x.IsInPeriod && x.Master is { cost.Length: > 0 }).OrderBy(Price);
            var left = Data?.point ?? 0;
            var draws = 0;
            foreach (var box in open)
            {
                var price = Price(box);
                var count = price < 1 ? 0 : Math.Min(left / price, stockOf(box));
                left -= price * count;
                draws += count;
                if (left <= price)
                    break;
            }
            return draws;

            static int Price(BoxGacha.List box) => box.Master!.cost[0].need_count;
        }
    }
}
