namespace GameServer;

/// <summary>Phone calls: characters ring more often the closer they are; some calls come with cards.</summary>
static class Calls
{
    const int New = 0,
        Answered = 1,
        Heard = 2;

    public static void Add(Dictionary<string, Handler> routes) =>
        routes["character/getPhone"] = call => new() { Record(call), call.Player.Look<Bonds>().Record(), Friends.Status(call) };

    /// <summary>The calls that have come: everybody's first, then everybody's second, as they also ring.</summary>
    public static List<MasterPhone.List> Arrived(Call call)
    {
        var rules = call.Game.Rules.Get<PhoneRules>("phone");
        var wardrobe = call.Player.Look<Wardrobe>();
        var bonds = call.Player.Look<Bonds>();
        return
        [
            .. call
                .Game.Tables.All<MasterPhone.List>()
                .GroupBy(phone => phone.character_id)
                .SelectMany(caller =>
                {
                    var free = (bonds[caller.Key].ll - 1) / Math.Max(1, rules.bonds_per_call);
                    // One that is there already for another reason takes its turn too, or the next would come too early.
                    return caller
                        .OrderBy(phone => phone.collection_id)
                        .Where(phone =>
                            !PhoneRules.IsFromCard(call.Game, phone.collection_id) && free-- > 0
                            || wardrobe.Has(phone.collection_id)
                            || rules.IsOpening(call, phone.scenario_id)
                        )
                        .Select((phone, turn) => (phone, turn));
                })
                .OrderBy(one => one.turn)
                .Select(one => one.phone),
        ];
    }

    /// <summary>The bond level that brings a call which comes from no card.</summary>
    static int BondFor(Call call, IEnumerable<MasterPhone.List> caller, MasterPhone.List phone) =>
        1
        + call.Game.Rules.Get<PhoneRules>("phone").bonds_per_call
            * caller.Count(row =>
                row.collection_id <= phone.collection_id && !PhoneRules.IsFromCard(call.Game, row.collection_id)
            );

    public static bool IsCall(Call call, int collection) =>
        (CollectionType?)call.Game.Tables.Find<MasterCollection.List>(collection)?.collection_type == CollectionType.Phone;

    public static bool IsOpen(Call call, MasterPhone.List phone) => Arrived(call).Contains(phone);

    public static bool HasUnheard(Call call)
    {
        var stories = call.Player.Look<Stories>();
        return Arrived(call).Exists(phone => !stories.IsRead(phone.scenario_id) && !Talks.IsHeldBack(call, phone));
    }

    /// <summary>A story was read to its end for the first time: if it is a call, the history places it by that.</summary>
    public static void Hear(Call call, int scenario)
    {
        if (call.Game.Tables.All<MasterPhone.List>().Exists(phone => phone.scenario_id == scenario))
            call.Player.Get<Talks>().Heard.Add(scenario);
    }

    static Phone Record(Call call)
    {
        var arrived = Arrived(call);
        var heard = call.Player.Look<Talks>().Heard;
        var stories = call.Player.Look<Stories>();
        int IsClear(MasterPhone.List phone) => stories.IsRead(phone.scenario_id) ? 1 : 0;
        Phone.List.Phone Row(IEnumerable<MasterPhone.List> caller, MasterPhone.List phone, int place) =>
            new()
            {
                id = phone.collection_id,
                sort_no = place + 1,
                is_get = arrived.Contains(phone) ? 1 : 0,
                is_clear = IsClear(phone),
                is_lock = arrived.Contains(phone) || PhoneRules.IsFromCard(call.Game, phone.collection_id) ? 0 : 1,
                need_ll = BondFor(call, caller, phone),
            };
        return new()
        {
            list =
            [
                .. call
                    .Game.Tables.All<MasterPhone.List>()
                    .GroupBy(phone => phone.character_id)
                    .Select(caller => new Phone.List
                    {
                        id = caller.Key,
                        phone = [.. caller.Select((phone, i) => Row(caller, phone, i))],
                    }),
            ],
            // What has not been heard stands on top, where the player looks for a missed call; then the latest heard.
            history_list =
            [
                .. arrived
                    .Where(phone => !Talks.IsHeldBack(call, phone))
                    .OrderBy(IsClear)
                    .ThenByDescending(phone => heard.IndexOf(phone.scenario_id))
                    .Select(
                        (phone, i) =>
                            new Phone.HistoryList
                            {
                                id = phone.collection_id,
                                sort_no = i + 1,
                                // A call that rang out stays new until the player has called back.
                                status =
                                    IsClear(phone) == 1 ? Heard
                                    : stories.IsBegun(phone.scenario_id) ? Answered
                                    : New,
                                is_clear = IsClear(phone),
                            }
                    ),
            ],
        };
    }
}
