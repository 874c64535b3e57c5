namespace KITRA.Network.Response;

using KITRA.Data;

public partial class CardResult
{
    const int HighestSkill = 10;

    /// <summary>Gives the player a card at once, as the server will: a new one, a better skill, or items for one more of the best.</summary>
    public static CardResult CreateCardResult(int cardId, int cardType, int cardLv)
    {
        var result = new CardResult
        {
            card_id = cardId,
            card_type = cardType,
            card_lv = cardLv,
        };
        if (cardType == (int)CardType.Character)
        {
            var card = CardDataManager.GetCharaCardByCardID(cardId);
            if (card == null)
                CardDataManager.SetCard(new() { list = [CardDataManager.GetCharaCardByCardID_NoUser(cardId, cardLv).charaCard] });
            result.Receive(card != null, ref (card?.charaCard ?? new()).skill_level, card?.master_charaCard?.rarity ?? 0);
            card?.Reset();
        }
        else if (cardType == (int)CardType.Memory)
        {
            var card = CardDataManager.GetMemoryCardByCardID(cardId);
            if (card == null)
                CardDataManager.SetMemory(
                    new() { list = [CardDataManager.GetMemoryCardByCardID_NoUser(cardId, cardLv).memoryCard] }
                );
            result.Receive(card != null, ref (card?.memoryCard ?? new()).skill_level, card?.master_memoryCard?.rarity ?? 0);
            card?.Reset();
        }
        return result;
    }

    void Receive(bool isOwned, ref int skillLevel, int rarity)
    {
        result_type = (int)(
            !isOwned ? GachaResultType.Gain
            : skillLevel < HighestSkill ? GachaResultType.Overlaid
            : GachaResultType.Release
        );
        if (result_type == (int)GachaResultType.Overlaid)
            skillLevel++;
        if (result_type != (int)GachaResultType.Release)
            return;
        item = CreateReleaseItem(rarity);
        var owned = ItemDataManager.items.Get(ReleaseItemId)?.Data;
        ItemDataManager.Set(
            new()
            {
                list =
                [
                    new()
                    {
                        id = ReleaseItemId,
                        paid_count = owned?.paid_count ?? 0,
                        free_count = (owned?.free_count ?? 0) + rarity,
                    },
                ],
            }
        );
    }
}
