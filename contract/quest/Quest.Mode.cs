namespace KITRA.Network.Response;

public partial class Quest
{
    public partial class List
    {
        public partial class Chapter
        {
            /// <summary>One map of a chapter.</summary>
            public class Mode
            {
                public int mode_type;
                public Campaign[] campaign = [];
                public int last_part_id;
                public Part[] part = [];

                public int allGetStar { get; private set; }

                public bool IsNullOrEmpty() => part.Length == 0;

                public Part? Get(int partId) => part.FirstOrDefault(x => x.id == partId);

                public void CalcAllGetStar()
                {
                    if (!IsNullOrEmpty())
                        allGetStar = part.Sum(x => x.star);
                }

                /// <summary>A bonus that runs on the map for a while.</summary>
                public class Campaign
                {
                    public int campaign_id;
                    public string campaign_code = "";
                    public int campaign_type,
                        campaign_rate;
                    public string release = "",
                        end = "";
                }

                /// <summary>One node of the map.</summary>
                public class Part
                {
                    public int id,
                        is_play,
                        is_clear,
                        play_count,
                        star,
                        add_play_count,
                        is_item_unlock;

                    /// <summary>The scraps that its signpost promises; 0 without one.</summary>
                    public int sign_item_id;

                    /// <summary>Plays of a limited map until <see cref="tries_end"/>, bought ones included.</summary>
                    public int tries_left;
                    public string tries_end = "";

                    /// <summary>The same from then on.</summary>
                    public int tries_next_day;
                }
            }
        }
    }
}
