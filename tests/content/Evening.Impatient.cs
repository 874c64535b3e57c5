namespace Tests.Content;

using KITRA.SceneQuest.UI;

sealed partial class Evening
{
    bool isImpatient;

    /// <summary>
    /// An impatient newcomer's evening: straight on through the story. Only a defeat, or being told to, sends them to missions,
    /// letters and card levels; after a defeat they bring glow sticks, too.
    /// </summary>
    public async Task Rush()
    {
        isImpatient = true;
        lost.Clear();
        secondsTonight = duelsTonight = 0;
        eveningsSinceScene++;
        await Arrive();
        while (!IsLate && NextOfStory() is { } next && LossesTonight(next.Id) < LossesBeforeGivingUp)
        {
            if (IsToldToPrepare(next.Id))
                await Prepare(next.Id);
            if (Count(Ap) < (int)(Stage(next.Id)?["cost_ap"] ?? 0))
                return;
            await Enter(next);
            if (!cleared.Contains(next.Id))
                await Prepare(next.Id);
        }
        // The lantern stays dark for tonight.
        await Duel();
    }

    /// <summary>The lesson before the first boss says where gifts wait; later the forecast may say "Train first".</summary>
    bool IsToldToPrepare(int part) =>
        Stage(part) != null
        && !Tries.ContainsKey(part)
        && (part == SeasonTests.FirstBoss || BattlePrepareModalUI.IsHopeless(duels.Odds(part, LineupFor(part))));

    async Task Prepare(int duel)
    {
        await Missions();
        await Letters();
        foreach (var card in LineupFor(duel).Cards.ConvertAll(card => (int)card["card_id"]!))
            await OpenNodes(card);
        await LevelUp(duel);
    }

    Place? NextOfStory()
    {
        var next = places
            .Where(place => place.Type <= 3 && IsOfStory(place.Id) && !cleared.Contains(place.Id))
            .MinBy(place => place.Id);
        return next?.Level <= Level ? next : null;
    }
}
