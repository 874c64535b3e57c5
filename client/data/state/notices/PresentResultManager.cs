namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>What the presents just received gave, thing by thing; the post box shows it without waiting for the server.</summary>
public static class PresentResultManager
{
    public static readonly List<PresentResult> results = [];

    /// <summary>Also gives the player the cards at once.</summary>
    public static void CreateResponse(PresentDataManager.PresentData[] presents)
    {
        results.Clear();
        foreach (var row in presents.Select(x => x.Data))
        {
            if (row == null)
                continue;
            if (row.card_id > 0)
                Add(new() { card_result = CardResult.CreateCardResult(row.card_id, row.card_type, row.card_lv) });
            foreach (var item in row.reward_item)
                Add(new() { reward_item = [new() { item_id = item.item_id, count = item.count }] });
            foreach (var collection in row.reward_collection)
                Add(new() { reward_collection = [new() { collection_id = collection.collection_id }] });

            void Add(Network.Response.PresentResult.List result)
            {
                result.id = row.id;
                results.Add(new PresentResult { Data = result });
            }
        }
    }

    public static List<PresentResult> GetResultCardOnly() => results.FindAll(x => x.IsCardResult);

    /// <summary>One card, item or collection.</summary>
    public sealed class PresentResult : Entry<Network.Response.PresentResult.List>
    {
        public bool IsCardResult => Data is { card_result.card_id: > 0 };
    }
}
