// Stand-in for home: what the chapter map calls; it shows and fetches nothing.

namespace KITRA.SceneHome
{
    public sealed partial class SceneHome
    {
        public static System.Collections.IEnumerator CallGetHomeDataApi()
        {
            yield break;
        }
    }
}

namespace KITRA.SceneHome.UI
{
    public sealed class PlayerLevelUI : UIBase
    {
        public void UpdateView() { }
    }

    public static partial class AppIconCreator
    {
        public static void SetTexture(Engine.RawPicture? image, int event_id, Action<bool>? on_loaded) =>
            on_loaded?.Invoke(false);
    }
}
