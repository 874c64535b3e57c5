namespace GameServer;

using System.Text.Json.Serialization;

/// <summary>
/// What a player can do at once to win a duel: told after a lost one, and at a locked lantern of the map. The rows in
/// battle.json stand in order of importance, and of each target the first that fits is told.
/// </summary>
static class Advice
{
    public sealed class Row
    {
        public When when;

        /// <summary>Where the row's button leads; without one there is no button.</summary>
        [JsonConverter(typeof(JsonStringEnumConverter<TipTarget>))]
        public TipTarget target;
        public Words message = new();
    }

    [JsonConverter(typeof(JsonStringEnumConverter<When>))]
    public enum When
    {
        /// <summary>
        /// A troupe of the player's own danced, with empty places or although others have so much more power that the tempers
        /// of a main map do not make up for it.
        /// </summary>
        BestMatchIsBetter,

        /// <summary>The duel never joined three skills.</summary>
        ChainsWereShort,
        CardCanRise,
        NoCardCanRise,
        LetterCanBeOpened,

        /// <summary>The player has glow sticks or can buy some, and not every dancer of the duel had one.</summary>
        GlowSticksCanBeAdded,
    }

    /// <param name="longestChain">The most skills that were joined in the duel just lost; null on the map.</param>
    public static Tips.List[] For(Call call, int? longestChain = null)
    {
        var duel = longestChain == null ? null : call.Player.Get<Journey>().Current;
        var best = Teams.Strongest(call.Game, call.Player);
        var danced = duel == null ? best : CardsOf(call, duel);
        var isBestBetter = duel?.team > 0 && IsBetter(best, danced);
        // Raising a card that does not dance changes nothing at once.
        var card = CardToRaise(call, isBestBetter ? best : danced);
        var board = Gachas.BoardToOpen(call);
        return
        [
            .. call
                .Game.Rules.Get<BattleRules>("battle")
                .tips.Where(row => Fits(row.when))
                .DistinctBy(row => row.target)
                .Select(row => new Tips.List
                {
                    message = row.message.For(call),
                    target_type = (int)row.target,
                    target_id = row.target switch
                    {
                        TipTarget.Cards => card?.row.card_id ?? 0,
                        TipTarget.Gacha => board?.gacha_id ?? 0,
                        // The troupe that the preparation shows first; 0 is the best match.
                        TipTarget.Duel => isBestBetter ? 0 : duel?.team ?? 0,
                        _ => 0,
                    },
                }),
        ];

        bool Fits(When when) =>
            when switch
            {
                When.BestMatchIsBetter => isBestBetter,
                When.ChainsWereShort => longestChain < Teams.Slots,
                When.CardCanRise => card != null,
                When.NoCardCanRise => card == null,
                When.LetterCanBeOpened => board != null,
                When.GlowSticksCanBeAdded => duel?.items.Count(item => item > 0) is not Teams.Slots && CanGetGlowSticks(call),
                _ => throw new ArgumentOutOfRangeException(nameof(when)),
            };
    }

    static List<Card> CardsOf(Call call, Journey.Save duel) =>
        call.Player.Get<Cards>().All.FindAll(card => duel.cards.Contains(card.row.card_id));

    static bool IsBetter(List<Card> best, List<Card> danced)
    {
        static long PowerOf(List<Card> cards) => cards.Sum(card => card.row.Power);
        return best.Count > danced.Count || PowerOf(best) > 1.2 * PowerOf(danced);
    }

    /// <summary>
    /// The card to which a level adds most power. When none of them can gain one, the rarest that can grow in any way, also if
    /// it still stays at home: common cards are soon at their highest level.
    /// </summary>
    static Card? CardToRaise(Call call, List<Card> cards) =>
        cards
            .FindAll(card => CardCalls.CanRise(call, card))
            .MaxBy(card => CardMath.ParametersAt(call.Game, card, card.row.level + 1).Sum() - card.row.Power)
        ?? Teams
            .Promising(call.Game, call.Player)
            .Find(card => CardCalls.CanRise(call, card) || Trees.CanGrow(call, card) || Exceeds.CanUnlock(call, card));

    static bool CanGetGlowSticks(Call call) =>
        call
            .Game.Tables.All<MasterItem.List>()
            .Exists(item =>
                item.Type == ItemType.Cheering
                && (call.Player.Look<Items>().Count(item.item_id) > 0 || Shops.CanBuy(call, item.item_id))
            );
}
