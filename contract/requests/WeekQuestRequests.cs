/*
 * Defines the data sent when weekly quests are listed, started, ended, retired, cleared quickly or
 * reset. Start, end and retirement name the same week_quest_id, while viewing an unlock goes by
 * week_no and difficulty_type and a reset takes only a quantity.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class WeekQuestEndRequest : PostBase
{
    public int week_quest_id,
        success_count;
}

public class WeekQuestGetListRequest : PostBase
{
    public int is_daily_update;
}

public class WeekQuestQuickClearRequest : PostBase
{
    public int week_quest_id,
        skip_type,
        count;
}

public class WeekQuestResetCountRequest : PostBase
{
    public int quantity;
}

public class WeekQuestRetireRequest : PostBase
{
    public int week_quest_id;
}

public class WeekQuestStartRequest : PostBase
{
    public int week_quest_id;
}

public class WeekQuestViewUnlockRequest : PostBase
{
    public int week_no,
        difficulty_type;
}
