namespace KITRA.Option.User;

using KITRA.Common;
using KITRA.Network.Response;

/// <summary>The frames that the player owns.</summary>
public sealed class UserFrameChangeList : CollectionGrid
{
    protected override IEnumerable<Icon.List> Entries() =>
        (ResponseCache.UserGetIconList?.icon.frame ?? [])
            .Where(frame => frame.is_get != 0)
            .OrderByDescending(frame => frame.sort_no);

    protected override void CancelDownload(int collectionId) => UserIconFrameLoader.Cancel(collectionId);
}
