namespace KITRA.SceneBattle;

using KITRA.Network.Response;
using KITRA.SceneHome.App;
using VemraUtil.Scene;

public sealed partial class SceneBattle
{
    /// <summary>Filled before the scene is loaded and read by the map afterwards.</summary>
    public static SceneOption Option { get; private set; } = new();

    public static void ResetOption() => Option = new();

    /// <summary>What a duel is started with, and how it ended.</summary>
    public sealed class SceneOption
    {
        public SceneId WinSceneId { get; set; } = SceneId.SceneQuest;
        public SceneId LoseSceneId { get; set; } = SceneId.SceneQuest;

        /// <summary>The id of the stage row, which is also the part's id.</summary>
        public int stageId { get; set; }

        public bool isBoss;

        /// <summary>1 on a normal map, 2 on a secret one.</summary>
        public int mode_type = 1;

        public bool IsWin { get; set; }

        /// <summary>The stars of the last duel, 0 to 3.</summary>
        public int MissionCount { get; set; }

        /// <summary>Skip the duel and go straight to the meeting that was interrupted.</summary>
        public bool resumeMeeting;

        /// <summary>The app opened from the game-over screen goes back to the map.</summary>
        public bool isBackBtnQuest;

        /// <summary>The front app is that one, not another that was opened from it or from home since.</summary>
        public bool IsFrontBackToQuest =>
            isBackBtnQuest
            && !SceneManager.IsLoaded(SceneId.SceneHome)
            && AppSceneManager.PrevScene() == null
            && AppSceneManager.LatestScene() is { } app
            && AppSceneManager.PrevSceneID(app.SceneID) is SceneId.SceneQuest or SceneId.SceneHome;

        public GuerillaSale.List[] guerillaSales { get; private set; } = [];

        /// <summary>The duel is computed at once instead of played.</summary>
        public bool IsBattleCut { get; set; }

        /// <summary>0 none, 1 skipped, 2 skipped for premium currency.</summary>
        public int SkipType { get; set; }

        public void SetGuerillaSales(GuerillaSale.List[]? list) => guerillaSales = list ?? [];

        public void ResetGuerillaSales() => guerillaSales = [];
    }
}
