namespace KITRA.SceneZevevida;

using KITRA.Network.Response;
using KITRA.SceneHome.App;

// Stand-in for dressup: asks for the app without choosing the reward.
public sealed partial class SceneZevevida
{
    public static void PlayScene(MasterCollection.List collection, int chara_id) =>
        AppSceneManager.LoadAppScene(SceneId.SceneZevevida, null);
}
