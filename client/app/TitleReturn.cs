namespace KITRA.App;

using VemraUtil.Scene;

/// <summary>The way to the title that the player has chosen: the screen gets dark first.</summary>
static class TitleReturn
{
    public static void Begin() => SceneManager.StartCoroutineByInstance(Leave());

    static IEnumerator Leave()
    {
        // The launcher's button would stand before the dark.
        using (new Hold(Off.Input | Off.Launcher))
            yield return global::UI.Fade.Out(.3f);
        SceneManager.Load(SceneId.SceneRoot, false, false);
    }
}
