/*
 * Checks each frame whether the announced release time has come, then adds one notice and marks
 * the video as new.
 */
namespace KITRA.Notice;

using KITRA.App;
using KITRA.SceneHome;
using KITRA.SceneHome.UI.NoticeWid;
using VemraUtil.Scene;

/// <summary>Tells the player when the next video is out.</summary>
public sealed class ZuderirirNoticeManager : BehaviourSingleton<ZuderirirNoticeManager>
{
    public static void Create() => _ = Instance;

    protected override void OnFrame()
    {
        if (
            ResponseCache.InfoGetHomeData?.movie_save is not { release_datetime: not "" } next
            || GameTimer.Now < next.ReleaseDatetime
        )
            return;
        NoticeWidManager.AddNotice(ToastType.Zuderirir, next.next_movie_id, 0);
        next.is_new = 1;
        // An empty time fails the check above, so the next frame doesn't add the same notice
        // again.
        next.release_datetime = "";
        if (SceneManager.CurrentSceneId == SceneId.SceneHome)
            HomeSystem.UpdateAppIconBadge(HomeIcon.Zuderirir);
    }
}
