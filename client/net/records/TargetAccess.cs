namespace KITRA.Network.Response;

/// <summary>The ways by which cards, items and collections can be got.</summary>
public class TargetAccess : ResponseBase
{
    public Target[]? target;

    public Target? GetTypeAndId(TaTargetType type, int id) =>
        target?.FirstOrDefault(x => x.target_type == (int)type && x.id == id && x.access.Length > 0);

    /// <summary>Whether any way leads to the collection, through its card and that card's pieces too.</summary>
    public bool Exist(int collectionId)
    {
        var master = ResponseCache.MetaGetData;
        if (master?.GetCollection(collectionId) is not { } collection)
            return false;
        var cardId = collection.GetCardId();
        if (cardId < 1 || collection.IsHaveCard())
            return collection.card_id > 0 && collection.card_type != 0
                || GetTypeAndId(TaTargetType.Collection, collectionId) != null;
        return GetTypeAndId(TaTargetType.Card, cardId) != null
            || (master.master_fragment.list ?? []).Any(x =>
                x.card_id == cardId && GetTypeAndId(TaTargetType.Item, x.item_id) != null
            );
    }

    public class Target
    {
        public int target_type,
            id;
        public Access[] access = [];

        public bool IsHunt(int eventId) => access.Any(x => x.access_type == (int)TaAccessType.Hunt && x.id == eventId);

        public class Access
        {
            public int access_type,
                id,
                is_able;
        }
    }
}
