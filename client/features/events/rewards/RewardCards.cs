/*
 * Turns the reward cards of an event, from the hunt or from the ranking, into the entries that the
 * mission card list shows. Both properties share Cards, which also takes null for an event without
 * data and then gives an empty array.
 */
namespace KITRA.Data;

using Card = KITRA.SceneMission.MissionCardListModal.MissionCardListModalData;

/// <summary>The cards that an event has to win.</summary>
static class RewardCards
{
    extension(EventDataManager.EventData data)
    {
        public Card[] AllHantRewards_CardDatas => Cards(data.Data?.hunt.reward_card.Select(x => (x.card_id, x.card_type)));
        public Card[] AllRankingRewards_CardDatas => Cards(data.Data?.ranking.reward_card.Select(x => (x.card_id, x.card_type)));
    }

    static Card[] Cards(IEnumerable<(int Id, int Type)>? cards)
    {
        var head = LocalizeManager.Get("GACHA_MODAL_CARDLIST_PICKUP_EVENT");
        return
        [
            .. (cards ?? [])
                .Where(x => x.Id != 0 && x.Type != 0)
                .DistinctBy(x => x.Id)
                .Select(x =>
                {
                    // The type tells ViewCard how to look the id up. Of rewards with the same id
                    // only the first gets here, so its type counts.
                    var (chara, memory) = EventDataManager.ViewCard(x.Id, x.Type);
                    // The character's event id comes first, then the memory's; with neither, or
                    // with an unknown event, the name stays empty.
                    var eventId = chara?.master_charaCard?.event_id ?? memory?.master_memoryCard?.event_id;
                    return new Card
                    {
                        chara = chara,
                        memory = memory,
                        card_type = x.Type,
                        missionHead = head,
                        missionName = eventId is { } id ? EventDataManager.GetByEventID(id)?.EventTitle ?? "" : "",
                    };
                }),
        ];
    }
}
