namespace KITRA.Network.Response;

using KITRA.Network.Api;
using KITRA.SceneCardStory.Data;

/// <summary>The library of card stories.</summary>
public class CardStory : ResponseBase
{
    public List[]? list;
    public Tab[]? tab;

    public override void Cache() => CardStoryData.Init(this);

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

        /// <summary>A new value changes the count of likes at once and tells the server.</summary>
        public bool IsLike
        {
            get => is_like != 0;
            set
            {
                if (value == IsLike)
                    return;
                is_like = value ? 1 : 0;
                good_count += value ? 1 : -1;
                if (value)
                    new CardOnStoryFavorite { post_data = { card_id = card_id } }.Send(false);
                else
                    new CardOffStoryFavorite { post_data = { card_id = card_id } }.Send(false);
            }
        }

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
            public DateTime Update
            {
                get => update.ToDateTime();
                set => update = value.ToDateText();
            }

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
