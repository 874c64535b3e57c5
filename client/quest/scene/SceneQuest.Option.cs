namespace KITRA.SceneQuest;

using KITRA.Network.Response;
using KITRA.SceneQuest.UI;

public sealed partial class SceneQuest
{
    /// <summary>The code of the main story; every other quest belongs to an event.</summary>
    public const string MainQuest = MasterQuestDataManager.MainQuest;

    /// <summary>The code that stands for no quest.</summary>
    public const string NoQuest = "000";

    /// <summary>The id that stands for no part; 0 does not.</summary>
    public const int NoPart = -1;

    /// <summary>What the rest of the game tells the quest scene, and what the scene remembers while the player is away.</summary>
    public static SceneOption Option { get; private set; } = new();

    /// <summary>Forgets everything that the quest screens keep between visits, as for another account.</summary>
    public static void ResetOption()
    {
        Option = new();
        MapInfo.MapInfo.Reset();
        ApiManager.Reset();
    }

    /// <inheritdoc cref="Option"/>
    public sealed partial class SceneOption
    {
        /// <summary>Where the player went from the map, and so what the scene comes back from.</summary>
        public enum ToLoadScene
        {
            NONE = -1,
            Adv,
            Battle,
            Adv_Battle,
            Promo,
        }

        // Requests of the screen's controls, which the app serves in its next frame.
        public bool isBackHome;
        public bool isBackPrevScene;

        /// <summary>Set by the scene: the app's Prepare step may finish.</summary>
        public bool isPrepare;

        /// <summary>Set by the app: its AfterPrepare step has begun.</summary>
        public bool isAfterPrepare_Start;

        /// <summary>Cleared by the scene while it opens a dialog behind the splash.</summary>
        public bool isAfterPrepare = true;

        /// <summary>Set by the app: the splash is gone.</summary>
        public bool isCloseSplashScreen;

        /// <summary>The team of a boss duel, kept while its first story plays.</summary>
        public TeamDataManager.TeamData? savedTeamData;
        public bool isEditedRecommendTeam;
        public ToLoadScene toLoadScene = ToLoadScene.NONE;

        /// <summary>From when on advertisements for more plays are counted.</summary>
        public DateTime adViewStartTime;

        public int nowPlayPartID = NoPart;

        /// <summary>The part had been cleared before this play.</summary>
        public bool isClearNowPlayPart;

        /// <summary>The main map of its chapter had been cleared before this play.</summary>
        public bool isClearNowPlayChapter;

        /// <summary>Where an interrupted part goes on.</summary>
        public PartSave.PartBootStatus partBootStatus = PartSave.PartBootStatus.NONE;
        public bool isNowResumeByBattleClear;

        /// <summary>Of the last duel since the game was started, or null. 0 and -1 stand for the recommended team.</summary>
        public int? useTeamNo;

        /// <summary>The part's stars before this play.</summary>
        public int oldStar;

        /// <summary>The map's stars before this play.</summary>
        public int oldGetStar;

        /// <summary>The points in the part's event before this play; null outside events.</summary>
        public int? oldHantPoint;

        /// <summary>The next map opens with the boot part's preparation dialog.</summary>
        public bool isOpenBattlePrepareModal;
        public EventTopModalBootInfo eventTopModalBootInfo;
        public FromEventTopInfo fromEventTopInfo;

        /// <summary>A part with stories around its duel is under way, and the duel or the last story is still to come.</summary>
        public bool isNowAdvBattle;

        /// <summary>That part's duel has been loaded once: if it brought no result, the map is shown instead of a second try.</summary>
        public bool isAdvBattleLoaded;

        /// <summary>Nodes that were closed when the present play began: the map shows them open up afterwards.</summary>
        public int[]? notOpenPartIDs;
        public QuestBootInfo questBootInfo;

        // The item that the player came to collect.
        public bool isItemWish;
        public int wishItemID = -1;
        public int requireWishItemNum;

        /// <summary>The wished item is for a card's level limit, which has a toast of its own.</summary>
        public bool IsLevelLimitExceed { get; set; }

        /// <summary>Show the main map that was played last.</summary>
        public bool isFromHomeOrLauncher;

        /// <summary>Sales that the last duel opened, shown once the map is back.</summary>
        public GuerillaSale.List[] guerillaSales { get; private set; } = [];

        public SceneOption() => InitBootInfo();

        public bool IsFromQuest() => toLoadScene is ToLoadScene.Adv or ToLoadScene.Battle or ToLoadScene.Adv_Battle;

        public bool IsFromAllBattle() => toLoadScene is ToLoadScene.Battle or ToLoadScene.Adv_Battle;

        public bool IsFromScenario() => toLoadScene == ToLoadScene.Adv;

        public bool IsFromBattle() => toLoadScene == ToLoadScene.Battle;

        public bool IsFromAdvAndBattle() => toLoadScene == ToLoadScene.Adv_Battle;

        public bool IsToPromo() => toLoadScene == ToLoadScene.Promo;

        public void SetGuerillaSales(GuerillaSale.List[]? sales) => guerillaSales = sales ?? [];

        public void ResetGuerillaSales() => guerillaSales = [];

        public void Init()
        {
            InitPlayScenaroInfo();
            isOpenBattlePrepareModal = false;
            oldStar = 0;
            oldGetStar = 0;
            oldHantPoint = null;
            partBootStatus = PartSave.PartBootStatus.NONE;
            ResetGuerillaSales();
        }

        public void Init_ToLoadScene() => toLoadScene = ToLoadScene.NONE;

        /// <summary>Forgets the last play, unless the player is leaving for it.</summary>
        public void InitInfo()
        {
            if (IsFromQuest())
                return;
            InitPlayScenaroInfo();
            oldStar = 0;
            oldGetStar = 0;
            InitWishItemInfo();
            QuestUI.InitAllSetCyalumesInfo();
        }

        public void InitWishItemInfo()
        {
            if (IsToPromo())
                return;
            isItemWish = false;
            wishItemID = -1;
            requireWishItemNum = 0;
        }

        public void InitNotOpenPartIDs()
        {
            if (!IsFromAllBattle())
                notOpenPartIDs = null;
        }

        public void InitUseQuestAppParam()
        {
            isBackHome = false;
            isBackPrevScene = false;
            isPrepare = false;
            isAfterPrepare_Start = false;
            isAfterPrepare = true;
            isCloseSplashScreen = false;
        }

        public void InitPlayScenaroInfo()
        {
            isClearNowPlayPart = false;
            isClearNowPlayChapter = false;
            nowPlayPartID = NoPart;
        }

        public void InitPlayAdvBattleInfo()
        {
            InitPlayScenaroInfo();
            isNowAdvBattle = false;
            partBootStatus = PartSave.PartBootStatus.NONE;
            savedTeamData = null;
        }
    }
}
