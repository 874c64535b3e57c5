namespace KITRA.Data;

using Row = KITRA.Network.Response.PresentResult.List;

/// <summary>What the presents just received gave, thing by thing.</summary>
public static class PresentResultManager
{
    public static readonly List<PresentResult> results = [];

    /// <summary>Takes over what the server handed out; a present that had gone already is not in it.</summary>
    public static void CreateResponse(Network.Response.PresentResult answer)
    {
        results.Clear();
        foreach (var row in answer.list ?? [])
        {
            if (row.card_result.card_id > 0)
                Add(new() { card_result = row.card_result });
            foreach (var item in row.reward_item)
                Add(new() { reward_item = [item] });
            foreach (var collection in row.reward_collection)
                Add(new() { reward_collection = [collection] });

            void Add(Row result)
            {
                result.id = row.id;
                results.Add(new PresentResult { Data = result });
            }
        }
    }

    public static List<PresentResult> GetResultCardOnly() => results.FindAll(x => x.IsCardResult);

    /// <summary>One thing.</summary>
    public sealed class PresentResult : Entry<Row>
    {
        public bool IsCardResult => Data is { card_result.card_id: > 0 };
    }
}
