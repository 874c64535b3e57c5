namespace KITRA.Network.Response;

/// <summary>A page of an event's ranking.</summary>
public class Ranking : ResponseBase
{
    public int rank;
    public List[]? list;

    public class List
    {
        public int no,
            rank_top,
            rank_bottom;
        public RankingList[] ranking_list = [];

        public class RankingList
        {
            public int rank,
                player_id;
            public string name = "";
            public int lv,
                point,
                icon_id,
                frame_id,
                is_vip;
            public string introduction = "";
            public int friend_status;
        }
    }
}
