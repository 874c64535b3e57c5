namespace GameServer;

using StepStatus = KITRA.Network.Response.PartSave.ScenarioAndTouchStatus;

/// <summary>The player's way through a story: start, break, end, choices, gains and purchases.</summary>
static class StoryCalls
{
    /// <summary>Texts that a story may keep for itself.</summary>
    const int MostValues = 20;

    /// <summary>Bytes for all stories of a player. A chat keeps all that was written, in four languages: some ten thousand.</summary>
    const int MostText = 1_000_000;

    /// <summary>Of the last entry, which the list of chats shows. One in four languages has up to 450; cut short it could not be read.</summary>
    const int MostLetters = 1000;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["scenario/start"] = Start;
        routes["scenario/resume"] = Resume;
        routes["scenario/break"] = Break;
        routes["scenario/end"] = End;
        routes["scenario/select"] = Select;
        routes["scenario/lpPoint"] = GainLp;
        routes["scenario/buyMovie"] = call =>
        {
            var request = call.Read<ScenarioBuyMovieRequest>();
            return Buy(call, request.movie_id, PointKind.Movie, request.character_id);
        };
        routes["scenario/buyPhoto"] = call =>
        {
            var request = call.Read<ScenarioBuyPhotoRequest>();
            return Buy(call, request.photo_id, PointKind.Photo, request.character_id);
        };
        routes["scenario/open"] = CardStories.Open;
        routes["scenario/skip"] = Skip;
    }

    static Answer Start(Call call)
    {
        var request = call.Read<ScenarioStartRequest>();
        var ids = request
            .scenario.Select(entry => entry.scenario_id)
            .Append(request.scenario_id)
            .Where(id => id > 0)
            .Distinct()
            .ToList();
        if (ids.Count == 0)
            throw new Refusal(AppStatus.Ignore, "no story named");
        foreach (var id in ids)
            call.Game.Tables.Get<MasterScenario.List>(id);
        Step(call, ids[0], StepStatus.IN_PROGRESS);
        return Begin(call, ids);
    }

    static Answer Resume(Call call) =>
        Begin(call, [call.Game.Tables.Get<MasterScenario.List>(call.Read<ScenarioResumeRequest>().scenario_id).scenario_id]);

    static Answer Begin(Call call, List<int> ids)
    {
        var points = StoryRules.Of(call.Game, ids[0]).ToLookup(point => point.kind);
        return new()
        {
            new Scenario
            {
                scenario_id = ids[0],
                scenario_code = call.Game.Tables.Find<MasterScenario.List>(ids[0])!.scenario_code,
                select =
                [
                    .. points[PointKind.Select]
                        .Select(point => new Scenario.Select
                        {
                            id = point.id,
                            code = point.code,
                            cost_hc = point.cost,
                            reward_lp = point.lp,
                        }),
                ],
                lp_point =
                [
                    .. points[PointKind.Lp]
                        .Select(point => new Scenario.LpPoint
                        {
                            id = point.id,
                            code = point.code,
                            reward_lp = point.lp,
                        }),
                ],
                movie =
                [
                    .. points[PointKind.Movie]
                        .Select(point => new Scenario.Movie
                        {
                            id = point.id,
                            code = point.code,
                            cost_hc = point.cost,
                            reward_lp = point.lp,
                        }),
                ],
                photo =
                [
                    .. points[PointKind.Photo]
                        .Select(point => new Scenario.Photo
                        {
                            id = point.id,
                            code = point.code,
                            cost_hc = point.cost,
                            reward_lp = point.lp,
                        }),
                ],
            },
            Record(call, ids),
            call.Player.Get<Stories>().ParameterRecord(call.Game),
        };
    }

    static ScenarioSave Record(Call call, params IEnumerable<int> ids) => new() { list = [.. ids.Select(id => Row(call, id))] };

    static ScenarioSave.List Row(Call call, int id)
    {
        var save = call.Player.Get<Stories>().All.GetValueOrDefault(id) ?? new Stories.Save();
        // A story seen before its time gives nothing, so the player is told of nothing to claim.
        var isReached = StoryPlaces.IsReached(call, id);
        var points = StoryRules.Of(call.Game, id).Where(point => isReached || point.cost > 0).ToLookup(point => point.kind);
        int Done(StoryRules.Point point) => save.done.Contains(point.id) ? 1 : 0;
        return new()
        {
            id = id,
            code = call.Game.Tables.Find<MasterScenario.List>(id)!.scenario_code,
            is_clear = save.clear ? 1 : 0,
            status =
                save.clear ? 2
                : save.progress > 0 ? 1
                : 0,
            select =
            [
                .. points[PointKind.Select]
                    .Select(point => new ScenarioSave.List.Select
                    {
                        id = point.id,
                        code = point.code,
                        is_paid = point.cost > 0 ? Done(point) : 0,
                        is_select = Done(point),
                    }),
            ],
            lp_point =
            [
                .. points[PointKind.Lp]
                    .Select(point => new ScenarioSave.List.LpPoint
                    {
                        id = point.id,
                        code = point.code,
                        is_get = Done(point),
                    }),
            ],
            movie =
            [
                .. points[PointKind.Movie]
                    .Select(point => new ScenarioSave.List.Movie
                    {
                        id = point.id,
                        code = point.code,
                        is_get = Done(point),
                    }),
            ],
            photo =
            [
                .. points[PointKind.Photo]
                    .Select(point => new ScenarioSave.List.Photo
                    {
                        id = point.id,
                        code = point.code,
                        is_get = Done(point),
                    }),
            ],
            scenario_value =
            [
                .. call.Database.All(
                    "SELECT name, value FROM story_value WHERE player = $1 AND scenario = $2",
                    row => new ScenarioSave.List.ScenarioValue { key = row.GetString(0), value = row.GetString(1) },
                    call.Player.Id,
                    id
                ),
            ],
            progress = save.progress,
        };
    }

    static Stories.Save Keep(Call call, ScenarioBreakRequest request)
    {
        call.Game.Tables.Get<MasterScenario.List>(request.scenario_id);
        var save = call.Player.Get<Stories>().Touch(request.scenario_id);
        save.progress = Math.Max(0, request.progress);
        save.last = string.Concat(request.last_message.EnumerateRunes().Take(MostLetters));
        foreach (var value in request.scenario_value.Take(10).Where(value => value.key.Length < 100))
            call.Database.Run(
                $"""
                INSERT OR REPLACE INTO story_value SELECT $1, $2, $3, $4
                WHERE (SELECT count(*) FROM story_value WHERE player = $1 AND scenario = $2 AND name <> $3) < {MostValues}
                AND (SELECT coalesce(sum(octet_length(value)), 0) FROM story_value WHERE player = $1) + octet_length($4) <= {MostText}
                """,
                call.Player.Id,
                request.scenario_id,
                value.key,
                value.value
            );
        return save;
    }

    static Answer Break(Call call)
    {
        var request = call.Read<ScenarioBreakRequest>();
        if (StoryPlaces.IsReached(call, request.scenario_id))
            Keep(call, request);
        return Saved(call, request.scenario_id);
    }

    static Answer End(Call call)
    {
        var request = call.Read<ScenarioEndRequest>();
        var id = request.scenario_id;
        if (!StoryPlaces.IsReached(call, id))
            return Saved(call, id); // looked at before its time
        if (request.is_memory == 1) // read again: changes nothing, unless "Mark all read" had passed over it
        {
            call.Player.Get<Stories>().All.GetValueOrDefault(id)?.skipped = false;
            Missions.CountAgain(call, Deed.Story);
            return Saved(call, id);
        }
        var save = Keep(call, request);
        if (save.clear)
            Missions.CountAgain(call, Deed.Story);
        else
        {
            Missions.Count(call, Deed.Story);
            Calls.Hear(call, id);
        }
        save.clear = true;
        save.skipped = request.is_skip == 1;
        var stories = call.Player.Get<Stories>();
        foreach (var parameter in request.parameter.Take(100))
            if (StoryRules.Parameters(call.Game).ContainsValue(parameter.parameter_id))
                stories.Parameters[parameter.parameter_id] = parameter.value;
        var free = StoryRules.Of(call.Game, id).FindAll(point => point.kind == PointKind.Select && point.cost == 0);
        foreach (var choice in request.select)
            if (free.Exists(point => point.id == choice.select_id))
                save.done.Add(choice.select_id);
        Step(call, id, StepStatus.END);
        Parts.ClearIfRead(call);
        return Saved(call, id);
    }

    static Answer Saved(Call call, int id)
    {
        call.Game.Tables.Get<MasterScenario.List>(id);
        return new() { Record(call, id), call.Player.Get<Stories>().ParameterRecord(call.Game) };
    }

    /// <summary>Tells the quest part in progress how far its story is.</summary>
    static void Step(Call call, int scenario, StepStatus status)
    {
        if (call.Player.Get<Journey>().Current.stories.Find(story => story.id == scenario) is { } story)
            story.status = story.status > status ? story.status : status;
    }

    static Answer Select(Call call)
    {
        var (scenario, point) = StoryRules.Get(call, call.Read<ScenarioSelectRequest>().select_id, PointKind.Select);
        if (call.Player.Get<Stories>().Touch(scenario).done.Add(point.id) && point.cost > 0)
            call.Player.Get<Items>().Pay(ItemId.Premium, point.cost);
        return new() { Record(call, scenario) };
    }

    static Answer GainLp(Call call)
    {
        var request = call.Read<ScenarioLpPointRequest>();
        var (scenario, point) = StoryRules.Get(call, request.lp_point_id, PointKind.Lp);
        if (call.Player.Get<Stories>().Touch(scenario).done.Add(point.id))
            Bonds.Gain(call, call.Game.Tables.Get<MasterCharacter.List>(request.character_id).character_id, point.lp);
        return new() { Record(call, scenario) };
    }

    static Answer Buy(Call call, int id, PointKind kind, int character)
    {
        var (scenario, point) = StoryRules.Get(call, id, kind);
        if (call.Player.Get<Stories>().Touch(scenario).done.Add(point.id))
        {
            call.Player.Get<Items>().Pay(ItemId.Premium, point.cost);
            Bonds.Gain(call, character, point.lp);
        }
        return new() { Record(call, scenario) };
    }

    /// <summary>Marks unread chats as skipped, all in one call.</summary>
    static Answer Skip(Call call)
    {
        var asked = call.Read<ScenarioSkipRequest>().scenario.Select(entry => entry.scenario_id).ToHashSet();
        foreach (var chat in Talks.Open(call).Where(chat => asked.Contains(chat.scenario_id)))
        {
            var save = call.Player.Get<Stories>().Touch(chat.scenario_id);
            if (!save.clear)
            {
                save.clear = true;
                save.skipped = true;
            }
        }
        return new() { Talks.Record(call) };
    }
}
