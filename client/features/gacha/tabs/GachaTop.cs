namespace KITRA.Gacha.UI;

using KITRA.App;
using KITRA.Tutorial;
using GachaData = KITRA.Data.GachaDataManager.GachaData;

/// <summary>The screen of the app: the menu of boards, the page, and what takes taps during the presentation.</summary>
public sealed class GachaTop : UIBase
{
    public required TabMenuViewController MenuView;
    public required GachaViewController GachaView;
    public required KITRA.Modal.Button buttonSkip;
    public required UIEventTrigger EventTrigger;
    public required Node tapBlocker,
        directionRoot;

    Action? onSkip;

    public delegate void GachaViewUpdateFunc(GachaData? gachaData, bool backgroundInit);
    public delegate void GachaViewResetFunc(int gachaId);

    /// <summary>Shows a board's page; bound while the app is open.</summary>
    public static GachaViewUpdateFunc? Call_GahaViewUpdate { get; private set; }

    /// <summary>Rebuilds the menu and selects a board; bound while the app is open.</summary>
    public static GachaViewResetFunc? Call_GachaViewReset { get; private set; }

    public static bool IsPrologue => TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit2);

    /// <summary>A page has been shown.</summary>
    public bool IsFirstUpdate { get; private set; }

    public bool EnabledTapblocker
    {
        set => tapBlocker.Active = value;
    }

    /// <summary>The boards that the player may see now.</summary>
    public static GachaData[] Playable()
    {
        Func<GachaData, bool> isPlayable =
            IsPrologue ? IsPlayableTutorialData
            : TutorialManager.IsQuestFinished ? IsPlayableData
            : IsPlayableQuestTutorialData;
        return
        [
            .. GachaDataManager
                .gachaes.Where(x => x is { Data: not null, MasterData: not null })
                .Where(isPlayable)
                .OrderBy(x => x.SortNo),
        ];
    }

    static bool IsPlayableTutorialData(GachaData board) => board.MasterData!.Is(GachaType.Tutorial);

    static bool IsPlayableData(GachaData board) =>
        !IsPlayableTutorialData(board)
        && board.Data is { IsDisplay: true, IsEnd: false }
        && (!board.Data.IsRevival || AreRevivalsReleased);

    static bool IsPlayableQuestTutorialData(GachaData board) =>
        IsPlayableData(board) && !board.MasterData!.Is(GachaType.Event) && !board.Data!.IsRevival;

    static bool AreRevivalsReleased =>
        ServerSettingManager.GetDateTime(ServerSettingType.RevivalRelease, out var release) && GameTimer.Now >= release;

    protected override void OnCreate()
    {
        Call_GahaViewUpdate = UpdateGachaView;
        Call_GachaViewReset = ResetView;
    }

    protected override void OnDestroy()
    {
        Call_GahaViewUpdate = null;
        Call_GachaViewReset = null;
        base.OnDestroy();
    }

    /// <summary>Builds the menu and shows that board, or the first one.</summary>
    public void Init(int gachaId) => MenuView.Init(Playable(), gachaId);

    void ResetView(int gachaId)
    {
        directionRoot.Active = false;
        Init(gachaId);
    }

    void UpdateGachaView(GachaData? gachaData, bool backgroundInit)
    {
        if (backgroundInit)
            GachaView.BackgroundInit();
        GachaView.Init(gachaData);
        IsFirstUpdate = true;
    }

    /// <summary>The next tap anywhere runs the action; null cancels that.</summary>
    public void OfferTap(Action? action)
    {
        SetEventTriggerOnClick(EventTrigger, action, SeId.Select);
        EventTrigger.Node.Active = action != null;
    }

    public void StartSkip(Action action)
    {
        onSkip = action;
        buttonSkip.Node.Active = true;
        buttonSkip.SetButtonListener(OnClick_Skip);
        BackButtonManager.SetBackAction(OnKey_Skip);
    }

    public void EndSkip()
    {
        onSkip = null;
        buttonSkip.Node.Active = false;
        BackButtonManager.DelItemBackAction(OnKey_Skip);
    }

    /// <summary>The back key skips with the button's sound instead of the cancel sound. It stays here: a second press must not close the app.</summary>
    void OnKey_Skip()
    {
        BackButtonManager.SetBackAction(OnKey_Skip);
        SePlayer.PlaySE(SeId.Select, false);
        OnClick_Skip();
    }

    void OnClick_Skip() => onSkip?.Invoke();
}
