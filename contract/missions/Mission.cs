namespace KITRA.Network.Response;

/// <summary>The player's missions and how far they are.</summary>
public class Mission : ResponseBase
{
    public int time_limit_ap,
        time_limit_able;
    public string time_limit_last_time = "";
    public List[]? list;
    public Tab[]? tab;

    public class List
    {
        public int mission_id;
        public string release = "",
            close = "",
            reward_close = "";
        public int status,
            is_access_able;
        public long progress_value;
        public int is_join;
        public Order[] order = [];

        public class Order
        {
            public string start = "",
                close = "";
            public int order_id,
                progress_value,
                mission_status,
                lock_status,
                is_access_able;
        }
    }

    public class Tab
    {
        public int mission_tab_id,
            is_new;
    }
}

/// <summary>The tabs of the mission app, and when the timed reward opens.</summary>
public class MissionTab : ResponseBase
{
    public TimeLimit[]? time_limit;
    public List[]? list;
    public MetaHash meta_hash = new();

    /// <summary>Takes a newer answer over, as master tables do.</summary>
    public void Merge(MissionTab newer)
    {
        if (newer.meta_hash.HasWhole)
            time_limit = newer.time_limit;
        if (!newer.meta_hash.HasSection)
            list = newer.list;
    }

    public class TimeLimit
    {
        public string start_time = "",
            end_time = "";
    }

    public class List
    {
        public int mission_tab_id,
            is_new;
    }
}

/// <summary>What the finished orders gave.</summary>
public class MissionResult : ResponseBase
{
    public int reward_rp;
    public List[]? list;
    public int is_ok;
    public MetaHash meta_hash = new();

    /// <inheritdoc cref="MissionTab.Merge"/>
    public void Merge(MissionResult newer)
    {
        if (newer.meta_hash.HasWhole)
        {
            reward_rp = newer.reward_rp;
            is_ok = newer.is_ok;
        }
        if (!newer.meta_hash.HasSection)
            list = newer.list;
    }

    public class List
    {
        public int item_id,
            get_count;
        public CardResult card_result = new();
        public int collection_id,
            is_last;
    }
}

/// <summary>When the timed reward opens again.</summary>
public class MissionTimeLimitResult : ResponseBase
{
    public string next_datetime = "";
    public int is_ok;
}
