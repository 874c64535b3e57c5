namespace KITRA.SceneGacha;

using KITRA.Gacha;
using KITRA.SceneHome.App;
using KITRA.SplashScreen;
using KITRA.Tutorial;
using KITRA.Util.Sequence;
using Battle = KITRA.SceneBattle.SceneBattle;

// The ways into the app and out of it.
public sealed partial class SceneGacha
{
    public static SceneOption option { get; } = new();

    /// <summary>The board that is shown first; without such a one the first of the list.</summary>
    public int InitGachaId => Opening.Id;

    /// <summary>Letters are being presented; no other draw starts.</summary>
    public static bool IsDirectioning { get; set; }

    /// <summary>Moves the app to another step; bound while the app is open.</summary>
    public static Action<Sequence.Sequence, SequenceOptionBase?>? Call_NextSequence { get; set; }

    public static bool IsTutorial => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Home2);
    public static bool IsTutorialResult => TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.Home3);

    public static void PlayGachaScene(int gachaId, AppSceneManager.LoadOption option) =>
        AppSceneManager.LoadAppScene(
            SceneId.SceneGacha,
            SplashScreenManager.TextureType.NONE,
            null,
            option,
            opening: new(gachaId)
        );

    /// <summary>Without such a board it opens on the first one and answers false.</summary>
    public static bool PlayGachaScene(string gachaCode, AppSceneManager.LoadOption option)
    {
        var board = GachaDataManager.Get(gachaCode, false);
        PlayGachaScene(board?.GachaId ?? -1, board == null ? AppSceneManager.LoadOption.None : option);
        return board != null;
    }

    public static void Reset()
    {
        option.Reset();
        FreeGachaNoticeManager.Clear();
        IsDirectioning = false;
    }

    public override void SetReturnHome()
    {
        Battle.Option.isBackBtnQuest = false;
        base.SetReturnHome();
    }

    public override void SetReturnPrevApp()
    {
        if (Battle.Option.IsFrontBackToQuest)
        {
            Battle.Option.isBackBtnQuest = false;
            StartRoutine(SceneQuest.SceneQuest.Option.LoadSceneQuest());
        }
        else if (Opening.IsFromMission && !SceneMission.SceneMission.IsBelow)
            SceneMission.SceneMission.BackMission();
        else
            base.SetReturnPrevApp();
    }

    public sealed class SceneOption
    {
        /// <summary>Boards that must be in the stored list, or it is fetched again.</summary>
        public List<int> InitCheckGachaIdList { get; } = [];

        public void InitCheckGachaIdListAdd(int gachaId)
        {
            if (gachaId > 0)
                InitCheckGachaIdList.Add(gachaId);
        }

        public void Reset() => InitCheckGachaIdList.Clear();
    }
}
