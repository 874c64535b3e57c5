namespace KITRA.Network.Response;

/// <summary>Active skills, a row for each level.</summary>
public class MasterActiveSkill : PlainTable<MasterActiveSkill.List>
{
    public class List
    {
        public int active_skill_id,
            level;
        public float necessary_time;
        public int skill_type,
            skill_value,
            skill_raito;
        public string skill_name = "";
        public int passive_skill_id;
    }
}

/// <summary>What characters say with their active skills.</summary>
public class MasterActiveSkillText : PlainTable<MasterActiveSkillText.List>
{
    public class List
    {
        public int active_skill_text_id,
            text_type;
        public string text = "";
    }
}

/// <summary>Passive skills, a row for each level.</summary>
public class MasterPassiveSkill : PlainTable<MasterPassiveSkill.List>
{
    public class List
    {
        public int passive_skill_id;
        public string name = "",
            info = "",
            long_info = "";
        public int level,
            probability,
            value;

        /// <summary>Seconds; -1 lasts for ever.</summary>
        public float effect_time;
        public int condition_target_type,
            condition_type;

        /// <summary>The n-th bonus applies when n premises hold.</summary>
        public ConditionValue condition_value = new();
        public ConditionTriggerValue condition_trigger_value = new();
        public int trigger_type,
            trigger_value,
            reuse_type;
        public float run_time;
        public int effect_type,
            end_type,
            target_num,
            target_max_num,
            target_select_type,
            target_team,
            condition_target_value;

        public class ConditionValue
        {
            public List[] list = [];

            public class List
            {
                public int value;
            }
        }

        public class ConditionTriggerValue
        {
            public List[] list = [];

            public class List
            {
                public int value;
            }
        }
    }
}
