namespace Tests.Content;

sealed partial class Evening
{
    const int GemsForTenLetters = 300;

    /// <summary>A newcomer who has not yet heard that cards have levels.</summary>
    public async Task GoStraightTo(int duel)
    {
        await Arrive();
        foreach (var scene in OpeningBefore(duel))
            await Enter(scene);
        await LookAtCards();
    }

    /// <summary>
    /// The newcomer goes on through the story until this duel. Then they claim what their missions brought, and spend all they
    /// have on letters and levels.
    /// </summary>
    public async Task GoOnTo(int duel)
    {
        foreach (var scene in OpeningBefore(duel))
        {
            await LevelUp(duel);
            await Enter(scene);
        }
        await Missions();
        await Letters();
        while (Count(Premium) >= GemsForTenLetters)
            await Open(302, 10);
        await LevelUp(duel);
    }

    IEnumerable<Place> OpeningBefore(int duel) =>
        places.Where(place =>
            IsOfStory(place.Id) && place.Id >= SeasonTests.FirstDuel && place.Id < duel && !cleared.Contains(place.Id)
        );

    /// <summary>The cheapest levels first, for those who would dance this duel.</summary>
    async Task LevelUp(int part)
    {
        while (
            LineupFor(part)
                .Cards.Where(card => (int)card["level"]! < (int)card["max_level"]!)
                .MinBy(card => (int)card["next_need_exp"]!)
                is { } next
            && (int)next["next_need_exp"]! <= Count(Money)
        )
            await Do("card/upLv", new { card_id = (int)next["card_id"]!, lv_count = 1 });
    }
}
