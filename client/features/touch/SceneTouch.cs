namespace KITRA.SceneTouch;

using Engine;
using KITRA.Network.Response;

// Stand-in for touch: what the duel hands over; no meeting is shown, so the duel's scene goes on at once.
public sealed partial class SceneTouch
{
    public static readonly SceneOption Option = new();

    public static Texture? BattleCurtainTexture { get; set; }

    public static void PlayTouchScene(SceneId next) { }

    public sealed class SceneOption
    {
        public GuerillaSale.List[] guerillaSales = [];

        public void SetGuerillaSales(GuerillaSale.List[]? list) => guerillaSales = list ?? [];
    }
}
