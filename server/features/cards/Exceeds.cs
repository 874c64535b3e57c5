namespace GameServer;

/// <summary>Stages above the normal level cap, for cards at their highest rank.</summary>
static class Exceeds
{
    public const int LevelsPerStage = 10;
    const int IdsPerCard = 100;

    public sealed class Stage
    {
        public int money;

        /// <summary>Surplus pieces for each step of rarity.</summary>
        public int exchange;
    }

    static List<Stage> Stages(Game game) => game.Rules.Get<List<Stage>>("exceed");

    /// <summary>A card grows as many levels beyond its cap as it has below it.</summary>
    public static int StagesOf(Game game, CardRow card) => Math.Min(card.rarity, Stages(game).Count);

    public static Answer Get(Call call) =>
        new()
        {
            Record(call, call.Player.Get<Cards>().Get(call.Read<CardGetExceedRequest>().card_id)),
            Access.Of(call, new[] { ItemId.Exchange }),
        };

    public static Answer Unlock(Call call)
    {
        var id = call.Read<CardUnlockExceedRequest>().exceed_id;
        var card = call.Player.Get<Cards>().Change(id / IdsPerCard);
        var master = call.Game.Tables.Card(card.type, card.row.card_id)!;
        if (id % IdsPerCard != card.exceeds + 1 || !IsNextOpen(call.Game, card))
            throw new Refusal(AppStatus.Ignore, $"stage {id} cannot be opened");

        var stage = Stages(call.Game)[card.exceeds];
        var items = call.Player.Get<Items>();
        items.Pay(ItemId.Money, Birthdays.GrowthPrice(call, stage.money));
        items.Pay(ItemId.Exchange, stage.exchange * master.rarity);
        card.exceeds++;
        CardMath.Refresh(call.Game, card);
        return new() { Record(call, card) };
    }

    /// <summary>The card's next stage can be opened now, and the player can pay for it.</summary>
    public static bool CanUnlock(Call call, Card card)
    {
        if (!IsNextOpen(call.Game, card))
            return false;
        var stage = Stages(call.Game)[card.exceeds];
        var items = call.Player.Look<Items>();
        return items.Count(ItemId.Money) >= Birthdays.GrowthPrice(call, stage.money)
            && items.Count(ItemId.Exchange) >= stage.exchange * call.Game.Tables.Card(card.type, card.row.card_id)!.rarity;
    }

    static bool IsNextOpen(Game game, Card card)
    {
        var master = game.Tables.Card(card.type, card.row.card_id)!;
        return card.exceeds < StagesOf(game, master) && card.row.rank >= master.rarity && card.row.level >= card.row.max_level;
    }

    static CardExceed Record(Call call, Card card)
    {
        var game = call.Game;
        var master = game.Tables.Card(card.type, card.row.card_id)!;
        var cap = CardMath.CapOf(master.rarity);
        return new()
        {
            is_open = 1,
            card_id = master.card_id,
            pin_position = master.card_id * IdsPerCard + card.exceeds + 1,
            exceed =
            [
                .. Stages(game)
                    .Take(StagesOf(game, master))
                    .Select(
                        (stage, i) =>
                            new CardExceed.Exceed
                            {
                                exceed_id = master.card_id * IdsPerCard + i + 1,
                                max_level = cap + (i + 1) * LevelsPerStage,
                                need_level = cap + i * LevelsPerStage,
                                money = Birthdays.GrowthPrice(call, stage.money),
                                cost =
                                [
                                    new()
                                    {
                                        cost_no = 1,
                                        item_id = ItemId.Exchange,
                                        need_count = stage.exchange * master.rarity,
                                    },
                                ],
                                unlock_status = (int)(
                                    i < card.exceeds ? UnlockStatus.released
                                    : i == card.exceeds && card.row.level >= cap + i * LevelsPerStage ? UnlockStatus.releaseable
                                    : UnlockStatus.unreleseable
                                ),
                            }
                    ),
            ],
        };
    }
}
