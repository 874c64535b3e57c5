namespace KITRA.Data;

using static KITRA.Data.CardDataManager;

public static partial class TeamDataManager
{
    /// <summary>The strongest cards for this battle, one of each character; the first slot may be kept for one character.</summary>
    public static TeamData GetRecommended(int centerCharaId)
    {
        Ranking charas = new(),
            memories = new();
        foreach (var card in GetCharaCardList(CardSortType.rare, true, null, null, false))
            charas.Enter(
                new(card.charaCard.card_id, card.totalParam_useTeamDataSin, card.master_charaCard?.chara_id ?? 0),
                centerCharaId
            );
        foreach (var card in GetMemoryCardList(CardSortType.rare, true, null, null, false))
            memories.Enter(new(card.memoryCard.card_id, card.totalParam_useTeamDataSin, 0), 0);
        saveRecommendedTeam = new()
        {
            team = TeamData.Row(0, "", charas.GetNoList(centerCharaId != 0), memories.GetNoList(false)),
        };
        return saveRecommendedTeam;
    }

    /// <summary>The best cards, no two of one character unless that is 0.</summary>
    sealed class Ranking
    {
        internal readonly record struct Place(int No, int Param, int Id);

        readonly Place[] places = new Place[TeamData.Slots];

        /// <summary>The first place is only for the center character, who takes no other.</summary>
        public void Enter(Place card, int center, int from = 0)
        {
            for (var at = from; at < places.Length; at++)
            {
                var isOpen = at > 0 || center == 0 || card.Id == center;
                if (isOpen && places[at].Param < card.Param)
                {
                    Take(at, card);
                    return;
                }
                if (card.Id != 0 && (places[at].Id == card.Id || at == 0 && card.Id == center))
                    return;
            }
        }

        /// <summary>The first place from this one on that holds the character.</summary>
        int? GetSameData(int id, int from) =>
            Array.FindIndex(places, from, place => place.Id == id) is >= 0 and var at ? at : null;

        void Take(int at, Place card)
        {
            var before = places[at];
            places[at] = card;
            if (card.Id != 0 && before.Id == card.Id)
                return;
            if (card.Id != 0 && GetSameData(card.Id, at + 1) is { } later)
                places[later] = default;
            if (before.No != 0)
                Enter(before, 0, at + 1);
        }

        /// <summary>Best first, without gaps; the center's place stays even when it is empty.</summary>
        public int[] GetNoList(bool isCenterKept) =>
            [.. places.Where((x, at) => x.No != 0 || at == 0 && isCenterKept).Select(x => x.No)];
    }
}
