/*
 * Models two kinds of draw: gachas, whose rows hold modes with prices and lots with weights, and
 * box gachas, whose rows hold boxes of rewards. Both tables keep their rows in a public list and
 * lend it to the paging base class through Rows. The rows are plain data; flags, image paths and
 * searches by id are worked out on each read, so nothing here needs refreshing when the data or
 * the language changes. IsVirtual and GachaModeFilterType also read other tables through
 * ResponseCache, so their answers depend on what is loaded there.
 */
namespace KITRA.Network.Response;

using KITRA.Data;

/// <summary>Gachas with their ways to draw and what can come out.</summary>
public class MasterGacha : PagedTable<MasterGacha.List>
{
    public List[]? list;
    /// <summary>
    /// Reads and writes the same array as the public field, so the base class and direct users of
    /// list share one state. It is null until rows are set.
    /// </summary>
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public class List : PagedRow
    {
        public int gacha_id;
        public string gacha_code = "";
        public int gacha_type;
        public string gacha_name = "";
        public int sort_no,
            multipul_filter_type;
        public string message = "";
        public int event_id;
        /// <summary>
        /// The nested arrays start empty rather than null, so the searches below find nothing,
        /// instead of throwing, on a row that was given none.
        /// </summary>
        public Specify[] specify = [];
        public Mode[] mode = [];
        public Lot[] lot = [];
        public CountReward[] count_reward = [];

        public int MultipulFilterType => multipul_filter_type;
        /// <summary>
        /// The language is read on each call. Code abc with language xx gives
        /// GachaBanner/Banner_Gacha_L_abc_xx.
        /// </summary>
        public string TopImagePath => $"GachaBanner/Banner_Gacha_L_{gacha_code}_{SaveData.Language}";

        /// <summary>The people of the top image, who stand before it.</summary>
        public string PeoplePath => "GachaBanner/People_" + gacha_code;

        /// <summary>A small square with the face of whom the board's letters are about.</summary>
        public string FacePath => "GachaBanner/Face_" + gacha_code;
        public string LogoImagePath => $"GachaBannerLogo/Banner_Logo_L_{gacha_code}_{SaveData.Language}";
        public string PickupImagePath => $"GachaBanner/Banner_Pickup_{gacha_code}_{SaveData.Language}";
        public string CharaGachaModalBannerPath => $"GachaBanner/Banner_CharaGachaModal_{gacha_code}_{SaveData.Language}";

        public bool Is(GachaType gachaType) => gacha_type == (int)gachaType;

        /// <summary>
        /// Goes through the lots in stored order: of two with the same id the earlier wins, and an
        /// unknown id gives null.
        /// </summary>
        public Lot? GetLot(int lotId) => lot.FirstOrDefault(x => x.lot_id == lotId);

        public Mode? GetMode(int modeId) => mode.FirstOrDefault(x => x.mode_id == modeId);

        public class Specify
        {
            public int count;
        }

        public class Mode
        {
            public int mode_id,
                mode_type,
                gacha_mode_filter_type,
                is_free;
            public Cost[] cost = [];
            public int max_count;

            /// <summary>
            /// One virtual price among several is enough. A price whose item has no master row
            /// compares null with the type and so does not count; a mode without prices is not
            /// virtual.
            /// </summary>
            public bool IsVirtual => cost.Any(x => ResponseCache.GetMasterItem(x.item_id)?.item_type == (int)ItemType.Virtual);

            /// <summary>The kind of ticket the mode is for; none unless its first price is such a ticket.</summary>
            public GachaModeFilterType GachaModeFilterType
            {
                get
                {
                    // Only the first price decides, so the order of cost matters. The length test
                    // has to come before cost[0], which would throw on an empty array. Missing
                    // master data, or an item without a gacha item row, ends here too.
                    if (cost.Length == 0 || ResponseCache.MetaGetData?.GetGachaItem(cost[0].item_id) is not { } ticket)
                        return default;
                    // The mode's filter and the ticket's type must agree: filter SSR with an SSR
                    // ticket gives SSR, while filter SSR with a UR ticket falls through to the
                    // default. A new kind needs its own arm here, or it is treated as none.
                    return ((GachaModeFilterType)gacha_mode_filter_type, (GachaItemType)ticket.type) switch
                    {
                        (GachaModeFilterType.SSR, GachaItemType.SSR) => GachaModeFilterType.SSR,
                        (GachaModeFilterType.UR, GachaItemType.UR) => GachaModeFilterType.UR,
                        (GachaModeFilterType.URPlus, GachaItemType.URPlus) => GachaModeFilterType.URPlus,
                        _ => default,
                    };
                }
            }

            public class Cost
            {
                public int item_id,
                    need_count;
            }
        }

        public class Lot
        {
            public int lot_id,
                weight,
                lot_type,
                item_id,
                get_count,
                card_id,
                card_type,
                card_lv;
            public CardResult card_result = new();
        }

        public class CountReward
        {
            public int need_count,
                item_id,
                get_count,
                card_id,
                card_type,
                card_lv,
                collection_id;
        }
    }
}

/// <summary>Event gachas that draw from boxes with a fixed stock.</summary>
public class MasterBoxGacha : PagedTable<MasterBoxGacha.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    /// <summary>
    /// Null both while no rows are loaded and when the id is unknown, so a caller cannot tell the
    /// two apart.
    /// </summary>
    public List? GetBoxGacha(int boxGachaId) => list?.FirstOrDefault(x => x.box_gacha_id == boxGachaId);

    public class List : PagedRow
    {
        public int box_gacha_id;
        public string box_gacha_code = "",
            name = "";
        public int is_loop,
            effect_type;
        public string texture = "";
        public Cost[] cost = [];
        public Box[] box = [];

        /// <summary>
        /// Whatever is not zero counts as yes, not just 1; IsSpecial below reads its flag the same
        /// way.
        /// </summary>
        public bool IsLoop => is_loop != 0;
        public string BgImagePath => $"BoxGacha/BG/{box_gacha_code}_{SaveData.Language}";
        public string BannerImagePath => $"BoxGacha/Banner/{box_gacha_code}_{SaveData.Language}";
        public string LogoImagePath => $"BoxGacha/Logo/{box_gacha_code}_{SaveData.Language}";

        public Box? GetBox(int boxId) => box.FirstOrDefault(x => x.box_id == boxId);

        /// <summary>
        /// Asks the boxes in order and stops at the first hit, since the query is lazy. If two
        /// boxes carry the same reward id, the earlier box wins, and the result does not tell which
        /// box it came from.
        /// </summary>
        public Box.Reward? GetReward(int rewardId) => box.Select(x => x.GetReward(rewardId)).FirstOrDefault(x => x != null);

        public class Cost
        {
            public int item_id,
                need_count;
        }

        public class Box
        {
            public int box_id,
                box_no;
            public Reward[] reward = [];

            /// <summary>
            /// Judges by the reward rows, which carry no count of what has been drawn, so a special
            /// reward counts whether or not it is still to be had. A box without rewards gives
            /// false.
            /// </summary>
            public bool ExistSpecial => reward.Any(x => x.IsSpecial);

            public Reward? GetReward(int rewardId) => reward.FirstOrDefault(x => x.reward_id == rewardId);

            public class Reward
            {
                public int reward_id,
                    is_special,
                    max_count,
                    item_id,
                    get_count,
                    card_id,
                    card_type,
                    card_lv,
                    collection_id;
                public string detail = "";

                public bool IsSpecial => is_special != 0;
            }
        }
    }
}
