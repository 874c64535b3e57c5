namespace KITRA.SceneQuest.UI;

using KITRA.App;
using KITRA.Network.Response;

// How the duel is likely to end, and whether it may be skipped.
public sealed partial class BattlePrepareModalUI
{
    public enum PredictionType
    {
        Lose,
        Normal,
        Win,

        /// <summary>So far ahead that the duel may be skipped.</summary>
        Win2,
    }

    const float WinMargin = 1.2f;
    const int TutorialCutRate = 100;

    /// <summary>Below this share of the rivals' power, even three glow sticks do not make the duel even.</summary>
    const float Hopeless = .77f;

    /// <summary>From this share of the rivals' power on, a duel is no longer called even.</summary>
    const float Ahead = 1.1f;

    public required Node lose_Mark,
        normal_Mark,
        win_Mark,
        goWin2Mark;
    public required Text loseWords,
        normalWords;
    public required Button buttonSkip,
        buttonSkipVip;

    PredictionType predictionType;

    /// <summary>The share of the rivals' power, in percent, above which the duel may be skipped; 0 for never.</summary>
    int battleCutRate;

    /// <summary>The rate for VIP members applies.</summary>
    bool bSkip;

    /// <summary>On a special event everybody skips at the VIP rate, but the others pay for it.</summary>
    bool IsPaidSkipEvent => eventData != null && !isNormalEvent && HasBegun(ServerSettingType.EventBattleSkipRelease);

    public static PredictionType Predict(int power, int rivalPower, int battleCutRate) =>
        power < 1 ? PredictionType.Lose
        : battleCutRate > 0 && battleCutRate * .01f * rivalPower < power ? PredictionType.Win2
        : rivalPower * WinMargin < power ? PredictionType.Win
        : power >= rivalPower ? PredictionType.Normal
        : PredictionType.Lose;

    public static bool IsHopeless(double shareOfRivals) => shareOfRivals < Hopeless;

    static bool HasBegun(ServerSettingType release) =>
        ServerSettingManager.GetDateTime(release, out var time) && time <= GameTimer.Now;

    void ReadBattleCut(MasterQuest.List.Chapter.Mode? mode)
    {
        if (mode == null)
            return;
        bSkip =
            HasBegun(ServerSettingType.Vip2Release)
            && mode.vip_battle_cut_rate > 0
            && (UserManager.IsVipUser() || IsPaidSkipEvent);
        battleCutRate = bSkip ? mode.vip_battle_cut_rate : mode.battle_cut_rate;
        if (PrepareTutorials.IsSkipLesson)
            battleCutRate = TutorialCutRate;
    }

    void SetPredictionType()
    {
        predictionType = Predict(unitTotalPowerValue, unitTotalPowerValue_Enemy, battleCutRate);
        SetActivePredictionMarkIcon();
        SetActiveSkipButton();
    }

    void SetActivePredictionMarkIcon()
    {
        Node?[] marks = [lose_Mark, normal_Mark, win_Mark, goWin2Mark];
        for (var i = 0; i < marks.Length; i++)
            SetActive(marks[i], masterBattle != null && i == (int)predictionType);
        var share = (double)unitTotalPowerValue / unitTotalPowerValue_Enemy;
        loseWords.Value = LocalizeManager.Get(IsHopeless(share) ? "QUEST_FORECAST_HOPELESS" : "QUEST_FORECAST_LOSE");
        normalWords.Value = LocalizeManager.Get(share < Ahead ? "QUEST_FORECAST_EVEN" : "QUEST_FORECAST_AHEAD");
    }

    void SetActiveSkipButton()
    {
        var isOffered = predictionType == PredictionType.Win2;
        var isVipForm = IsPaidSkipEvent ? UserManager.IsVipUser() : bSkip;
        buttonSkip.Node.Active = isOffered && !isVipForm;
        buttonSkipVip.Node.Active = isOffered && isVipForm;
    }
}
