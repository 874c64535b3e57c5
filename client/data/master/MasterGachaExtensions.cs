/*
 * Works out image paths for gacha and box gacha rows, and classifies a gacha mode by its prices. A
 * path joins a fixed folder, the row's code and the current language; the mode's kind comes from
 * item tables in ResponseCache.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class MasterGachaExtensions
{
    extension(MasterGacha.List row)
    {
        public string TopImagePath => $"GachaBanner/Banner_Gacha_L_{row.gacha_code}_{SaveData.Language}";

        public string LogoImagePath => $"GachaBannerLogo/Banner_Logo_L_{row.gacha_code}_{SaveData.Language}";

        public string CharaGachaModalBannerPath => $"GachaBanner/Banner_CharaGachaModal_{row.gacha_code}_{SaveData.Language}";
    }

    extension(MasterGacha.List.Mode row)
    {
        // Stops at the first virtual price. An item without a master row yields null, which equals
        // no type.
        public bool IsVirtual => row.cost.Any(x => ResponseCache.GetMasterItem(x.item_id)?.item_type == (int)ItemType.Virtual);

        /// <summary>The kind of ticket the mode is for; none unless its first price is such a ticket.</summary>
        public GachaModeFilterType GachaModeFilterType
        {
            get
            {
                // The empty price list is ruled out before its first entry is read.
                if (row.cost.Length == 0 || ResponseCache.MetaGetData?.GetGachaItem(row.cost[0].item_id) is not { } ticket)
                    return default;
                // Both sides must name the same kind: filter UR with a URPlus ticket gives the
                // default.
                return ((GachaModeFilterType)row.gacha_mode_filter_type, (GachaItemType)ticket.type) switch
                {
                    (GachaModeFilterType.SSR, GachaItemType.SSR) => GachaModeFilterType.SSR,
                    (GachaModeFilterType.UR, GachaItemType.UR) => GachaModeFilterType.UR,
                    (GachaModeFilterType.URPlus, GachaItemType.URPlus) => GachaModeFilterType.URPlus,
                    _ => default,
                };
            }
        }
    }

    extension(MasterBoxGacha.List row)
    {
        public string BgImagePath => $"BoxGacha/BG/{row.box_gacha_code}_{SaveData.Language}";

        public string BannerImagePath => $"BoxGacha/Banner/{row.box_gacha_code}_{SaveData.Language}";

        public string LogoImagePath => $"BoxGacha/Logo/{row.box_gacha_code}_{SaveData.Language}";
    }
}
