/*
 * Shows what a skip costs in AP and gems and reports the choice through onSkip. Pressing play
 * first makes up any shortage, then closes the dialog and passes on whether gems are to be paid,
 * which OnBattleCutButton turns into PaidCut or Cut. Cost and Shortage are worked out at each
 * read, so joining VIP or buying gems takes effect without reopening.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Common.Header;
using KITRA.Modal;
using Button = Engine.Button;
using ModalManager = KITRA.Modal.ModalManager;

/// <summary>Offers a player without VIP to skip a duel of a special event for gems.</summary>
public sealed class EventBattleSkipModalUI : QuestDialog
{
    public required Button backGroundButton,
        closeButton,
        playButton,
        vipButton;
    public required Text sentenceText,
        apNumText,
        vizidAraraNumText;
    public required HeaderCommon headerCommon;

    /// <summary>Nothing for a player who has joined VIP from this very dialog.</summary>
    public static int Cost =>
        UserManager.IsVipUser() ? 0 : ServerSettingManager.Get(ServerSettingType.EventBattleSkipCost)?.value ?? 0;
    /// <summary>
    /// Positive if gems are missing: a cost of 50 with 30 held gives 20, with 80 held -30.
    /// </summary>
    static int Shortage => Cost - ItemDataManager.RurerEdevTotalCount;

    public void Initialize(int apCost, Action<bool> onSkip)
    {
        headerCommon.ShowCountersAndHome();
        headerCommon.OnBillingPlusButton = () => Close();
        apNumText.Value = $"{apCost}";
        ShowCost();
        CloseBy(closeButton, backGroundButton);
        SetButtonListener(playButton, () => StartRoutine(OnPlayButton(onSkip)));
        SetButtonListener(vipButton, OnVipButton);
        vipButton.Node.Active = ModalManager.ShowsVip;
        if (!ModalManager.ShowsVip)
            sentenceText.Value = LocalizeManager.Get("EVENT_BATTLE_SKIP_MODAL_TEXT_TITLE_WITHOUT_VIP");
        StartRoutine(In());
    }

    /// <summary>
    /// The balance may have changed under another dialog, so the colour is set anew.
    /// </summary>
    protected override void OnUncovered() => ShowCost();

    void ShowCost() => vizidAraraNumText.Value = Shortage > 0 ? $"<color=#ec0401>{Cost}</color>" : $"{Cost}";

    IEnumerator OnPlayButton(Action<bool> onSkip)
    {
        if (Shortage > 0)
        {
            var isCancelled = false;
            SetActiveBlockTap(true);
            yield return PlaySupply.SupplyItem(Shortage, () => isCancelled = true);
            SetActiveBlockTap(false);
            ShowCost();
            // Cancelling or buying too little leaves the dialog open and skips nothing.
            if (isCancelled || Shortage > 0)
                yield break;
        }
        // Read only after the supply step; a VIP's cost is 0, which makes this false.
        var isPaid = Cost > 0;
        Close(() => onSkip(isPaid));
    }

    void OnVipButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        if (ModalManager.OpenVip() is not { } offer)
            return;
        offer.onShopAction = () => Close();
        // After joining, the price is redrawn as 0 and the dialog stays open; going to the shop
        // closes it.
        offer.onJoinedAction = ShowCost;
    }
}
