/*
 * Turns one history entry into a row. The board comes from the cached master data by its id, and
 * the way of drawing and the prize are then looked up in that board. An entry whose board is
 * missing still shows its result and time, but no board name.
 */
namespace KITRA.Gacha.UI;

using KITRA.Common;
using KITRA.Common.Card;
using History = KITRA.Network.Response.Gacha.History;

/// <summary>One opened letter: what it held, on which board and when.</summary>
public sealed class HistoryInfo : UIBase
{
    public required PrizeIcon icon;
    public required Text nameText,
        gachaNameText,
        getTimeText,
        getResultText;
    public required Picture cardTypeInfo;

    public void Init(History entry)
    {
        var board = ResponseCache.GetMasterGacha(entry.gacha_id);
        // A board or mode that isn't found counts as a single draw.
        var isTen = board?.GetMode(entry.mode_id)?.mode_type == (int)GachaModeType.TenCount;
        gachaNameText.Value =
            board == null
                ? ""
                : LocalizeManager.Format(isTen ? "GACHA_MODAL_HISTORY_MANY" : "GACHA_MODAL_HISTORY_SINGLE", board.gacha_name);
        var prize = Prize.Of(board?.GetLot(entry.lot_id));
        icon.Node.Active = prize != null;
        if (prize != null)
            icon.Show(prize.Lot.card_id, 0, prize.Lot.item_id, prize.Lot.get_count);
        // The item's own title goes before the prize's name; the amount is given to the icon
        // instead.
        SetText(nameText, prize?.Item?.title ?? prize?.Name);
        // MarkOf would mark scraps as well, so whole cards are picked out here.
        CardMarks.Show(cardTypeInfo, prize is { IsCard: true } ? CardRow.MarkOf(prize) : null);
        // Every result other than Release and Overlaid takes the first text.
        var resultKey = (GachaResultType)entry.result_type switch
        {
            GachaResultType.Release => "GACHA_MODAL_HISTORY_GETTYPE_03",
            GachaResultType.Overlaid => "GACHA_MODAL_HISTORY_GETTYPE_02",
            _ => "GACHA_MODAL_HISTORY_GETTYPE_01",
        };
        getResultText.Value = LocalizeManager.Get(resultKey);
        getTimeText.Value = TimeText.DayAndTime(entry.Date);
    }
}
