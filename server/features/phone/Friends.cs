namespace GameServer;

using Asked = KITRA.Network.FriendRequestResult;

/// <summary>Friendships between the accounts of this server, and the AP they give each other.</summary>
static class Friends
{
    const int ApPerGift = 1;

    /// <summary>So many requests wait for a player; each further one takes the place of the oldest.</summary>
    const int MostWaiting = 50;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["user/getFriendList"] = call => WithAccess(call, List(call));
        routes["user/searchFriend"] = Search;
        routes["user/requestFriend"] = Request;
        routes["user/awaitingApprovalFriend"] = call =>
            WithAccess(
                call,
                List(
                    call,
                    call.Database.All(
                        "SELECT sender FROM friend_request WHERE receiver = $1 ORDER BY sent DESC",
                        row => row.GetInt32(0),
                        call.Player.Id
                    )
                )
            );
        routes["user/addFriend"] = Accept;
        routes["user/rejectionFriend"] = Reject;
        routes["user/deleteFriend"] = Delete;
        routes["user/sendFriendAp"] = SendAp;
        routes["user/getFriendAp"] = GetAp;
        routes["user/viewRequestCount"] = call =>
        {
            call.Database.Run("UPDATE friend_request SET viewed = 1 WHERE receiver = $1", call.Player.Id);
            return new() { Status(call) };
        };
    }

    static Answer WithAccess(Call call, Friend friends) => new() { friends, Access.OfCollections(call) };

    public static List<int> Of(Call call) =>
        call.Database.All("SELECT other FROM friend WHERE player = $1 ORDER BY since", row => row.GetInt32(0), call.Player.Id);

    public static bool IsFull(Call call, Player player) =>
        call.Database.One<int>("SELECT count(*) FROM friend WHERE player = $1", player.Id) >= player.Get<User>().max_friend;

    /// <summary>The power of the strongest troupe that the player's cards make.</summary>
    static long Strength(Call call, int id) =>
        Townsfolk.Strength(call, id)
        ?? Teams
            .Strongest(call.Game, id == call.Player.Id ? call.Player : new Player(call.Database, id))
            .Sum(card => card.row.Power);

    /// <summary>The players in the given order; without any, the caller among their friends, the strongest first.</summary>
    static Friend List(Call call, List<int>? players = null)
    {
        players ??= [.. Of(call).Prepend(call.Player.Id).OrderByDescending(id => Strength(call, id))];
        return new()
        {
            get_ap = Today.Of(call)["friend_ap"],
            can_get_ap = WaitingAp(call),
            list = [.. players.Select((id, i) => Row(call, id, i))],
        };
    }

    static Friend.List Row(Call call, int id, int place)
    {
        var user = Townsfolk.Face(call, id);
        return new()
        {
            id = id,
            name = user.name,
            level = user.level,
            sort_no = place + 1,
            set_icon_collection_id = user.set_icon_collection_id,
            frame_id = user.set_frame_collection_id,
            introduction = user.introduction,
            total_strenght = Strength(call, id).ToString("#,0", System.Globalization.CultureInfo.InvariantCulture),
            last_login = Wire.Date(Accounts.LastLogin(call, id)),
            is_send = call.Database.One<int>(
                "SELECT count(*) FROM friend_gift WHERE sender = $1 AND receiver = $2 AND day = $3",
                call.Player.Id,
                id,
                Today.Of(call).Day
            ),
            is_request = call.Database.One<int>(
                "SELECT count(*) FROM friend_request WHERE sender = $1 AND receiver = $2",
                call.Player.Id,
                id
            ),
            is_friend = With(call, id) == Friendship.Friend ? 1 : 0,
        };
    }

    public static Response.FriendStatus Status(Call call) =>
        new()
        {
            can_get_ap = WaitingAp(call),
            request_count = call.Database.One<int>(
                "SELECT count(*) FROM friend_request WHERE receiver = $1 AND viewed = 0",
                call.Player.Id
            ),
        };

    /// <summary>The AP that may still be claimed today.</summary>
    static int WaitingAp(Call call) =>
        ApPerGift
        * Math.Min(
            GiftsLeft(call),
            call.Database.One<int>("SELECT count(*) FROM friend_gift WHERE receiver = $1 AND taken = 0", call.Player.Id)
        );

    static int GiftsLeft(Call call) =>
        Math.Max(0, call.Player.Get<User>().max_friend_ap - Today.Of(call)["friend_ap"]) / ApPerGift;

    /// <summary>Finds the owner of a code; without a code it suggests people.</summary>
    static Answer Search(Call call)
    {
        var code = call.Read<UserSearchFriendRequest>().friend_code.Trim();
        if (code == "")
            return WithAccess(call, List(call, Townsfolk.Strangers(call)));
        var found = call.Database.All(
            "SELECT id FROM player WHERE friend_code = $1 AND id <> $2",
            row => row.GetInt32(0),
            code.ToUpperInvariant(),
            call.Player.Id
        );
        return WithAccess(call, List(call, found));
    }

    public static Friendship With(Call call, int other)
    {
        bool Has(string rows) => call.Database.One<int>("SELECT count(*) FROM " + rows, call.Player.Id, other) > 0;
        return Has("friend WHERE player = $1 AND other = $2") ? Friendship.Friend
            : Has("friend_request WHERE sender = $1 AND receiver = $2") ? Friendship.SendRequest
            : Has("friend_request WHERE sender = $2 AND receiver = $1") ? Friendship.ReceiveRequest
            : Friendship.None;
    }

    /// <summary>The player that a request names.</summary>
    static int Other(Call call, int id) =>
        id != call.Player.Id && call.Database.One<int>("SELECT count(*) FROM player WHERE id = $1", id) == 1
            ? id
            : throw new Refusal(AppStatus.Ignore, $"there is no other player {id}");

    static Asked Request(Call call, int other)
    {
        if (With(call, other) == Friendship.Friend)
            return Asked.None;
        if (IsFull(call, call.Player))
            return Asked.MyFriendFull;
        if (IsFull(call, new Player(call.Database, other)))
            return Asked.FriendFull;
        if (With(call, other) == Friendship.ReceiveRequest)
            Befriend(call, other); // both want it
        else
        {
            call.Database.Run(
                "INSERT OR IGNORE INTO friend_request VALUES ($1, $2, $3, 0)",
                call.Player.Id,
                other,
                call.Now.UtcTicks
            );
            call.Database.Run(
                """
                DELETE FROM friend_request WHERE receiver = $1 AND sender IN (
                    SELECT sender FROM friend_request WHERE receiver = $1 ORDER BY sent DESC, sender DESC LIMIT -1 OFFSET $2)
                """,
                other,
                MostWaiting
            );
        }
        return Asked.Success;
    }

    static Answer Request(Call call)
    {
        var other = Other(call, call.Read<UserRequestFriendRequest>().friend_id);
        var result = Request(call, other);
        return new()
        {
            List(call),
            new Response.FriendRequestResult { result = (int)result, is_friend = With(call, other) == Friendship.Friend ? 1 : 0 },
        };
    }

    static Answer Accept(Call call)
    {
        var other = Other(call, call.Read<UserAddFriendRequest>().friend_id);
        var friendship = With(call, other);
        if (friendship is not (Friendship.ReceiveRequest or Friendship.Friend))
            throw new Refusal(AppStatus.Ignore, "no request to accept");
        // Whoever asked back in the meantime is a friend already, while the list of requests still shows the other.
        var isFull =
            friendship == Friendship.ReceiveRequest
            && (IsFull(call, call.Player) || IsFull(call, new Player(call.Database, other)));
        if (friendship == Friendship.ReceiveRequest && !isFull)
            Befriend(call, other);
        return new()
        {
            List(call),
            new FriendAddResult { result = (int)(isFull ? Asked.FriendFull : Asked.Success) },
        };
    }

    public static void Befriend(Call call, int other)
    {
        foreach (var (one, two) in new[] { (call.Player.Id, other), (other, call.Player.Id) })
        {
            call.Database.Run("DELETE FROM friend_request WHERE sender = $1 AND receiver = $2", one, two);
            call.Database.Run("INSERT OR IGNORE INTO friend VALUES ($1, $2, $3)", one, two, call.Now.UtcTicks);
        }
        Missions.Count(call, Deed.Friend);
    }

    static Answer Reject(Call call)
    {
        var other = Other(call, call.Read<UserRejectionFriendRequest>().friend_id);
        call.Database.Run("DELETE FROM friend_request WHERE sender = $1 AND receiver = $2", other, call.Player.Id);
        return new() { Status(call) };
    }

    static Answer Delete(Call call)
    {
        var other = Other(call, call.Read<UserDeleteFriendRequest>().friend_id);
        call.Database.Run(
            "DELETE FROM friend WHERE player = $1 AND other = $2 OR player = $2 AND other = $1",
            call.Player.Id,
            other
        );
        return new() { List(call), Status(call) };
    }

    /// <summary>
    /// One gift a day to each friend: the table friend_gift takes no second one (UNIQUE in data/Schema.cs, where a change is a
    /// new step), and the client greys its button out by "is_send" (contract/phone/Friend.cs).
    /// </summary>
    static Answer SendAp(Call call)
    {
        var friends = Of(call);
        Send(call, call.Read<UserSendFriendApRequest>().friend.Select(friend => friend.id).Where(friends.Contains));
        return new() { List(call) };
    }

    static void Send(Call call, IEnumerable<int> friends)
    {
        foreach (var friend in friends)
            if (
                call.Database.Run(
                    "INSERT OR IGNORE INTO friend_gift VALUES ($1, $2, $3, 0)",
                    call.Player.Id,
                    friend,
                    Today.Of(call).Day
                ) > 0
            )
                Missions.Count(call, Deed.FriendAp);
    }

    static Answer GetAp(Call call)
    {
        var today = Today.Of(call);
        var taken = call.Database.Run(
            """
            UPDATE friend_gift SET taken = 1 WHERE rowid IN (
                SELECT rowid FROM friend_gift WHERE receiver = $1 AND taken = 0 ORDER BY day LIMIT $2)
            """,
            call.Player.Id,
            GiftsLeft(call)
        );
        call.Player.Get<Items>().Add(ItemId.Ap, taken * ApPerGift);
        today["friend_ap"] += taken * ApPerGift;
        if (call.Read<UserGetFriendApRequest>().auto_send == 1)
            Send(call, Of(call));
        return new() { List(call), Status(call) };
    }
}
