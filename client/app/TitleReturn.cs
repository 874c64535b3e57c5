namespace KITRA.App;

using VemraUtil.Scene;

/// <summary>The way to the title that the player has chosen: the screen gets dark first.</summary>
static class TitleReturn
{
    public static void Begin() => SceneManager.StartCoroutineByInstance(Leave());

    static IEnumerator Leave()
    {
        var curtain = global::UI.Fade.Canvas!;
        var layer = curtain.SortingLayer;
        // The title leaves its menu open meanwhile.
        curtain.SortingLayer = "ModalFront";
        try
        {
            // The launcher's button would stand before the dark.
            using (new Hold(Off.Input | Off.Launcher))
                yield return global::UI.Fade.Out(.3f);
            SceneManager.Load(SceneId.SceneRoot, false, false);
            // By then the menus and dialogs have gone.
            yield return Wait.While(static () => SceneManager.IsLoading);
        }
        finally
        {
            curtain.SortingLayer = layer;
        }
    }
}
