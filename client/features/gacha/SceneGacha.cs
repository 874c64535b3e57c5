namespace KITRA.SceneGacha;

using KITRA.SceneHome.App;

public sealed partial class SceneGacha
{
    // Stand-in for gacha: asks for the app without choosing a board.
    public static void PlayGachaScene(int gachaId, AppSceneManager.LoadOption option) =>
        AppSceneManager.LoadAppScene(SceneId.SceneGacha, null, option);

    // Stand-in for gacha: asks for the app without looking the code up.
    public static bool PlayGachaScene(string gachaCode, AppSceneManager.LoadOption option)
    {
        PlayGachaScene(-1, option);
        return false;
    }

    // Stand-in for gacha: what notices hand over; nobody reads it yet.
    public static SceneOption option { get; } = new();

    /// <summary>What the app opens on.</summary>
    public sealed class SceneOption
    {
        public int InitGachaId { get; set; } = -1;

        public void InitCheckGachaIdListAdd(int gachaId) { }
    }
}
