namespace KITRA.Network.Response;

public partial class ReleaseEvent
{
    public partial class List
    {
        /// <summary>Points that battles give, and the rewards for them.</summary>
        public class Hunt
        {
            public int point,
                special_rate;
            public string reward_end = "";
            public int is_loop;
            public Boost boost = new();
            public Reward[] reward = [];
            public RewardCard[] reward_card = [];

            public class Boost
            {
                public int boost_rate;
                public string start = "",
                    end = "";
            }

            public class Reward
            {
                public int page_no;
                public PageReward[] page_reward = [];

                public class PageReward
                {
                    public int hunt_event_reward_id;
                    public string detail = "";
                    public int is_loop,
                        need_point;
                    public RewardItem[] reward_item = [];
                    public int card_id,
                        card_type,
                        card_lv;
                    public RewardCollection[] reward_collection = [];
                    public int is_get;
                }
            }

            public class RewardCard
            {
                public int card_id,
                    card_type,
                    card_lv;
            }
        }

        /// <summary>The player's place in the event and what each place gives.</summary>
        public class Ranking
        {
            public int rank,
                border_point,
                is_popup;
            public Reward[] reward = [];
            public List[]? list;
            public RewardCard[] reward_card = [];

            public class Reward
            {
                public int need_rank_top,
                    need_rank_bottom,
                    border_point;
                public RewardItem[] reward_item = [];
                public RewardCard[] reward_card = [];
                public RewardCollection[] reward_collection = [];
                public int is_get;

                public class RewardItem
                {
                    public int item_id,
                        count,
                        sort_no;
                }

                public class RewardCard
                {
                    public int card_id,
                        card_type,
                        card_lv,
                        card_count,
                        sort_no;
                }

                public class RewardCollection
                {
                    public int collection_id,
                        sort_no;
                }
            }

            public class List
            {
                public int no,
                    rank_top,
                    rank_bottom;
            }

            public class RewardCard
            {
                public int card_id,
                    card_type,
                    card_lv;
            }
        }
    }
}
