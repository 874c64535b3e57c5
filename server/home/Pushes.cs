namespace GameServer;

using KITRA.Util.PushNofitication;

/// <summary>What the device tells the player while the game is put away: calls and chats that wait, and announcements.</summary>
static class Pushes
{
    const int DaysAhead = 8;

    /// <summary>
    /// The client keeps its list until it gets another that is not empty. Announcements come every week, so an answered
    /// call does not stay in it.
    /// </summary>
    public static ApiResponseBase.LocalPush Record(Call call) =>
        new()
        {
            list =
            [
                .. Talks.Waiting(call).Select((id, i) => Reminder(call, id, call.Now.AddHours(i + 1))),
                .. from planned in Programme.Planned(call, 0, DaysAhead)
                where planned.Due > call.Now && Tutorials.IsPrologueOver(call)
                select Row(ELocalNotificationKind.News, planned.Due, planned.Row.title.For(call), planned.Row.message.For(call)),
            ],
        };

    /// <summary>The device shows how a chat begins; its title is for a chat that begins without words.</summary>
    static ApiResponseBase.LocalPush.List Reminder(Call call, int collection, DateTimeOffset time)
    {
        if (Find<MasterPhone.List>(call, collection) is { } phone)
            return Row(
                ELocalNotificationKind.Incoming,
                time,
                Find<MasterCharacter.List>(call, phone.character_id)?.title ?? "",
                string.Format(call.Game.Rules.Get<PhoneRules>("phone").ringing.For(call), phone.title),
                phone.character_id
            );
        var chat = Find<MasterChat.List>(call, collection)!;
        return Row(
            ELocalNotificationKind.Chat,
            time,
            Find<MasterSnsRoom.List>(call, chat.room_id)?.title ?? "",
            chat.title,
            collection: collection
        );
    }

    static ApiResponseBase.LocalPush.List Row(
        ELocalNotificationKind kind,
        DateTimeOffset time,
        string title,
        string message,
        int character = 0,
        int collection = 0
    ) =>
        new()
        {
            type = (int)kind,
            notice_time = Wire.Date(time),
            character_id = character,
            title = title,
            message = message,
            collection_id = collection,
        };

    /// <summary>A row in the player's language.</summary>
    static T? Find<T>(Call call, int id)
        where T : class, IMaster => call.Game.Tables.Rows<T>(T.Table, call.Language).Find(row => row.Key == id);
}
