/*
 * Carries the weekly quest map, the outcome of an order and the order still open. In the map,
 * weeks hold difficulties and locations, and locations hold quests. The lookups on WeekQuestMap
 * walk down these levels and give null when nothing fits. A location does not know whether it is
 * open: its week answers that from the difficulty of the same type.
 */
namespace KITRA.Network.Response;

/// <summary>The weekly quests with their places and orders.</summary>
public class WeekQuestMap : ResponseBase
{
    public string all_release = "",
        all_close = "",
        boost_release = "",
        boost_close = "";
    public int boost_rate,
        week_ap,
        max_week_ap,
        week_ap_recovery_cost;
    public string week_ap_recovery_release = "",
        week_ap_recovery_close = "";
    public Week[] week = [];

    /// <summary>
    /// Contains compares references here, since Location defines no equality. Pass an object taken
    /// from this map; a copy with the same location_id finds no week.
    /// </summary>
    public Week? GetWeekByLocation(Week.Location location) => week.FirstOrDefault(x => x.location.Contains(location));

    /// <summary>
    /// Asks every location with the id, not just the first, because the same id can stand in
    /// several weeks. If place 3 is in weeks 1 and 2 and quest 20 only in week 2, the first gives
    /// null, which is skipped, and the second gives the quest.
    /// </summary>
    public Week.Location.WeekQuest? GetWeekQuest(int locationId, int weekQuestId) =>
        week.SelectMany(x => x.location)
            .Where(x => x.location_id == locationId)
            .Select(x => x.GetWeekQuest(weekQuestId))
            .FirstOrDefault(x => x != null);

    /// <summary>
    /// Searches by quest alone; if several locations hold it, the first in week order wins.
    /// </summary>
    public Week.Location? GetLocation(int weekQuestId) =>
        week.SelectMany(x => x.location).FirstOrDefault(x => x.GetWeekQuest(weekQuestId) != null);

    public class Week
    {
        public int week_no,
            sin;
        public Difficulty[] difficulty = [];
        public Location[] location = [];

        /// <summary>
        /// Only the first difficulty of the type is judged. Without a match the result is null,
        /// which fails the pattern, so the place counts as locked.
        /// </summary>
        public bool IsUnlock(Location place) =>
            difficulty.FirstOrDefault(x => x.difficulty_type == place.difficulty_type) is { unlock: not 0 };

        /// <summary>
        /// One cleared entry of the type is enough, wherever it stands, and unlock is not looked
        /// at.
        /// </summary>
        public bool IsSkipAble(Location place) =>
            difficulty.Any(x => x.difficulty_type == place.difficulty_type && x.is_clear != 0);

        public class Difficulty
        {
            public int difficulty_type,
                unlock,
                is_clear,
                is_view;
        }

        public class Location
        {
            public int location_id;
            public string location_code = "";
            public int difficulty_type;
            public WeekQuest[] week_quest = [];

            /// <summary>
            /// Both quest lookups of the map rest on the null that this gives for a quest that is
            /// not here.
            /// </summary>
            public WeekQuest? GetWeekQuest(int weekQuestId) => week_quest.FirstOrDefault(x => x.week_quest_id == weekQuestId);

            public class WeekQuest
            {
                public int week_quest_id,
                    order_id,
                    character_id,
                    cost_week_ap,
                    max_life;
                public Reward[] reward = [];

                public class Reward
                {
                    public int item_id;
                }
            }
        }
    }
}

/// <summary>How a weekly order went.</summary>
public class WeekQuestResult : ResponseBase
{
    public int character_id;
    public string text = "",
        voice_code = "",
        motion = "";
    public int motion_type;
    public string boost_release = "",
        boost_close = "";
    public int boost_rate,
        is_daily_update;
    public Reward[] reward = [];

    public class Reward
    {
        public int item_id,
            count;
    }
}

/// <summary>The weekly order that was begun and not ended.</summary>
public class WeekQuestSave : ResponseBase
{
    public int week_quest_id,
        is_new_open,
        is_full_open;
}
