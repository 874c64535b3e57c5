/*
 * Carries the story library: one array of card entries with their stories, and one of tabs. Both
 * arrays, and the stories inside an entry, can be null.
 */
namespace KITRA.Network.Response;

/// <summary>The library of card stories.</summary>
public class CardStory : ResponseBase
{
    public List[]? list;
    public Tab[]? tab;

    public class List
    {
        const int CompleteCount = 4;

        public int card_id,
            card_type,
            character_id,
            sort_no,
            is_like,
            good_count,
            is_new;
        public Story[]? story;

        public bool IsNew => is_new != 0;

        /// <summary>
        /// Four stories, all got, give true; three got, or five with one missing, give false. Null
        /// stories fail the pattern, so All is not reached.
        /// </summary>
        public bool IsComplete() => story is { Length: >= CompleteCount } && story.All(x => x.is_get != 0);

        public class Story
        {
            public int id,
                scenario_id,
                no,
                is_get,
                is_read;
            public NeedCard[] need_card = [];
            public string update = "";

            public class NeedCard
            {
                public int id,
                    is_get;
            }
        }
    }

    public class Tab
    {
        public int character_id,
            card_type,
            sort_no;
    }
}
