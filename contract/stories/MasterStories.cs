/*
 * Holds the master tables around stories: scripts, phone calls, messenger rooms, tutorial pages
 * and the stories of each card. The script and card story tables are paged: they declare their own
 * list, hand it to PagedTable through Rows, and have rows that derive from PagedRow. The others
 * build on PlainTable and declare no list themselves.
 */
namespace KITRA.Network.Response;

/// <summary>Which script each story plays.</summary>
public class MasterScenario : PagedTable<MasterScenario.List>
{
    public List[]? list;
    /// <summary>
    /// Lets PagedTable reach the public list. Both names stand for one array, so setting Rows
    /// replaces what readers of list see.
    /// </summary>
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public class List : PagedRow, IMaster
    {
        static string IMaster.Table => "master_scenario";
        int IMaster.Key => scenario_id;

        public int scenario_id;
        public string scenario_code = "";
    }
}

/// <summary>Phone calls.</summary>
public class MasterPhone : PlainTable<MasterPhone.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_phone";
        /// <summary>
        /// The key is collection_id although the row also has a phone_id; whoever works through
        /// IMaster.Key has to use the former.
        /// </summary>
        int IMaster.Key => collection_id;

        public int phone_id,
            character_id,
            collection_id,
            scenario_id;
        public string title = "";
    }
}

/// <summary>Rooms of the messenger.</summary>
public class MasterSnsRoom : PlainTable<MasterSnsRoom.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_sns_room";
        int IMaster.Key => room_id;

        public int room_id;
        public string title = "";
        /// <summary>
        /// An entry with a character_id of 0 does not count for IsNozoki, whatever its side: 0 with
        /// is_right 1 leaves it false, 7 with is_right 1 makes it true.
        /// </summary>
        public Character[] character = [];

        /// <summary>A character writes on the player's side: the player only looks in.</summary>
        public bool IsNozoki => character.Any(x => x.character_id != 0 && x.is_right != 0);

        public class Character
        {
            public int character_id,
                sort_no,
                is_right;
        }
    }
}

/// <summary>The help pages of the tutorials.</summary>
public class MasterTutorials : PlainTable<MasterTutorials.List>
{
    /// <summary>
    /// Does not implement IMaster, unlike the other rows here, so it offers no table name and no
    /// key.
    /// </summary>
    public class List
    {
        public int tutorial_id;
        public string code = "",
            title = "";
        public int type;
        public Step[] step = [];

        public class Step
        {
            public int no;
            public Text[] text = [];

            public class Text
            {
                public int page;
                public string message = "";
            }
        }
    }
}

/// <summary>The stories of each card.</summary>
public class MasterCardStory : PagedTable<MasterCardStory.List>
{
    public List[]? list;
    public Recomend[]? recomend;
    /// <summary>
    /// The same bridge as in MasterScenario; recomend is not reached through it and needs
    /// TakeExtras.
    /// </summary>
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    /// <summary>
    /// Replaces the old array whole, also with null. The cast throws unless newer is a
    /// MasterCardStory.
    /// </summary>
    protected override void TakeExtras(MasterTable newer) => recomend = ((MasterCardStory)newer).recomend;

    public class Recomend
    {
        public int card_id;
    }

    public class List : PagedRow, IMaster
    {
        static string IMaster.Table => "master_card_story";
        /// <summary>
        /// The row is keyed by its card, and the stories lie inside it; the id of a single story is
        /// not a key of this table.
        /// </summary>
        int IMaster.Key => card_id;

        public int card_id,
            card_type;
        public string title = "";
        public int size;
        public Tag[] tag = [];
        public Story[] story = [];

        public class Tag
        {
            public string title = "";
            /// <summary>
            /// Built at each read: a title of abc gives #abc.
            /// </summary>
            public string TagString => $"#{title}";
        }

        public class Story
        {
            public int id,
                no;
            public string messenger = "",
                title = "",
                release_datetime = "";
            public NeedCard[] need_card = [];
            public Character[] character = [];
            public int cost_item_count;

            public class NeedCard
            {
                public int id;
            }

            public class Character
            {
                public int id,
                    need_ll;
            }
        }
    }
}
