/*
 * Fills the two kinds of row in a list of odds: a prize with its chance, and the heading above one
 * ticket's prizes. The rate is passed in apart from the prize, because it belongs to the way of
 * drawing and one prize can have several.
 */
namespace KITRA.Gacha.UI;

using System.Globalization;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Network.Response;

/// <summary>A prize with its chance.</summary>
public sealed class LotInfo : UIBase
{
    public required Text rairityText,
        cardNameText,
        lotText;
    public required Picture imageIconAttribute;

    /// <summary>Truncated to two decimals. As a decimal, because the float 3.8 is slightly too small and would give 3.79.</summary>
    public static string Percent(float rate) =>
        Math.Round((decimal)rate, 2, MidpointRounding.ToZero).ToString("F2", CultureInfo.InvariantCulture);

    public void Init(Prize prize, float rate)
    {
        // Scraps are no card but know their card, and get the word for a fragment; whole cards and
        // items show their rarity text.
        rairityText.Value = !prize.IsCard && prize.Card.IsKnown ? LocalizeManager.Get("INFO_FRAGMENT") : prize.RarityText;
        cardNameText.Value = prize is { IsCard: true, Card.IsChara: true }
            ? $"{prize.Name} / {prize.Card.CharaName}"
            : prize.Name;
        CardMarks.Show(imageIconAttribute, CardMarks.Sin(prize.Card.Sin));
        // Two decimals are always written, so 0.5 reads 0.50, and 0.756 reads 0.75 as nothing is
        // rounded up.
        lotText.Value = LocalizeManager.Format("GACHA_MODAL_LOT_RATE", Percent(rate));
    }
}

/// <summary>The heading above the odds of one kind of ticket.</summary>
public sealed class LotSubTitle : UIBase
{
    public required RawPicture imageIconTicket;
    public required Text textTitle;

    /// <summary>
    /// Takes the first cost, so the mode needs at least one, and its item must be in the master
    /// data.
    /// </summary>
    public static string TicketOf(MasterGacha.List.Mode mode) =>
        ResponseCache.GetMasterItem(mode.cost[0].item_id)!.ItemHeaderIconPath;

    public void Init(MasterGacha.List.Mode mode)
    {
        // Any type other than UR and UR+ gets the SSR heading.
        var key = mode.GachaModeFilterType switch
        {
            GachaModeFilterType.URPlus => "GACHA_MODAL_LOT_SUBTITLE_URP",
            GachaModeFilterType.UR => "GACHA_MODAL_LOT_SUBTITLE_UR",
            _ => "GACHA_MODAL_LOT_SUBTITLE_SSR",
        };
        textTitle.Value = LocalizeManager.Get(key);
        PictureRequest.Load(TicketOf(mode), imageIconTicket);
    }
}
