/*
 * Answers whether a collection can be reached, using the cached master data and the entries of one
 * TargetAccess record. Without cached master data, or for an id it does not know, the answer is
 * false.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class TargetAccessExtensions
{
    extension(TargetAccess record)
    {
        /// <summary>Whether any way leads to the collection, through its card and that card's pieces too.</summary>
        public bool Exist(int collectionId)
        {
            var master = ResponseCache.MetaGetData;
            if (master?.GetCollection(collectionId) is not { } collection)
                return false;
            var cardId = collection.GetCardId();
            // With no card id, or once IsHaveCard holds, the card and fragment routes below are
            // not tried.
            if (cardId < 1 || collection.IsHaveCard())
                return collection.card_id > 0 && collection.card_type != 0
                    || record.GetTypeAndId(TaTargetType.Collection, collectionId) != null;
            return record.GetTypeAndId(TaTargetType.Card, cardId) != null
                || (master.master_fragment.list ?? []).Any(x =>
                    x.card_id == cardId && record.GetTypeAndId(TaTargetType.Item, x.item_id) != null
                );
        }
    }
}
