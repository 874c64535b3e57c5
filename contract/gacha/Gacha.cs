namespace KITRA.Network.Response;

/// <summary>The gachas on offer by kind, and the player's draws so far.</summary>
public partial class Gacha : ResponseBase
{
    public List[]? list;
    public History[]? history;

    public List.TypeGacha? Get(int gachaId) =>
        list?.Where(x => x != null).SelectMany(x => x.type_gacha).FirstOrDefault(x => x != null && x.id == gachaId);

    public class History
    {
        public string date = "";
        public int sort_no,
            gacha_id,
            mode_id,
            lot_id,
            result_type;
    }

    public partial class List
    {
        public int type;
        public TypeGacha[] type_gacha = [];

        public partial class TypeGacha
        {
            public int id,
                sort_no,
                is_display,
                badge_type,
                is_revival,
                is_new;
            public string end = "",
                text_period_color = "";
            public AppealCard appeal_card = new();
            public Mode[] mode = [];
            public Lot[] lot = [];
            public RarityLot[] rarity_lot = [];
            public Background[] background = [];
            public ModeLot[] mode_lot = [];
            public int is_view_specify;

            public bool IsDisplay => is_display == 1;
            public bool IsRevival => is_revival != 0;
            public bool IsNew => is_new != 0;
            public bool IsViewSpecify => is_view_specify != 0;

            public ModeLot? GetModeLot(int modeId) => mode_lot.FirstOrDefault(x => x.mode_id == modeId);

            public class Lot
            {
                public int id;
                public float rate;
            }

            public class RarityLot
            {
                public int rarity;
                public float rate;
            }

            public class Background
            {
                public int type;
                public string image = "";
                public int card_id,
                    movie_still_type;
            }

            public class ModeLot
            {
                public int mode_id;
                public Lot[] lot = [];

                public class Lot
                {
                    public int id;
                    public float rate;
                }
            }
        }
    }
}
