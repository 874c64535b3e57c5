namespace GameServer;

/// <summary>The player's way through a story: start, break, end, choices, gains and purchases.</summary>
static class StoryCalls
{
    /// <summary>Texts that a story may keep for itself.</summary>
    const int MostValues = 20;

    /// <summary>Bytes for all stories of a player. A chat keeps all that was written, in four languages: some ten thousand.</summary>
    const int MostText = 1_000_000;

    /// <summary>Of the last message, which the list of chats shows.</summary>
    const int MostLetters = 200;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["scenario/start"] = Start;
        routes["scenario/resume"] = Resume;
        routes["scenario/break"] = Break;
        routes["scenario/end"] = End;
        routes["scenario/select"] = Select;
        routes["scenario/lpPoint"] = GainLp;
        routes["scenario/buyMovie"] = call => Buy(call, "movie_id", "movie");
        routes["scenario/buyPhoto"] = call => Buy(call, "photo_id", "photo");
        routes["scenario/open"] = CardStories.Open;
        routes["scenario/skip"] = Skip;
    }

    static Answer Start(Call call)
    {
        var ids = call.List("scenario")
            .Select(entry => Call.Int(entry, "scenario_id"))
            .Append(call.Int("scenario_id"))
            .Where(id => id > 0)
            .Distinct()
            .ToList();
        if (ids.Count == 0)
            throw new Refusal(AppStatus.Ignore, "no story named");
        foreach (var id in ids)
            call.Game.Tables.Get<ScenarioMaster>(id);
        Step(call, ids[0], Journey.Step.Running);
        return Begin(call, ids);
    }

    static Answer Resume(Call call) => Begin(call, [call.Game.Tables.Get<ScenarioMaster>(call.Int("scenario_id")).scenario_id]);

    static Answer Begin(Call call, List<int> ids)
    {
        var points = StoryRules.Of(call.Game, ids[0]);
        IEnumerable<object> Of(string kind) =>
            points
                .Where(point => point.kind == kind)
                .Select(point => new
                {
                    point.id,
                    point.code,
                    cost_hc = point.cost,
                    reward_lp = point.lp,
                });
        return new()
        {
            ["scenario"] = new
            {
                scenario_id = ids[0],
                call.Game.Tables.Find<ScenarioMaster>(ids[0])!.scenario_code,
                select = Of("select"),
                lp_point = points
                    .Where(point => point.kind == "lp")
                    .Select(point => new
                    {
                        point.id,
                        point.code,
                        reward_lp = point.lp,
                    }),
                movie = Of("movie"),
                photo = Of("photo"),
            },
            ["scenario_save"] = Record(call, ids),
            ["parameter"] = call.Player.Get<Stories>().ParameterRecord(call.Game),
        };
    }

    static object Record(Call call, params IEnumerable<int> ids) =>
        Wire.List(
            ids.Select(id =>
            {
                var save = call.Player.Get<Stories>().All.GetValueOrDefault(id) ?? new Stories.Save();
                var points = StoryRules.Of(call.Game, id);
                // A story seen before its time gives nothing, so the player is told of nothing to claim.
                if (!StoryPlaces.IsReached(call, id))
                    points.RemoveAll(point => point.cost == 0);
                int Done(StoryRules.Point point) => save.done.Contains(point.id) ? 1 : 0;
                IEnumerable<object> Got(string kind) =>
                    points
                        .Where(point => point.kind == kind)
                        .Select(point => new
                        {
                            point.id,
                            point.code,
                            is_get = Done(point),
                        });
                return new
                {
                    id,
                    code = call.Game.Tables.Find<ScenarioMaster>(id)!.scenario_code,
                    is_clear = save.clear ? 1 : 0,
                    status = save.clear ? 2
                    : save.progress > 0 ? 1
                    : 0,
                    select = points
                        .Where(point => point.kind == "select")
                        .Select(point => new
                        {
                            point.id,
                            point.code,
                            is_paid = point.cost > 0 ? Done(point) : 0,
                            is_select = Done(point),
                        }),
                    lp_point = Got("lp"),
                    movie = Got("movie"),
                    photo = Got("photo"),
                    scenario_value = call.Database.All(
                        "SELECT name, value FROM story_value WHERE player = $1 AND scenario = $2",
                        row => new { key = row.GetString(0), value = row.GetString(1) },
                        call.Player.Id,
                        id
                    ),
                    save.progress,
                };
            })
        );

    static Stories.Save Keep(Call call, int id)
    {
        call.Game.Tables.Get<ScenarioMaster>(id);
        var save = call.Player.Get<Stories>().Touch(id);
        save.progress = Math.Max(0, call.Int("progress"));
        save.last = string.Concat(call.Text("last_message").EnumerateRunes().Take(MostLetters));
        foreach (var value in call.List("scenario_value").Take(10))
            if (Call.Text(value, "value") is var text && Call.Text(value, "key") is { Length: < 100 } key)
                call.Database.Run(
                    $"""
                    INSERT OR REPLACE INTO story_value SELECT $1, $2, $3, $4
                    WHERE (SELECT count(*) FROM story_value WHERE player = $1 AND scenario = $2 AND name <> $3) < {MostValues}
                    AND (SELECT coalesce(sum(octet_length(value)), 0) FROM story_value WHERE player = $1) + octet_length($4) <= {MostText}
                    """,
                    call.Player.Id,
                    id,
                    key,
                    text
                );
        return save;
    }

    static Answer Break(Call call)
    {
        var id = call.Int("scenario_id");
        if (StoryPlaces.IsReached(call, id))
            Keep(call, id);
        return Saved(call, id);
    }

    static Answer End(Call call)
    {
        var id = call.Int("scenario_id");
        if (!StoryPlaces.IsReached(call, id))
            return Saved(call, id); // looked at before its time
        if (call.Int("is_memory") == 1) // read again: nothing changes
        {
            Missions.CountAgain(call, Deed.Story);
            return Saved(call, id);
        }
        var save = Keep(call, id);
        if (!save.clear)
            Missions.Count(call, Deed.Story);
        else
            Missions.CountAgain(call, Deed.Story);
        save.clear = true;
        save.skipped = call.Int("is_skip") == 1;
        var stories = call.Player.Get<Stories>();
        foreach (var parameter in call.List("parameter").Take(100))
            if (Call.Int(parameter, "parameter_id") is var key && StoryRules.Parameters(call.Game).ContainsValue(key))
                stories.Parameters[key] = Call.Int(parameter, "value");
        var free = StoryRules.Of(call.Game, id).FindAll(point => point.kind == "select" && point.cost == 0);
        foreach (var choice in call.List("select"))
            if (free.Exists(point => point.id == Call.Int(choice, "select_id")))
                save.done.Add(Call.Int(choice, "select_id"));
        Step(call, id, Journey.Step.Read);
        Parts.ClearIfRead(call);
        Talks.Advance(call, id);
        return Saved(call, id);
    }

    static Answer Saved(Call call, int id)
    {
        call.Game.Tables.Get<ScenarioMaster>(id);
        return new()
        {
            ["scenario_save"] = Record(call, id),
            ["parameter"] = call.Player.Get<Stories>().ParameterRecord(call.Game),
        };
    }

    /// <summary>Tells the quest part in progress how far its story is.</summary>
    static void Step(Call call, int scenario, int status)
    {
        if (call.Player.Get<Journey>().Current.stories.Find(story => story.id == scenario) is { } story)
            story.status = Math.Max(story.status, status);
    }

    static Answer Select(Call call)
    {
        var (scenario, point) = StoryRules.Get(call, "select_id", "select");
        if (call.Player.Get<Stories>().Touch(scenario).done.Add(point.id) && point.cost > 0)
            call.Player.Get<Items>().Pay(ItemId.Premium, point.cost);
        return new() { ["scenario_save"] = Record(call, scenario) };
    }

    static Answer GainLp(Call call)
    {
        var (scenario, point) = StoryRules.Get(call, "lp_point_id", "lp");
        if (call.Player.Get<Stories>().Touch(scenario).done.Add(point.id))
            Bonds.Gain(call, call.Game.Tables.Get<MasterCharacter.List>(call.Int("character_id")).character_id, point.lp);
        return new() { ["scenario_save"] = Record(call, scenario) };
    }

    static Answer Buy(Call call, string field, string kind)
    {
        var (scenario, point) = StoryRules.Get(call, field, kind);
        if (call.Player.Get<Stories>().Touch(scenario).done.Add(point.id))
        {
            call.Player.Get<Items>().Pay(ItemId.Premium, point.cost);
            Bonds.Gain(call, call.Int("character_id"), point.lp);
        }
        return new() { ["scenario_save"] = Record(call, scenario) };
    }

    /// <summary>Marks unread chats as skipped, all in one call.</summary>
    static Answer Skip(Call call)
    {
        foreach (var entry in call.List("scenario"))
        {
            var chat = call.Game.Tables.All<ChatMaster>().Find(chat => chat.scenario_id == Call.Int(entry, "scenario_id"));
            if (chat == null || !Talks.IsOpen(call, chat))
                continue;
            var save = call.Player.Get<Stories>().Touch(chat.scenario_id);
            if (!save.clear)
            {
                save.clear = true;
                save.skipped = true;
            }
            Talks.Advance(call, chat.scenario_id);
        }
        return new() { ["chat"] = Talks.Record(call) };
    }
}
