namespace KITRA.SceneRoot;

using KITRA.App;
using VemraUtil.Scene;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>The first scene, and the way back to a clean start: forgets everything of the last play, then opens the title.</summary>
public sealed class SceneRoot : BehaviourBase
{
    protected override void OnCreate()
    {
        Input.MultiTouch = false;
        Hub.SetLowMemoryCallback();
    }

    protected override IEnumerator? OnFirstFrame() => Rescue.Need(Start());

    static IEnumerator Start()
    {
        ResetList.Run();
        yield return Wait.While(() => SceneManager.IsLoading);
        SceneManager.StopAllCoroutinesByInstance();
        yield return Hub.RootInit();
        global::UI.Fade.In(0);
        SceneManager.Load(SceneId.SceneTitle, false, false);
    }
}
