/*
 * Fills the bonus dialog from one BonusProgress, which it also hands to the list, so that the
 * totals above and the rows below agree.
 */
namespace KITRA.Gacha.Modal;

using KITRA.Gacha.UI;

/// <summary>All bonuses of a board, and how far the next one is.</summary>
public sealed class ModalBonus : ModalBase
{
    public required Node timesObj,
        completeObj;
    public required Text textNowTimes,
        textMoreTimes;
    public required BonusViewController bonusView;

    public void Init(int gachaId, Action? _onCloseFinished)
    {
        onCloseFinished = _onCloseFinished;
        // Get may find no board; BonusProgress then has no rewards and zero draws, so the dialog
        // shows "complete" over an empty list.
        var progress = new BonusProgress(GachaDataManager.Get(gachaId, false));
        timesObj.Active = progress.Next != null;
        completeObj.Active = progress.Next == null;
        textNowTimes.Value = LocalizeManager.FormatPlural("GACHA_MODAL_BONUS_NOWTIMES_CNT", progress.NowTimes);
        textMoreTimes.Value = LocalizeManager.FormatPlural("GACHA_MODAL_BONUS_NEXTTIMES_CNT", progress.MoreTimes);
        bonusView.Init(progress);
    }
}
