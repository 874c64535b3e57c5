namespace KITRA.Network.Response;

/// <summary>Part-time jobs and the places to send characters from.</summary>
public class Job : ResponseBase
{
    public int count;
    public List[]? list;
    public Columns[]? columns;

    public class List
    {
        public int job_id,
            count;
        public Character[] character = [];
        public string end = "";
        public int is_open;
        public Access[] access = [];
        public int is_end;

        public class Character
        {
            public int character_id;
        }

        public class Access
        {
            public int access_type,
                id,
                is_able;
        }
    }

    public class Columns
    {
        public int no,
            character_id,
            is_open;
    }
}

/// <summary>What a finished job brought.</summary>
public class JobResult : ResponseBase
{
    public List[]? list;
    public Character[]? character;
    public int reward_lp,
        scenario_id;

    public class List
    {
        public int item_id,
            get_count;
    }

    public class Character
    {
        public int character_id,
            reward_lp;
    }
}
