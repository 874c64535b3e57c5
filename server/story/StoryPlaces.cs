namespace GameServer;

/// <summary>Where in the game each story is told. Only a story whose place the player has reached gives anything.</summary>
static class StoryPlaces
{
    sealed record Place(int Scenario, Func<Call, bool> IsReached);

    static ILookup<int, Place> All(Game game) =>
        game.Remember(() =>
            QuestMap
                .All(game)
                .Values.SelectMany(part =>
                    part.Node.scenario.Select(story => new Place(story.id, call =>
                        call.Player.Get<Journey>()[part.Id].is_play || QuestMap.IsOpen(call, part)
                    ))
                )
                .Concat(
                    game.Tables.All<MasterCardStory.List>()
                        .SelectMany(card => card.story)
                        .Select(story => new Place(story.id, call => CardStories.IsOpen(call, story)))
                )
                .Concat(
                    game.Tables.All<MasterChat.List>()
                        .Select(chat => new Place(chat.scenario_id, call => Talks.Open(call).Contains(chat)))
                )
                .Concat(
                    game.Tables.All<MasterPhone.List>()
                        .Select(phone => new Place(phone.scenario_id, call => Calls.IsOpen(call, phone)))
                )
                .Concat(Jobs.StoriesByJob(game).Select(job => new Place(job.Value, call => Jobs.WasDone(call, job.Key))))
                .ToLookup(place => place.Scenario)
        );

    /// <summary>Stories without a place are open to all: the opening tells some.</summary>
    public static bool IsReached(Call call, int scenario) =>
        !All(call.Game).Contains(scenario) || All(call.Game)[scenario].Any(place => place.IsReached(call));
}
