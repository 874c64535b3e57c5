namespace GameServer;

/// <summary>The one call that brings the home screen nearly everything at once.</summary>
static class HomeData
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getHomeData"] = Get;
        routes["user/recoveryAp"] = call => new() { ["item"] = new { list = call.Player.Get<Items>().Owned.Values } };
    }

    static Answer Get(Call call)
    {
        var player = call.Player;
        var journey = player.Get<Journey>();
        var answer = new Answer
        {
            Notices.Record(call),
            ServerSettings.Record(call),
            player.Get<User>().Record(),
            { "character", new { list = player.Get<Bonds>().All.Values } },
            { "item", new { list = player.Get<Items>().Owned.Values } },
            player.Get<Wardrobe>().SetRecord(),
            new StartSuggestion { id = Suggestions.AtHomeToday(call) },
            { "part_save", journey.Current.Record(call) },
            { "battle_save", journey.Current.BattleRecord(call) },
            Toasts.Record(call),
            Programme.Announcements(call),
            { "team", Teams.Record(call) },
            { "present", Presents.Record(call) },
            { "suggestion_save", player.Get<Suggestions>().Record() },
            { "release_event", Events.Record(call) },
            Programme.Promotions(call),
            { "sale", Sales.Record(call) },
            { "event_icon", EventIcons.Record(call) },
            Popups.Record(call),
            { "event_birth_day", Birthdays.Record(call) },
            { "movie_save", Movies.Save(call) },
            { "week_quest_save", WeekQuests.Save(call) },
            Pushes.Record(call),
            {
                "custom",
                new ApiResponseBase.Custom { next_release = Wire.Date(Programme.NextChange(call)) }
            },
        };
        // By far the longest record, so it is sent only when it has changed.
        var wardrobe = player.Get<Wardrobe>();
        if (wardrobe.IsNews)
            answer.Add(wardrobe.Record(call.Game));
        wardrobe.IsNews = false;
        return answer;
    }
}

/// <summary>The numbered settings by which the server tunes the client.</summary>
static class ServerSettings
{
    public static ServerSetting Record(Call call) =>
        new()
        {
            list =
            [
                .. call.Game.Rules.Settings.Select(setting => new ServerSetting.List
                {
                    id = setting.id,
                    value = setting.value,
                    text_value = setting.words?.For(call) ?? Pages.Address(call, setting.text_value),
                    datetime_value = setting.datetime_value,
                }),
            ],
        };
}
