/*
 * Filters the player out of a friend list and tells from the rest whether AP can be sent;
 * receiving depends on the record's own counts.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class FriendExtensions
{
    extension(Friend record)
    {
        public Friend.List[] GetFriendsWithoutMe()
        {
            // Without a current user the id compared is -1.
            var me = UserManager.GetCurrentUser()?.id ?? -1;
            return [.. (record.list ?? []).Where(x => x != null && x.id != me)];
        }

        public bool HasSentTo(int[] ids) => record.GetFriendsWithoutMe().Any(x => ids.Contains(x.id) && !x.CanSend);

        public bool CanSendApAll() => record.GetFriendsWithoutMe().Any(x => x.CanSend);

        // Both must hold: room below the maximum and something waiting. At the maximum it is
        // false.
        public bool CanReceiveApAll() => record.get_ap < UserManager.MaxGetFriendAp() && record.can_get_ap > 0;
    }

    extension(Friend.List row)
    {
        public DateTime LastLogin => row.last_login.ToDateTime();
    }
}
