namespace KITRA.Option.User;

using KITRA.Common;
using KITRA.Network.Response;

/// <summary>The frames that the player owns, newest first, and after them those still to get.</summary>
public sealed class UserFrameChangeList : CollectionGrid
{
    protected override IEnumerable<Icon.List> Entries() =>
        (ResponseCache.UserGetIconList?.icon.frame ?? [])
            .Where(frame => frame.is_get != 0 || ResponseCache.UserGetIconList?.target_access?.Exist(frame.id) == true)
            .OrderByDescending(frame => frame.is_get)
            .ThenBy(frame => frame.is_get != 0 ? -frame.sort_no : frame.sort_no);

    protected override void CancelDownload(int collectionId) => UserIconFrameLoader.Cancel(collectionId);
}
