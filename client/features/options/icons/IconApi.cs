namespace KITRA.Option.User;

using global::System.Collections;
using KITRA.Common.Loading;
using KITRA.Network.Api;

/// <summary>The server calls for the profile's icon and frame.</summary>
static class IconApi
{
    /// <summary>Refreshes the cached lists; after a failure the last good ones stay.</summary>
    public static IEnumerator Fetch(bool showsOverlay)
    {
        if (showsOverlay)
            LoadingManager.SetSimpleLoading(true);
        yield return new UserGetIconList().Send(false);
        if (showsOverlay)
            LoadingManager.SetSimpleLoading(false);
    }

    /// <summary>The user row takes only what the server has taken. The frame is not sent after a refused icon.</summary>
    public static IEnumerator Save(int iconId, int? frameId)
    {
        LoadingManager.SetSimpleLoading(true);
        var icon = new UserSetIcon { post_data = { collection_id = iconId } };
        yield return icon.Send(QueueType.Less);
        if (icon.Status == Status.Success)
        {
            UserManager.GetCurrentUser()?.set_icon_collection_id = iconId;
            if (frameId is { } id)
                yield return SaveFrame(id);
        }
        LoadingManager.SetSimpleLoading(false);
    }

    static IEnumerator SaveFrame(int frameId)
    {
        var frame = new UserSetIconFrame { post_data = { collection_id = frameId } };
        yield return frame.Send(QueueType.Less);
        if (frame.Status == Status.Success)
            UserManager.GetCurrentUser()?.set_frame_collection_id = frameId;
    }

    /// <summary>Whether the profile has this icon, and this frame if one is given.</summary>
    public static bool IsSet(int iconId, int? frameId) =>
        UserManager.GetCurrentUser() is { } user
        && user.set_icon_collection_id == iconId
        && (frameId == null || user.set_frame_collection_id == frameId);
}
