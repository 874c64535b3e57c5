/*
 * Holds the quest tree of quests, chapters, maps and parts, and answers look-ups on it by linear
 * search, where the first match wins and no match gives null. Rows lets the base class read and
 * replace list. Derive then walks the tree to fill partCodes and each quest's partScenarios, so
 * both dictionaries are empty until it has run and out of date if list is replaced afterwards.
 * Boss look-ups pass from quest to chapter to map, and a missing step on the way gives null.
 */
namespace KITRA.Network.Response;

/// <summary>Every quest with its chapters, their maps and the nodes on them.</summary>
public partial class MasterQuest : PagedTable<MasterQuest.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    /// <summary>Part id to part code.</summary>
    public Dictionary<int, string> partCodes { get; } = [];

    /// <summary>
    /// Members without a number count on from 1, so BATTLE_BOSS is 2, SCENARIO 3, CHAPTER_NEXT 4
    /// and CHAPTER_BACK 5. part_type is compared with these numbers, so inserting a member in the
    /// middle would shift the later ones.
    /// </summary>
    public enum PartType
    {
        NONE = -1,
        BATTLE_NORMAL = 1,
        BATTLE_BOSS,
        SCENARIO,
        CHAPTER_NEXT,
        CHAPTER_BACK,
    }

    public enum MapType
    {
        NORMAL = 1,
        SECRET,
    }

    public bool IsNullOrEmpty() => list is not { Length: > 0 };

    public List? Get(int quest_id) => list?.FirstOrDefault(x => x.quest_id == quest_id);

    /// <summary>Works out what the look-ups need.</summary>
    public void Derive()
    {
        foreach (var quest in list ?? [])
        {
            // Cleared first so that a second run drops parts no longer in the tree. partCodes is
            // not cleared: ids from an earlier run stay until they are overwritten.
            quest.partScenarios.Clear();
            foreach (var map in quest.chapter.SelectMany(x => x.mode))
            {
                map.Derive();
                foreach (var part in map.part)
                {
                    partCodes[part.id] = part.part_code;
                    // Stores the array that the part returns, not a copy; a part id met twice
                    // within the quest keeps the later one.
                    quest.partScenarios[part.id] = part.scenario;
                }
            }
        }
    }

    public partial class List : PagedRow, IMaster
    {
        static string IMaster.Table => "master_quest";
        int IMaster.Key => quest_id;

        public int quest_id;
        public string quest_code = "";
        public int quest_type;
        public string quest_name = "";
        public int event_id;
        public Chapter[] chapter = [];
        public PartLineColor[] part_line_color = [];

        /// <summary>Part id to the stories it plays.</summary>
        public Dictionary<int, Chapter.Mode.Part.Scenario[]> partScenarios { get; } = [];

        public bool IsNullOrEmpty() => chapter.Length == 0;

        public Chapter? Get(int chapterNo) => chapter.FirstOrDefault(x => x.no == chapterNo);

        public Chapter.Mode.Part? GetBossPart(int chapterNo, int mode_type) => Get(chapterNo)?.GetBossPart(mode_type);

        public class PartLineColor
        {
            public int image_no,
                part_type;
            public string line_color = "";
        }

        public partial class Chapter
        {
            public int no;
            public string chapter_name = "";
            public int need_level;
            public Animation animation = new();
            public AnimationList[] animation_list = [];
            public Mode[] mode = [];

            public bool IsNullOrEmpty() => mode.Length == 0;

            public Mode? Get(int mode_type) => mode.FirstOrDefault(x => x.mode_type == mode_type);

            public Mode.Part? GetBossPart(int mode_type) =>
                Get(mode_type)?.part.FirstOrDefault(x => x.part_type == (int)PartType.BATTLE_BOSS);

            /// <summary>
            /// Gathers image numbers over all maps of the chapter and drops repeats: parts of the
            /// asked type with images 3, 5 and 3 give 3 and 5. No match gives an empty array, not
            /// null.
            /// </summary>
            public int[] GetComaImagesNos(int type) =>
                [.. mode.SelectMany(x => x.part).Where(x => x.part_type == type).Select(x => x.image_no).Distinct()];

            public class Animation
            {
                public int cloud_movement_speed_type,
                    cloud_movement_direction_type;
                public int star_rotation_speed_type,
                    star_rotation_direction_type,
                    star_position_type;
            }

            public class AnimationList
            {
                public int layer_type,
                    layer_no,
                    speed_type,
                    direction_type,
                    position_type;
            }
        }
    }
}
