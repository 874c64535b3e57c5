namespace KITRA.Network.Response;

/// <summary>Missions by tab, each with the orders that the player clears.</summary>
public class MasterMission : PagedTable<MasterMission.Tab>
{
    public Tab[]? tab;
    protected override Tab[]? Rows
    {
        get => tab;
        set => tab = value;
    }

    public class Tab : PagedRow, IMaster
    {
        static string IMaster.Table => "master_mission";
        int IMaster.Key => id;

        public string title = "";
        public int id;
        public string tab_code = "";
        public int tab_type,
            is_select;
        public Mission[] mission = [];

        public class Mission
        {
            public int mission_id,
                mission_type,
                event_mission_type;
            public string mission_code = "",
                mission_title = "";
            public int background_type,
                effect_type;
            public string texture = "";
            public int character_id,
                card_id,
                card_type,
                card_lv,
                collection_id;
            public string text_period_color = "",
                order_color = "",
                clear_order_color = "",
                detail = "";
            public Access[] access = [];
            public Order[] order = [];

            public class Access
            {
                public int access_type,
                    id;
            }

            public class Order
            {
                public int order_id,
                    order_type,
                    sort_no,
                    is_charge;
                public string order_title = "";
                public long need_value;
                public RewardItem[] reward_item = [];
                public int card_id,
                    card_type,
                    collection_id;
                public RewardCollection[] reward_collection = [];
                public int lv,
                    reward_rp;
                public Access[] access = [];

                public class Access
                {
                    public int access_type,
                        id,
                        is_able;
                }
            }
        }
    }
}
