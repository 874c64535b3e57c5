namespace KITRA.Network.Response;

using KITRA.Data;

public partial class CardResult
{
    const int HighestSkill = 10;

    Action? takeBack;

    /// <summary>Gives the player a card at once, as the server will: a new one, a better skill, or items for one more of the best.</summary>
    public static CardResult CreateCardResult(int cardId, int cardType, int cardLv)
    {
        var result = new CardResult
        {
            card_id = cardId,
            card_type = cardType,
            card_lv = cardLv,
        };
        if (cardType == (int)CardType.Character && CardDataManager.GetCharaCardByCardID(cardId) is { } chara)
        {
            result.Improve(ref chara.charaCard.skill_level, chara.master_charaCard?.rarity ?? 0);
            chara.Reset();
            if (result.ResultType == (int)GachaResultType.Overlaid)
                result.takeBack = () =>
                {
                    chara.charaCard.skill_level--;
                    chara.Reset();
                };
        }
        else if (cardType == (int)CardType.Character)
        {
            var row = CardDataManager.GetCharaCardByCardID_NoUser(cardId, cardLv).charaCard;
            CardDataManager.SetCard(new() { list = [row] });
            result.result_type = (int)GachaResultType.Gain;
            result.takeBack = () => CardDataManager.chara.RemoveAll(card => card.charaCard == row);
        }
        else if (cardType == (int)CardType.Memory && CardDataManager.GetMemoryCardByCardID(cardId) is { } memory)
        {
            result.Improve(ref memory.memoryCard.skill_level, memory.master_memoryCard?.rarity ?? 0);
            memory.Reset();
            if (result.ResultType == (int)GachaResultType.Overlaid)
                result.takeBack = () =>
                {
                    memory.memoryCard.skill_level--;
                    memory.Reset();
                };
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

    void Improve(ref int skillLevel, int rarity)
    {
        if (skillLevel < HighestSkill)
        {
            skillLevel++;
            result_type = (int)GachaResultType.Overlaid;
            return;
        }
        result_type = (int)GachaResultType.Release;
        item = CreateReleaseItem(rarity);
        var owned = ItemDataManager.items.Get(ReleaseItemId)?.Data;
        var row = new Network.Response.Item.List
        {
            id = ReleaseItemId,
            paid_count = owned?.paid_count ?? 0,
            free_count = (owned?.free_count ?? 0) + rarity,
        };
        ItemDataManager.Set(new() { list = [row] });
        takeBack = () => row.free_count -= rarity;
    }
}
