namespace GameServer;

/// <summary>The one call that brings the home screen nearly everything at once.</summary>
static class HomeData
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["info/getHomeData"] = Get;
        routes["user/recoveryAp"] = call => new() { call.Player.Get<Items>().Record() };
    }

    static Answer Get(Call call)
    {
        // Not at the login: a title may rest open while an event ends.
        Parts.LeaveEndedEvent(call);
        var player = call.Player;
        var journey = player.Get<Journey>();
        var answer = new Answer
        {
            Notices.Record(call),
            ServerSettings.Record(call),
            player.Get<User>().Record(),
            player.Get<Bonds>().Record(),
            player.Get<Items>().Record(),
            player.Get<Wardrobe>().SetRecord(),
            new StartSuggestion { id = Suggestions.AtHomeToday(call) },
            journey.Current.Record(call),
            journey.Current.BattleRecord(call),
            Toasts.Record(call),
            Programme.Announcements(call),
            Teams.Record(call),
            Presents.Record(call),
            player.Get<Suggestions>().Record(),
            Events.Record(call),
            Programme.Promotions(call),
            Sales.Record(call),
            EventIcons.Record(call),
            Popups.Record(call),
            Birthdays.Record(call),
            Movies.Save(call),
            WeekQuests.Save(call),
            Pushes.Record(call),
            new ApiResponseBase.Custom { next_release = Wire.Date(Programme.NextChange(call)) },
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
