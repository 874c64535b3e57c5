namespace KITRA.Network.Response;

using KITRA.Data;

public partial class CardResult
{
    const int HighestSkill = 10;

    Action? takeBack;

    /// <summary>Adds a card ahead of the server: a new card, a higher skill level, or items once the skill is at its maximum.</summary>
    public static CardResult CreateCardResult(int cardId, int cardType, int cardLv)
    {
        var result = new CardResult
        {
            card_id = cardId,
            card_type = cardType,
            card_lv = cardLv,
        };
        if (cardType == (int)CardType.Character && CardDataManager.GetCharaCardByCardID(cardId) is { } chara)
            result.Improve(chara.charaCard.skill_level, chara.master_charaCard?.rarity ?? 0, by =>
            {
                chara.charaCard.skill_level += by;
                chara.Reset();
            });
        else if (cardType == (int)CardType.Memory && CardDataManager.GetMemoryCardByCardID(cardId) is { } memory)
            result.Improve(memory.memoryCard.skill_level, memory.master_memoryCard?.rarity ?? 0, by =>
            {
                memory.memoryCard.skill_level += by;
                memory.Reset();
            });
        else if (cardType == (int)CardType.Character)
        {
            var row = CardDataManager.GetCharaCardByCardID_NoUser(cardId, cardLv).charaCard;
            CardDataManager.SetCard(new() { list = [row] });
            result.result_type = (int)GachaResultType.Gain;
            result.takeBack = () => CardDataManager.chara.RemoveAll(card => card.charaCard == row);
        }
        else if (cardType == (int)CardType.Memory)
        {
            var row = CardDataManager.GetMemoryCardByCardID_NoUser(cardId, cardLv).memoryCard;
            CardDataManager.SetMemory(new() { list = [row] });
            result.result_type = (int)GachaResultType.Gain;
            result.takeBack = () => CardDataManager.memory.RemoveAll(card => card.memoryCard == row);
        }
        return result;
    }

    /// <summary>Takes the card back after the server has refused it. Rows that an answer has replaced since stay as they are.</summary>
    public void TakeBack() => takeBack?.Invoke();

    void Improve(int skillLevel, int rarity, Action<int> raiseSkill)
    {
        if (skillLevel < HighestSkill)
        {
            raiseSkill(1);
            result_type = (int)GachaResultType.Overlaid;
            takeBack = () => raiseSkill(-1);
            return;
        }
        result_type = (int)GachaResultType.Release;
        item = CreateReleaseItem(rarity);
        // The same row if there is one, so that several cards of one present can be taken back.
        var row = ItemDataManager.items.Get(ReleaseItemId)?.Data ?? new() { id = ReleaseItemId };
        row.free_count += rarity;
        ItemDataManager.Set(new() { list = [row] });
        takeBack = () => row.free_count -= rarity;
    }
}
