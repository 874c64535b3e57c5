/*
 * Ties a collection row to the card it belongs to, through the card tables of MetaGetData, and to
 * its release period.
 */
namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class MasterCollectionExtensions
{
    extension(MasterCollection.List row)
    {
        public bool IsHaveCard() => CardDataManager.IsHave(row.card_id, row.card_type);

        // Tries character cards before memory cards without looking at card_type, so an id found
        // in both gives the character's code.
        public string GetCardCode() =>
            ResponseCache.MetaGetData is not { } master
                ? ""
                : master.GetCharaCard(row.card_id)?.card_code ?? master.GetMemoryCard(row.card_id)?.card_code ?? "";

        /// <summary>The card it belongs to, 0 when there is none of that kind.</summary>
        public int GetCardId() =>
            (Network.CardType)row.card_type switch
            {
                Network.CardType.Memory => ResponseCache.MetaGetData?.GetMemoryCard(row.card_id)?.card_id ?? 0,
                Network.CardType.Character => ResponseCache.MetaGetData?.GetCharaCard(row.card_id)?.card_id ?? 0,
                _ => 0,
            };

        // The caller supplies the moment, so many rows can be tested against the same one.
        public bool IsValid(DateTime date) => Period.IsOpen(row.release_datetime, row.close_datetime, date);
    }
}
