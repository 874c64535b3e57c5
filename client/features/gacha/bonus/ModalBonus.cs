namespace KITRA.Gacha.Modal;

using Engine;
using KITRA.Data;
using KITRA.Gacha.UI;
using KITRA.Localize;

/// <summary>All bonuses of a board, and how far the next one is.</summary>
public sealed class ModalBonus : ModalBase
{
    public Node? timesObj,
        completeObj;
    public Text? textNowTimes,
        textMoreTimes;
    public BonusViewController bonusView = null!;

    public void Init(int gachaId, Action? _onCloseFinished)
    {
        onCloseFinished = _onCloseFinished;
        var progress = new BonusProgress(GachaDataManager.Get(gachaId, false));
        SetActive(timesObj, progress.Next != null);
        SetActive(completeObj, progress.Next == null);
        SetText(textNowTimes, LocalizeManager.FormatPlural("GACHA_MODAL_BONUS_NOWTIMES_CNT", progress.NowTimes));
        SetText(textMoreTimes, LocalizeManager.FormatPlural("GACHA_MODAL_BONUS_NEXTTIMES_CNT", progress.MoreTimes));
        bonusView.Init(progress);
    }
}
